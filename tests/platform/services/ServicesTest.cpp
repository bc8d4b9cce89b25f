#include <filesystem>
#include <fstream>

#include "services/Ads.h"
#include "services/CrashLog.h"
#include "support/OverlayTap.h"
#include "support/TemporaryFolders.h"
#include "system/Notifications.h"
#include "system/Threads.h"

namespace {

void runFrames(int count) {
    while (count-- > 0) os::makeLaterCalls();
}

}  // namespace

TEST(Ads, RewardWhoeverSeesAVideoToItsEnd) {
    Canvas::open();
    std::string rewards;
    const auto close = [&](bool rewarded) { rewards += rewarded ? "yes " : "no "; };
    sdk::Ads::showRewarded(close);
    EXPECT_FALSE(sdk::Ads::isRewardedReady());
    runFrames(4 * 60);
    EXPECT_EQ("", rewards);
    runFrames(62);
    EXPECT_EQ("yes ", rewards);

    sdk::Ads::showRewarded(close);
    runFrames(2 * 60);
    overlay::tap("Leave without it");
    runFrames(5 * 60);
    EXPECT_EQ("yes no ", rewards);
    EXPECT_TRUE(sdk::Ads::isRewardedReady());
}

TEST(CrashLog, StartsAnewWhenItIsFull) {
    const TemporaryFolders folders;
    const std::string path = folders.library + "crash.log";
    sdk::CrashLog::append("first");
    sdk::CrashLog::append(std::string(256 * 1024, 'x'));
    sdk::CrashLog::append("last");
    EXPECT_LT(std::filesystem::file_size(path), 100u);
    std::string line;
    std::getline(std::ifstream(path), line);
    EXPECT_EQ(line.size() - 4, line.find("last"));
}

TEST(Notifications, StayUntilTheyAreCancelledOrDue) {
    const TemporaryFolders folders;
    for (const char* body : {"Soon <full>", "Now & here"}) os::Notifications::schedule({"energy", "energy", "Energy", body, 5000000000000});
    os::Notifications::schedule({"pet", "pet", "", "", 5000000000000});
    os::Notifications::cancel("pet");
    os::Notifications::schedule({"past", "pet", "", "", 1});
    const std::vector<os::Notification> pending = os::Notifications::getPending();
    ASSERT_EQ(1u, pending.size());
    EXPECT_EQ("Now & here", pending[0].body);
    EXPECT_EQ(5000000000000, pending[0].fireTime);
}
