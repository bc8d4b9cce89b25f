#pragma once

#include <chrono>
#include <memory>
#include <string>
#include <thread>

#include "Util/Endpoints.h"
#include "cocos2d/cocos2d.h"
#include "gameserver/GameServer.h"
#include "system/Network.h"
#include "system/Threads.h"

// The server that the game talks to while this exists. It serves the files of one folder and keeps its players in another.
class LocalServer {
public:
    LocalServer(const std::string& playersFolder, const std::string& filesFolder) : _players(playersFolder), _files(filesFolder) {
        os::setReachability(1);
        start();
    }
    ~LocalServer() {
        vorlane::useServer("");
        os::setReachability(-1);
    }

    void start() {
        _server = std::make_unique<GameServer>(_players, _files);
        vorlane::useServer(_server->getAccess());
    }
    void stop() { _server.reset(); }
    GameServer* operator->() const { return _server.get(); }

private:
    const std::string _players, _files;
    std::unique_ptr<GameServer> _server;
};

// The game's time waits for its threads, which are slow on a busy machine.
inline void runFrame() {
    const cocos2d::CCAutoreleasePool pool;
    os::makeLaterCalls();
    cocos2d::CCDirector::sharedDirector()->getScheduler()->update(os::BackgroundWork::isRunning() ? 0 : 1.0f / 60);
}

// Runs frames until it holds; false after a minute.
template <class Condition>
bool runUntil(const Condition& condition) {
    const auto end = std::chrono::steady_clock::now() + std::chrono::minutes(1);
    while (!condition()) {
        if (std::chrono::steady_clock::now() > end) return false;
        runFrame();
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    return true;
}
