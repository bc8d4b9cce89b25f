/*
 * Checks a rewarded video, the crash log and scheduled notifications through what they leave
 * behind: answers to a callback, a file and a list of pending entries. The video runs on a clock
 * that the test turns, while the other two work in temporary folders.
 */
#include <filesystem>
#include <fstream>

#include "services/Ads.h"
#include "services/CrashLog.h"
#include "support/OverlayTap.h"
#include "support/TemporaryFolders.h"
#include "system/Device.h"
#include "system/Notifications.h"
#include "system/Threads.h"

namespace {

// On a slow computer, whose clock the test turns.
class AdsTest : public testing::Test {
protected:
    AdsTest() {
        Canvas::open();
        os::setTime([this] { return _now; });
    }
    // The clock holds a pointer to this object and must not outlive it.
    ~AdsTest() override { os::setTime(nullptr); }

    void run(int seconds) {
        for (int frame = 0; frame < 10 * seconds; ++frame) {
            // Ten steps of 100 milliseconds make a second, and waiting calls get their turn after
            // each step.
            _now += 100;
            os::makeLaterCalls();
        }
    }

private:
    int64_t _now = 1000000;
};

}  // namespace

TEST_F(AdsTest, RewardWhoeverSeesAVideoToItsEnd) {
    std::string rewards;
    const auto close = [&](bool rewarded) { rewards += rewarded ? "yes " : "no "; };
    sdk::Ads::showRewarded(close);
    EXPECT_FALSE(sdk::Ads::isRewardedReady());
    // There is no answer after four seconds and one after six, so the video ends in between.
    run(4);
    EXPECT_EQ("", rewards);
    run(2);
    EXPECT_EQ("yes ", rewards);

    sdk::Ads::showRewarded(close);
    run(2);
    overlay::tap("Leave without it");
    run(5);
    EXPECT_EQ("yes no ", rewards);
    EXPECT_TRUE(sdk::Ads::isRewardedReady());
}

TEST(CrashLog, StartsAnewWhenItIsFull) {
    const TemporaryFolders folders;
    const std::string path = folders.library + "crash.log";
    sdk::CrashLog::append("first");
    // These 256 KiB fill the log, so the next entry has to replace the file instead of growing it.
    sdk::CrashLog::append(std::string(256 * 1024, 'x'));
    sdk::CrashLog::append("last");
    EXPECT_LT(std::filesystem::file_size(path), 100u);
    std::string line;
    std::getline(std::ifstream(path), line);
    EXPECT_EQ(line.size() - 4, line.find("last"));
}

TEST(Notifications, StayUntilTheyAreCancelledOrDue) {
    const TemporaryFolders folders;
    // Both have the same id, so the second takes the place of the first. The signs in the texts
    // must survive being stored.
    for (const char* body : {"Soon <full>", "Now & here"}) os::Notifications::schedule({"energy", "energy", "Energy", body, 5000000000000});
    os::Notifications::schedule({"pet", "pet", "", "", 5000000000000});
    os::Notifications::cancel("pet");
    // Its time is long past, so it must not be pending.
    os::Notifications::schedule({"past", "pet", "", "", 1});
    const std::vector<os::Notification> pending = os::Notifications::getPending();
    ASSERT_EQ(1u, pending.size());
    EXPECT_EQ("Now & here", pending[0].body);
    EXPECT_EQ(5000000000000, pending[0].fireTime);
}
