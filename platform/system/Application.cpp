#include "system/Application.h"

#include <unistd.h>

#include <chrono>
#include <cstring>
#include <filesystem>
#include <memory>
#include <thread>
#include <utility>

#include "audio/SimpleAudioEngine.h"
#include "cocos2d/director/CCDirector.h"
#include "system/Cover.h"
#include "system/Device.h"
#include "system/Folders.h"
#include "system/LifeCycle.h"
#include "system/Network.h"
#include "system/Threads.h"
#include "system/Window.h"

using namespace cocos2d;

namespace os {

namespace {

// The program between open and close.
struct Program {
    std::unique_ptr<Window> window;
    std::unique_ptr<LifeCycle> life;
    bool ending = false;
};
Program program;

LaunchOptions readArguments(int argc, char** argv) {
    LaunchOptions options;
    for (int i = 1; i < argc; ++i) {
        if (std::strstr(argv[i], "://")) options.url = argv[i];
    }
    return options;
}

constexpr int kLongestFarewell = 3;  // seconds for what is still posted at the end
constexpr unsigned kLongestEnd = 10;

// The last one may still say farewell, with its window gone.
bool awaitLibrary() {
    using Clock = std::chrono::steady_clock;
    const auto end = Clock::now() + std::chrono::seconds(kLongestFarewell + 2);
    Library library = lockLibrary();
    while (library == Library::Closing && Clock::now() < end) {
        std::this_thread::sleep_for(std::chrono::milliseconds(50));
        library = lockLibrary();
    }
    return library == Library::Ours;
}

// What keeps the program from starting, as the end of a sentence; or "".
std::string findObstacle() {
    if (!std::filesystem::exists(getResourcePath() + "LaunchImage.png")) return " can't find its pictures and texts in " + getResourcePath() + ".";
    return awaitLibrary() ? "" : " is already running.";
}

constexpr float kRestWhileInactive = 0.2f;  // seconds

// Whoever hits a key twice at once means it once. The time begins with the press that has counted.
bool isKeyRepeated() {
    constexpr int64_t kRepeatTime = 300;
    static int64_t last = 0;
    const int64_t now = getTimeMillis(), pause = now - last;
    if (pause >= 0 && pause < kRepeatTime) return true;
    last = now;
    return false;
}

// Waits until the next frame is due. A frame that came a little late is caught up with, so that each has one step and motions are even;
// a long one is not.
class FramePace {
public:
    void wait() {
        const auto interval =
            std::chrono::duration_cast<Clock::duration>(std::chrono::duration<double>(CCDirector::sharedDirector()->getAnimationInterval()));
        _next += interval;
        if (Clock::now() > _next + interval) _next = Clock::now();
        std::this_thread::sleep_until(_next);
    }

private:
    using Clock = std::chrono::steady_clock;
    Clock::time_point _next = Clock::now();
};

}  // namespace

int run(int argc, char** argv, ApplicationDelegate& delegate) {
    WindowOptions window;
    window.title = getAppName();
    const std::string obstacle = findObstacle();
    if (!obstacle.empty()) {
        Window::tell(window.title, window.title + obstacle);
        return 1;
    }
    if (!open(window, readArguments(argc, argv), delegate)) return 1;
    FramePace pace;
    while (frame()) {
        if (isActive()) CocosDenshion::SimpleAudioEngine::sharedEngine()->keepDevice();
        else program.window->waitForInput(kRestWhileInactive);
        pace.wait();
    }
    alarm(kLongestEnd);  // the window system may go at the same time, at a logout, and never answer that the window is hidden
    close();
    return 0;
}

bool open(const WindowOptions& options, const LaunchOptions& launch, ApplicationDelegate& delegate) {
    CCAutoreleasePool pool;
    auto window = std::make_unique<Window>();
    if (!window->open(options)) return false;
    program = {std::move(window), std::make_unique<LifeCycle>(delegate)};
    program.life->start(launch);
    return true;
}

bool frame() {
    CCAutoreleasePool pool;
    makeLaterCalls();
    if (takeReachabilityChange()) program.life->getDelegate().reachabilityChanged();
    program.window->handleInput();
    if (program.ending) setInBackground(true);  // saves, before what may be cut short
    else CCDirector::sharedDirector()->mainLoop();
    return !program.ending;
}

void close() {
    if (!program.window) return;
    CCAutoreleasePool pool;
    program.window->hide();
    announceEnd();
    program.life->end();
    program = {};
    waitForPosts(kLongestFarewell);
    dropLaterCalls();
}

void setActive(bool active) { program.life->setActive(active); }
void setInBackground(bool hidden) { program.life->setInBackground(hidden); }
bool isActive() { return program.life && program.life->isActive(); }
void requestEnd() { program.ending = true; }

void press(Key key) {
    if (!isActive() || isKeyRepeated()) return;
    if (Cover* cover = Cover::getShown()) cover->press(key);
    else program.life->getDelegate().keyPressed(key);
}

}  // namespace os
