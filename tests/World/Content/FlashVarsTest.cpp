/*
 * Checks how rules, parameters and the download cache are read and what is worked out from them:
 * experience for a level, rewards, the seasonal event. Tests set the JSON directly and move the
 * clock, now, instead of waiting. Missing or damaged input must give way to a default or to the
 * shipped file.
 */
#include "Content/FlashVars.h"

#include "World/GameTest.h"

using namespace vorlane;

using FlashVarsTest = GameTest;

TEST_F(FlashVarsTest, ReadsValuesByPathAndType) {
    setRules(R"({"a":{"b":{"c":7,"text":"8","list":[1]}}})");
    EXPECT_EQ(FlashVars::getRuleInt("a.b.c"), 7);
    EXPECT_EQ(FlashVars::getRuleArray("a.b.list")->count(), 1);
    // In turn: a text instead of a number, a missing key, a missing key on the way, a path through
    // a number, a dictionary, no path at all.
    for (const char* path : {"a.b.text", "a.b.missing", "a.x.c", "a.b.c.d", "a", ""}) EXPECT_EQ(FlashVars::getRuleInt(path), 0) << path;
    EXPECT_EQ(FlashVars::getRuleDictionary("a.b.list"), nullptr);
    EXPECT_FALSE(FlashVars::hasFlashVars());
}

TEST_F(FlashVarsTest, ADamagedDownloadGivesWayToTheShippedFile) {
    download("rules.json", R"({"a":5})");
    const std::string shipped = folders.shipped + "data/content", downloaded = FileUtils::getContentUpdatePath();
    for (const std::string name : {"rules.json", "fuzd.hul"}) {
        // The whole files become the shipped ones, and damaged ones take their place among the
        // downloads.
        ASSERT_TRUE(FileUtils::moveToDirectory(downloaded + name, shipped, name));
        write(downloaded + name, "damaged");
    }
    FlashVars::loadRules();
    EXPECT_EQ(FlashVars::getRuleInt("a"), 5);
}

TEST_F(FlashVarsTest, LevelsTakeMoreAndMoreExperience) {
    const std::pair<int, int> levels[] = {{0, -1},    {1, 22},    {2, 280},    {3, 300},    {4, 337},    {10, 806}, {16, 1261},
                                          {17, 1336}, {18, 1372}, {300, 3366}, {301, 3372}, {400, 6367}, {401, -1}};
    for (const auto& [level, xp] : levels) EXPECT_EQ(FlashVars::getXpForLevel(level), xp) << level;
}

TEST_F(FlashVarsTest, TheSignInRewardGrowsWithTheAgeOfTheGame) {
    // No entry applies before day 2, which leaves 40; days 2 to 6 give 50, and from day 7 it is
    // 60. The entry for day 9 has the value 0 and is passed over, so day 30 still gives 60.
    setParameters(R"({"fb_connect_reward":[{"days":2,"value":50},{"days":7,"value":60},{"days":9,"value":0}]})");
    player();
    const std::pair<int, int> ages[] = {{0, 40}, {2, 50}, {6, 50}, {7, 60}, {30, 60}};
    const int64_t began = now;
    for (const auto& [days, reward] : ages) {
        now = began + days * 86400;
        EXPECT_EQ(FlashVars::getFbConnectReward(), reward) << days;
    }
}

TEST_F(FlashVarsTest, ASeasonEndsThoughTheGameHasHeardOfNothingSince) {
    setParameters(R"({"seasonal_event":"valentine","seasonal_event_end":)" + std::to_string(now + 1) + "}");
    EXPECT_EQ(FlashVars::getSeasonalEvent(), 1);
    // Only the clock moves, to exactly the given end, and that second no longer belongs to the
    // season.
    ++now;
    EXPECT_EQ(FlashVars::getSeasonalEvent(), 0);
}

TEST_F(FlashVarsTest, FoodCanCountAsEnergy) {
    setParameters(R"({"sc_food": {"food_1": {"energy_won": 20}}})");
    EXPECT_EQ(FlashVars::makeRewardItem("food_1", 3, true).type, "energy");
    // Three times 20 energy; food_3 below has no energy_won here, so it keeps its 3.
    EXPECT_EQ(FlashVars::makeRewardItem("food_1", 3, true).quantity, 60);
    EXPECT_EQ(FlashVars::makeRewardItem("food_1", 3).type, "food_1");
    EXPECT_EQ(FlashVars::makeRewardItem("food_3", 3, true).quantity, 3);
}

TEST_F(FlashVarsTest, ADamagedDownloadCacheBeginsAnew) {
    // An empty file is enough for case 2 to be listed under installed_cases.
    write(folders.shipped + "data/content/city_1/case_2/C2.json", "");
    const std::string path = folders.library + "data/dl_cache.json";
    FlashVars::loadDownloadCache();
    const std::string fresh = toText(FlashVars::getDownloadCache());
    EXPECT_EQ(FileUtils::readProtectedFile(path), fresh);
    EXPECT_EQ(fresh, R"({"city_dl_failed":{},"city_dl_sizes":{},"city_dl_started":{},"dl_failed":{},"dl_sizes":{},"dl_started":{},)"
                     R"("feature_dl_failed":{},"feature_dl_sizes":{},"feature_dl_started":{},"installed_cases":{"2":1},)"
                     R"("installed_cities":{},"installed_features":{}})");
    write(path, "broken");
    FlashVars::loadDownloadCache();
    EXPECT_EQ(toText(FlashVars::getDownloadCache()), fresh);
    // The new cache is only in memory; loading does not overwrite the damaged file.
    EXPECT_EQ(FileUtils::readFile(path), "broken");
}
