/*
 * Lets a local server give one answer after another and checks which update the check reports and
 * how many letters then wait in the MessageCenter. Each round ships its answer before it starts a
 * new check, then runs the game until the request is over.
 */
#include "Content/AppUpdateCheck.h"

#include "Managers/Social/MessageCenter.h"
#include "World/GameTest.h"
#include "support/LocalServer.h"

using namespace vorlane;

namespace {

using AppUpdateCheckTest = GameTest;

struct WatchedCheck : AppUpdateCheck {
    void onRequestFinished(bool error, int64_t code, HTTPWorker* worker) override {
        // The base class goes first, so the result is ready once isOver ends the wait.
        AppUpdateCheck::onRequestFinished(error, code, worker);
        isOver = true;
    }
    bool isOver = false;
};

}  // namespace

// This build is version 1.
TEST_F(AppUpdateCheckTest, OnlyWhatTheServerNoLongerSupportsIsForced) {
    using Update = AppUpdateCheck::Update;
    const LocalServer server{folders.library + "players", folders.shipped};
    // With build 1, an optional_since of 1 still leaves the choice, while 2 forces the update. A
    // higher latest_version alone brings only a letter.
    const struct {
        const char* answer;
        Update update;
        int letters;
    } kCases[] = {
        {R"({"latest_version": 0, "version": 0, "optional_since": 0})", Update::None, 0},
        {R"({"latest_version": 1, "version": 1, "optional_since": 1})", Update::None, 0},
        {R"({"latest_version": 2, "version": 0, "optional_since": 0})", Update::None, 1},
        {R"({"latest_version": 2, "version": 2, "optional_since": 1})", Update::Optional, 1},
        {R"({"latest_version": 3, "version": 3, "optional_since": 2})", Update::Forced, 1},
        {"<html>Log in to this network!</html>", Update::None, 0},
    };
    for (const auto& [answer, update, letters] : kCases) {
        SCOPED_TRACE(answer);
        folders.ship("iosappupdate/app_update.json", answer);
        WatchedCheck check;
        check.start();
        ASSERT_TRUE(runUntil([&] { return check.isOver; }));
        // The rounds share one MessageCenter, but letters must not add up: three rounds in a row
        // expect 1, and the page that is not JSON expects 0.
        EXPECT_EQ(MessageCenter::getInstance()->getPendingCount(), letters);
        EXPECT_EQ(check.takeUpdate(), update);
        // Taking the update clears it, so it is reported once.
        EXPECT_EQ(check.takeUpdate(), Update::None);
    }
}
