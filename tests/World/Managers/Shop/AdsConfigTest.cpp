/*
 * Checks which advertisements a player may see. The file holds one segment for those who have paid
 * and one for the others, and the player's payments, coins, tutorial mode and counts of videos
 * decide within it. The fixture leaves the tutorial and loads the file before each test.
 */
#include "Managers/Shop/AdsConfig.h"

#include "World/GameTest.h"

using namespace vorlane;

namespace {

struct AdsConfigTest : GameTest {
    AdsConfigTest() {
        folders.ship("data/content/ads_config.json", R"([
            {"name":"paying","paying":true,"rewarded_videos":{"session":1,"day":1,"reward":20}},
            {"name":"free","rewarded_videos":{"session":2,"day":3,"reward":10},"rewarded_videos_coins":{"session":9,"day":9,"coins_below":100},
             "interstitials":{"settings":true}}])");
        player().setTutorialMode(0);
        ads->load();
    }
    ~AdsConfigTest() override { ads->load(); }

    AdsConfig* const ads = AdsConfig::getInstance();
};

}  // namespace

TEST_F(AdsConfigTest, KeepsVideosToTheirLimits) {
    // Two videos fit into the first session. The second session has a limit of two as well, but
    // the day allows three, so one is left, and the third session gets none.
    for (const int allowed : {2, 1, 0}) {  // in each session; three a day
        player().resetSessionVideoCounts();
        int seen = 0;
        // The bound of 9 ends the loop even if no limit holds.
        for (; ads->canShowRewardedVideo(0) && seen < 9; ++seen) {
            player().incrementSessionVideoCount(0);
            player().incrementRewardedVideosSeenToday(0);
            player().setRewardedVideoLastWatched(0, static_cast<int>(now));
        }
        EXPECT_EQ(seen, allowed);
    }
    now += 86400;
    // The new day starts a new count. The last session saw no video, so its own limit does not
    // stand in the way.
    EXPECT_TRUE(ads->canShowRewardedVideo(0));
    EXPECT_FALSE(ads->canShowRewardedVideo(2));  // not in the file

    // Coin videos are for players below 100 coins: 99 is allowed, 100 is not.
    player().addCoins(99 - player().getCoins(), false);
    EXPECT_TRUE(ads->canShowRewardedVideo(1));
    player().addCoins(1, false);
    EXPECT_FALSE(ads->canShowRewardedVideo(1));
    player().setTutorialMode(1);
    EXPECT_FALSE(ads->canShowRewardedVideo(0));
}

TEST_F(AdsConfigTest, SparesWhoHasPaid) {
    EXPECT_TRUE(ads->canShowInterstitial("settings"));
    EXPECT_FALSE(ads->canShowInterstitial("score_panel"));
    player().setAdFree();
    EXPECT_FALSE(ads->canShowInterstitial("settings"));
    // A payment moves the player to the other segment, whose reward for a video is 20 instead of
    // 10.
    player().registerPayment(true, false);
    EXPECT_EQ(ads->getSegment(), "paying");
    EXPECT_EQ(ads->getVideoAdReward(0), 20);
}
