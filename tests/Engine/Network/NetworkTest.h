#pragma once

#include <gtest/gtest.h>

#include <chrono>
#include <memory>
#include <string>
#include <thread>

#include "Util/Endpoints.h"
#include "cocos2d/cocos2d.h"
#include "gameserver/GameServer.h"
#include "support/TemporaryFolders.h"
#include "system/Network.h"

// A server of its own for each test; the shipped folder is what it serves.
class NetworkTest : public testing::Test {
protected:
    NetworkTest() : server(std::make_unique<GameServer>(folders.library + "players", folders.shipped)) {
        os::setReachability(1);
        vorlane::useServer(server->getAddress());
    }
    ~NetworkTest() override {
        vorlane::useServer("");
        os::setReachability(-1);
    }

    // Runs frames until it holds; false after ten seconds.
    template <class Condition>
    static bool runUntil(const Condition& condition) {
        const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(10);
        while (!condition()) {
            if (std::chrono::steady_clock::now() > end) return false;
            runFrame();
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        return true;
    }
    static void runFrame() {
        const cocos2d::CCAutoreleasePool pool;
        cocos2d::CCDirector::sharedDirector()->getScheduler()->update(1.0f / 60);
    }

    const TemporaryFolders folders;
    std::unique_ptr<GameServer> server;
};
