#pragma once

#include <atomic>
#include <chrono>
#include <functional>
#include <memory>
#include <mutex>
#include <string>
#include <string_view>

#include "cocos2d/base/CCDictionary.h"
#include "cocos2d/touches/CCTouchDispatcher.h"
#include "support/play/Script.h"

class GameServer;
struct SDL_Window;
namespace os {
class ApplicationDelegate;
}

// How far a play has come. It outlives the process, which a play may end and start again.
struct Progress {
    int next = 0;           // the step that comes next
    int launch = -1;        // the step that launched the program; those up to it are repeated after a restart
    int computer = 1;       // on which it runs
    bool restarts = false;  // the process ended because the play wanted it
    // Also read by the threads of the game server.
    std::atomic<double> seconds{0};      // the game's clock
    std::atomic<int64_t> clockError{0};  // seconds by which the computer's one is ahead of it
};

// Plays the user: runs the steps of one process on the real program, in an off-screen window and by a clock of its own.
class Play {
public:
    Play(Progress& progress, const std::string& shotFolder);
    ~Play();

    void perform(Step step);  // throws PlayFailed
    bool isLaunched() const { return _application != nullptr; }
    void shoot(const std::string& name);
    void setFrameRate(double framesPerSecond) { _frameLength = 1 / framesPerSecond; }

    // Hears how long the game has worked for each frame. All are drawn then.
    using FrameWatch = std::function<void(std::chrono::duration<double, std::milli>)>;
    void setFrameWatch(FrameWatch watch) { _frameWatch = std::move(watch); }

    // --- the steps, in the order of their table
    void window(Step& step);
    void date(Step& step);
    void player(Step& step);
    void others(Step& step);
    void older(Step& step);
    void server(Step& step);
    void start(Step& step);
    void scene(Step& step);
    void wait(Step& step);
    void tap(Step& step);
    void hold(Step& step);
    void drag(Step& step);
    void pinch(Step& step);
    void search(Step& step);
    void sweep(Step& step);
    void comb(Step& step);
    void skip(Step& step);
    void wheel(Step& step);
    void type(Step& step);
    void press(Step& step);
    void run(Step& step);
    void clock(Step& step);
    void expect(Step& step);
    void shot(Step& step);
    void background(Step& step);
    void foreground(Step& step);
    void computer(Step& step);
    void restart(Step& step);
    void kill(Step& step);

private:
    void _open(std::unique_ptr<os::ApplicationDelegate> application);
    void _changeCanvas();
    void _settleDailyWheel(cocos2d::CCDictionary* stores);
    static void _settleExclusiveCases(cocos2d::CCDictionary* stores);
    static void _installDownloads(cocos2d::CCDictionary* cache);
    static std::string _getServerFolder();
    void _startOrStopServer();
    [[noreturn]] void _kill();
    void _frame(bool looked = false);
    void _runGame(const std::function<void()>& work);
    void _hear(std::string_view line);
    void _checkLog();
    cocos2d::CCPoint _awaitPlace(Step& step);
    void _touch(cocos2d::CCTouchDispatcher::Phase phase, const cocos2d::CCPoint& point);
    void _moveFinger(const cocos2d::CCPoint& from, const cocos2d::CCPoint& to, float seconds);
    void _drag(const cocos2d::CCPoint& from, const cocos2d::CCPoint& to, float seconds);
    void _turnWheel(const cocos2d::CCPoint& place, const cocos2d::CCPoint& notches);
    void _run(float seconds);
    void _runUntil(const std::function<bool()>& condition, float seconds);

    Progress& _progress;
    std::string _shotFolder;
    int _width = 1024, _height = 768;
    SDL_Window* _canvas = nullptr;    // in place of the program's own window once that has changed its size
    int64_t _startTime = 1717408800;  // a Monday morning, the same for nearly every play
    bool _hasServer = true, _isToBeKilled = false;
    std::string _link;
    double _frameLength = 1.0 / 60;
    long _frames = 0;
    cocos2d::CCPoint _lastTap;
    FrameWatch _frameWatch;
    std::chrono::duration<double, std::milli> _frameTime{};
    std::atomic<bool> _isGameRunning{false};
    std::mutex _complaintsMutex;
    std::string _complaints;  // lines, since the last step
    std::unique_ptr<GameServer> _server;
    std::unique_ptr<os::ApplicationDelegate> _application;
};
