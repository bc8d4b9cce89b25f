/*
 * Checks how a player's game adds up: experience and levels, coins, rewards, stars, medals, ranks,
 * replies from the server and whatever depends on the day. Tests with a table set a state for each
 * row or go on from the row before, then compare the getters or the stored sections. Rules,
 * parameters and city files come from the tests themselves, so many of the expected numbers can be
 * worked out from the lines around them. Time is the fixture's now, which tests move to let days
 * pass, and restart() shows what has been saved.
 */
#include <climits>

#include "Case/CurrentCity.h"
#include "Managers/Avatar/AvatarData.h"
#include "Managers/Rewards/BoosterManager.h"
#include "Managers/Rewards/RewardItemData.h"
#include "Managers/Rewards/TrophyManager.h"
#include "Managers/Stickers/StickerCollection.h"
#include "Util/platform.h"
#include "Util/utils.h"
#include "World/GameTest.h"

using namespace vorlane;

namespace {

class PlayerProgressTest : public GameTest {
protected:
    // Takes a part of a game too, such as coins alone. A failing ASSERT leaves only this helper,
    // not the test.
    void setState(const std::string& json) { ASSERT_TRUE(player().setGameState(parse(json))); }
    // For sections that are dictionaries: the cast gives null for a missing key or another type.
    std::string stored(const char* key) { return toText(dynamic_cast<CCDictionary*>(player().getGameState()->objectForKey(key))); }
};

}  // namespace

TEST_F(PlayerProgressTest, ExperienceRaisesLevelsAndFillsTheEnergyUp) {
    setRules(R"({"energy_max": 110, "level_max": 5, "boosters_unlock_level": 4})");
    setParameters(R"({"rank_by_level": [1, 3, 5]})");
    // Levels 2, 3 and 4 ask for 280, 300 and 337 points. From level 1 with 22 missing, 302 points
    // pay 22 and 280 and reach level 3 with all 300 missing. From level 2 with 10 missing, 310 pay
    // 10 and 300 and reach level 4. The rank is the last place in rank_by_level that the level
    // reaches, counted from 0: level 4 is past 3 but not 5, so 1. It changes with a new level
    // only, so the rows that stay on level 5 keep 0.
    const struct {
        int level, missing, xp, levelAfter, missingAfter, rank, afterMax;
        bool levelUp, rankUp, boosters;
    } cases[] = {
        {1, 22, 10, 1, 12, 0, 0, false, false, false}, {1, 22, 22, 2, 280, 0, 0, true, false, false}, {1, 22, 30, 2, 272, 0, 0, true, false, false},
        {1, 22, 302, 3, 300, 1, 0, true, true, false}, {2, 10, 310, 4, 337, 1, 0, true, true, true},  // past the level of the rank
        {1, -1, 22, 2, 280, 0, 0, true, false, false},                                                // unknown: as on the first level
        {3, 300, 300, 4, 337, 1, 0, true, true, true},                                                // its rank has been missing
        {5, 10, 50, 5, 0, 0, 0, false, false, false},                                                 // the last level ends
        {5, 0, 50, 5, 0, 0, 50, false, false, false},                                                 // and what comes later is counted apart
        {1, 22, 100000, 5, 0, 2, 0, true, true, true},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE("level " + std::to_string(each.level) + " + " + std::to_string(each.xp));
        // News must go with the state they belong to: the fifth row expects a rank, the sixth
        // none.
        setState(R"({"tutorial_mode":0,"rank":0,"level":)" + std::to_string(each.level) + R"(,"xp_for_level_up":)" + std::to_string(each.missing) +
                 "}");
        // Far below the energy_max of 110, so that the refill shows.
        player().setEnergy(7, false, false, false);
        EXPECT_EQ(player().addXp(each.xp, true), each.levelUp);
        EXPECT_EQ(player().getLevel(), each.levelAfter);
        EXPECT_EQ(player().getXpForLevelUp(), each.missingAfter);
        EXPECT_EQ(player().getXpAfterLevelMax(), each.afterMax);
        EXPECT_EQ(player().getRank(), each.rank);
        EXPECT_EQ(player().hasNews(News::kRank), each.rankUp);
        EXPECT_EQ(player().hasNews(News::kBoosters), each.boosters);
        if (each.levelUp) {
            EXPECT_EQ(player().getEnergy(), 110);
        }
    }
}

TEST_F(PlayerProgressTest, ALevelBeyondAllDoesNoHarm) {
    // With the second value the level stands at a limit that is the largest int, where counting
    // one further would overflow.
    for (const char* levelMax : {"5", "2147483647"}) {
        setRules(R"({"energy_max": 110, "level_max": )" + std::string(levelMax) + "}");
        setState(R"({"tutorial_mode":0,"level":2147483647,"xp_for_level_up":10})");
        player().addXp(300, true);
        EXPECT_TRUE(player().getNews().empty());
    }
}

TEST_F(PlayerProgressTest, WhatIsWonOfBoostersWaitsForTheirLevel) {
    setRules(R"({"energy_max": 110, "boosters_unlock_level": 4})");
    // One card each of 1 to 5 completes a row, and a booster is owned already; only the level of 4
    // is missing.
    setState(R"({"tutorial_mode":0,"level":3,"xp_for_level_up":300,"boosters":{"2":1},"deck":{"1":1,"2":1,"3":1,"4":1,"5":1}})");
    EXPECT_FALSE(BoosterManager::getInstance()->areBoostersUnlocked());
    player().setId("ada");
    EXPECT_FALSE(player().hasCompleteDeckRow());  // its prize is one
    // Exactly what is missing for level 4, so both answers turn with this call.
    player().addXp(300, true);
    EXPECT_TRUE(BoosterManager::getInstance()->areBoostersUnlocked());
    EXPECT_TRUE(player().hasCompleteDeckRow());
    player().setId("");
    EXPECT_FALSE(player().hasCompleteDeckRow());  // a guest isn't told
    EXPECT_TRUE(player().hasNews(News::kBoosters));
}

TEST_F(PlayerProgressTest, WhoHasUsedBoostersKeepsThemWhenTheirLevelRises) {
    setRules(R"({"energy_max": 110, "level_max": 5, "boosters_unlock_level": 4})");
    setState(R"({"tutorial_mode":0,"level":3,"xp_for_level_up":300})");
    EXPECT_FALSE(BoosterManager::getInstance()->areBoostersUnlocked());
    // One extra hint unlocks the boosters on level 3 already. Reaching level 4 then brings nothing
    // new, and so no news of them.
    TrophyManager::getInstance()->addProgress(TrophyManager::kExtraHints, 1, false);
    EXPECT_TRUE(BoosterManager::getInstance()->areBoostersUnlocked());
    player().addXp(300, true);
    EXPECT_FALSE(player().hasNews(News::kBoosters));
}

// What the popups tell covers all levels since they were last shown, also those of a game that was killed before it came to them.
TEST_F(PlayerProgressTest, LevelsWaitForTheirPopupsAcrossAStart) {
    setRules(R"({"energy_max": 110, "level_max": 5, "boosters_unlock_level": 2})");
    setParameters(R"({"rank_by_level": [1, 2]})");
    setState(R"({"tutorial_mode":0,"level":1,"xp_for_level_up":22})");
    // 22 points lead to level 2 with its rank and the boosters, 280 more to level 3. Both levels
    // make one piece of kLevel news, and the second step must not push out the other two.
    player().addXp(22, true);
    player().addXp(280, true);
    restart();
    std::vector<int> kinds;
    for (const News& news : player().getNews()) kinds.push_back(news.kind);
    EXPECT_EQ(kinds, std::vector<int>({News::kLevel, News::kRank, News::kBoosters}));
}

TEST_F(PlayerProgressTest, CoinsStayWithinTheirLimits) {
    TrophyManager* trophies = TrophyManager::getInstance();
    // What is spent counts as asked for, even beyond what was there: 300 - 500 ends at 0 and
    // counts 500. 2147483600 + 51 would be 4 past the largest int and stops there.
    const struct {
        int before, delta, after, spent;
    } cases[] = {{300, -500, 0, 500}, {300, 50, 350, 0}, {300, -300, 0, 300}, {0, 0, 0, 0}, {2147483600, 51, 2147483647, 0}};
    for (const auto& each : cases) {
        setState(R"({"coins":)" + std::to_string(each.before) + "}");
        player().addCoins(each.delta, false);
        EXPECT_EQ(player().getCoins(), each.after);
        // Starts from 0 in each row though the manager stays the same, so its counts have to
        // follow the state.
        EXPECT_EQ(trophies->getProgress(TrophyManager::kCoinsSpent), each.spent);
    }
}

TEST_F(PlayerProgressTest, CountsWhatThePlayerOwns) {
    player().addInventoryItem("food_1", -3);
    player().addBoosters(2, 5);
    // The deck holds 99 of a card at most, so 21 of the 120 are dropped.
    player().addDeckCards(7, 120);
    EXPECT_EQ(stored("inventory"), R"({"food_0":1,"food_1":-3})");
    EXPECT_EQ(stored("boosters"), R"({"2":5})");
    EXPECT_EQ(stored("deck"), R"({"7":99})");
    // Replaces the whole section, so food_0 goes. Here the -3 is raised to 0, whereas
    // addInventoryItem kept it.
    player().setInventory(parse(R"({"food_1":-3,"food_2":2})"));
    EXPECT_EQ(stored("inventory"), R"({"food_1":0,"food_2":2})");
}

TEST_F(PlayerProgressTest, GrantsARewardOnce) {
    const struct {
        RewardItemData reward;
        const char* section;
        const char* after;
    } cases[] = {
        {{"food_2", 2}, "inventory", R"({"food_0":1,"food_2":2})"},
        {{"completemeal", 1}, "inventory", R"({"food_0":2,"food_1":1,"food_2":3})"},
        {{"booster_3", 4}, "boosters", R"({"3":4})"},
        {{"lucky_card", 9, 0, 5}, "deck", R"({"5":1})"},
        {{"sticker_pack", 2}, "stickers_pack", R"({"win":{"1":2}})"},
    };
    // Works on copies, since granting marks the reward and the table is const. The sections add up
    // from row to row: food_2 has 2 from the first reward and 1 from the meal, so 3.
    for (auto each : cases) {
        player().grantReward(&each.reward);
        // Finds the reward marked as granted and must add nothing.
        player().grantReward(&each.reward);
        EXPECT_EQ(stored(each.section), each.after) << each.reward.type;
        EXPECT_TRUE(each.reward.granted);
    }
    // An unknown type and amounts that are negative, zero or far too large are turned down, and
    // the mark stays unset.
    for (RewardItemData odd : {RewardItemData{"coins and more", 2}, {"coins", -300}, {"xp", INT_MIN}, {"energy", INT_MAX}, {"food_0", 0}}) {
        player().grantReward(&odd);
        EXPECT_FALSE(odd.granted) << odd.type;
    }
}

TEST_F(PlayerProgressTest, PointsOfASceneBecomeStars) {
    setRules(R"({"presets": {"1": [1000, 2000, 3000, 4000, 5000]}})");
    // Each star has its own price, and the points of all plays go towards it. 900 leave 100
    // missing; 1600 pay these and leave 1500 for the second star, which misses 500. 9000 pay 500,
    // 3000 and 4000 for three stars and leave 1500, so the fifth misses 3500. The experience is 10
    // plus the number of each star won, 11 for the first play without one, and 20 once all five
    // are there.
    const struct {
        int score, xp, missing, stars;
    } plays[] = {{900, 11, 100, 0}, {1600, 11, 500, 1}, {9000, 12 + 13 + 14, 3500, 4}, {3500, 15, 0, 5}, {100, 20, 0, 5}};
    for (const auto& play : plays) {
        SCOPED_TRACE(play.score);
        EXPECT_EQ(player().addStageScore(1011, play.score, 0).xp, play.xp);
        EXPECT_EQ(player().getStageScore(1, 1011).current, play.missing);
        EXPECT_EQ(player().getStageScore(1, 1011).stars, play.stars);
        EXPECT_EQ(player().getAvailableStars(1), play.stars);
    }
    EXPECT_EQ(player().getStageScore(1, 1011).high, 9000);
    // Three plays raised the high score, but the scene is listed once.
    EXPECT_EQ(toText(player().getImprovedHighScores()), R"({"1":[1011]})");
    EXPECT_EQ(player().addStageScore(1012, 25000, 0).coins, 2);
}

TEST_F(PlayerProgressTest, NoNewPointsForStarsTakeAnythingAway) {
    setRules(R"({"presets": {"1": [1000, 2000, 3000, 4000, 5000]}})");
    // 3500 points pay 1000 and 2000 for two stars; the 500 left over make the third miss 2500.
    player().addStageScore(1011, 3500, 0);
    // What is missing may fall but not rise: a price of 9000 leaves the 2500, a price of 300
    // lowers it to 300. The two stars stay in both rounds.
    for (const auto& [points, missing] : {std::pair("[9000, 9000, 9000, 9000, 9000]", 2500), {"[100, 200, 300, 400, 500]", 300}}) {
        setRules(R"({"presets": {"1": )" + std::string(points) + "}}");
        player().setStageCurrentScore(1011);
        EXPECT_EQ(player().getStageScore(1, 1011).stars, 2) << points;
        EXPECT_EQ(player().getStageScore(1, 1011).current, missing) << points;
    }
}

TEST_F(PlayerProgressTest, AnEliteCaseHasItsOwnMedals) {
    setState(R"({"cases":{"1":[],"2":[]},"elite_cases":{"1":[],"2":[]},"medals":{"1":2,"2":3,"201":3}})");
    // Being listed under elite_cases isn't enough: case 1 has medal 2, and it takes a 3.
    EXPECT_FALSE(player().isEliteCase(1));
    EXPECT_EQ(player().getCaseMedal(1), 2);
    EXPECT_EQ(player().getCaseMedal(2, true), 3);  // the one that made it elite
    // Case 2 is elite, so this 2 is counted on top of the 3 it has: 5 in all, and 2 when the elite
    // medal alone is asked for.
    player().winMedal(2, 2);
    EXPECT_EQ(player().getCaseMedal(2), 5);
    EXPECT_EQ(player().getCaseMedal(2, true), 2);
    EXPECT_EQ(player().getMedalCount(1, false), 1);
    EXPECT_EQ(player().getMedals(3), 2);
    // No case has a 4 itself; the 5 of case 2 counts for it.
    EXPECT_EQ(player().getMedals(4), 1);
    EXPECT_EQ(player().getEliteCasesInPlayCount(), 1);
}

TEST_F(PlayerProgressTest, AGoldMedalThatWasLostIsMadeUpFor) {
    download("city_1.json", R"({"districts":{"a":{"cases":{"1":{"total_stars":5},"2":{"total_stars":5},"3":{"total_stars":10}}}}})");
    // Five stars are all that cases 1 and 2 have to give, but half of the ten in case 3, which
    // therefore keeps its 2.
    const std::string stars = R"([{"id":1011,"current_star":5}])";
    setState(R"({"cases":{"1":)" + stars + R"(,"2":)" + stars + R"(,"3":)" + stars + R"(},"elite_cases":{"2":)" + stars +
             R"(},"medals":{"1":2,"2":3,"3":2},"elite_medals":{"2":5}})");
    // Raises case 1 from 2 to 3 and the elite case 2 from 5 to 6, the top of either scale. Only a
    // medal that was missing makes news.
    player().ensureGoldMedals();
    EXPECT_EQ(stored("medals"), R"({"1":3,"2":3,"3":2})");
    EXPECT_EQ(stored("elite_medals"), R"({"2":6})");
    EXPECT_TRUE(player().hasNews(News::kMedal, 1));
}

TEST_F(PlayerProgressTest, TheMapGoesOnToTheNextCity) {
    download("city_1.json", R"({"districts":{"a":{"district_id":1,"cases":{"1":{"status":"available"},"2":{"end_city":true}}}}})");
    CurrentCity::getInstance()->loadCity(1);
    // Begins case 1 with its first stage. That case isn't marked end_city, so no city may follow
    // yet.
    player().ensureCurrentCaseStarted();
    EXPECT_EQ(stored("cases"), R"({"1":[{"id":1}]})");
    EXPECT_FALSE(player().startNextCityIfCityEnded());

    // Moves on to case 2, the one that ends the city.
    setState(R"({"level":1,"xp":0,"current_case":2,"cases":{"2":[{"id":1},{"id":9999}]}})");
    player().ensureEndCaseTime();
    EXPECT_EQ(player().getEndCaseTime(), now);
    // Goes on with case 201 in city 2 and clears the end time that was set just before.
    EXPECT_TRUE(player().startNextCityIfCityEnded());
    EXPECT_EQ(player().getCurrentCase(), 201);
    EXPECT_EQ(player().newCityId, 2);
    EXPECT_EQ(player().getEndCaseTime(), 0);
    EXPECT_EQ(restart().getCurrentCase(), 201);
}

TEST_F(PlayerProgressTest, RanksThePlayerAmongOthers) {
    setParameters(R"({"max_score_display": 90000})");
    download("city_1.json", R"({"districts":{"a":{"cases":{"3":{}}}},"npcs":{"4":{"leaderboard_scores":[1,70000]},"5":{"leaderboard_scores":[9]}}})");
    CurrentCity::getInstance()->loadCity(1);
    setState(R"({"cases":{"3":[{"id":1011,"high_score":50000}]}})");
    // The order is 70000 of character 4, 60000 of cat, the player and then ann, since the player
    // goes first when scores are equal. ben's 99999 is above max_score_display and character 5 has
    // no second score, so four are counted.
    player().setTeammatesScores(3, parse(R"({"1011":{"ann":50000,"ben":99999,"cat":60000}})"));
    int count = 0;
    EXPECT_EQ(player().getStageRank(3, 1011, &count), 3);  // behind the character and cat, before ann; ben isn't shown
    EXPECT_EQ(count, 4);
    // Without a score of his own the player has no rank, which 0 stands for.
    EXPECT_EQ(player().getStageRank(3, 1012), 0);
}

TEST_F(PlayerProgressTest, TakesOverTheServersState) {
    // The rows build on each other. A state that is still in the tutorial, empty or without a
    // level isn't taken, but the coins, food and level_max beside it are. Coins of 0 don't replace
    // the 70, and a level_max of 10 doesn't lower the 450. The fourth state is whole and replaces
    // the game: its 5 coins count and the food is gone, as it has no inventory. In the last row
    // the values of a wrong type are passed over and the sticker pack still arrives.
    const struct {
        const char* reply;
        bool replaced;
        int coins, food, levelMax;
    } cases[] = {
        {R"({"game_state":{"tutorial_mode":1,"coins":5},"coins":70,"inventory":{"food_0":4},"level_max":450})", false, 70, 4, 450},
        {R"({"game_state":{},"coins":0,"level_max":10})", false, 70, 4, 450},
        {R"({"game_state":{"tutorial_mode":0,"coins":7}})", false, 70, 4, 450},
        {R"({"game_state":{"tutorial_mode":0,"coins":5,"level":3,"xp":1,"current_case":2}})", true, 5, 0, 450},
        {R"({"game_state":[],"inventory":7,"stickers":{"case":[],"pack_buy":{"1":2}}})", false, 5, 0, 450},
    };
    setRules(R"({"pets": {"1": {}}})");
    player().adoptPet(1);
    // Writes scores of the old game, whose file has to be gone once another game takes its place.
    player().saveImprovedHighScores();
    for (const auto& each : cases) {
        SCOPED_TRACE(each.reply);
        EXPECT_EQ(player().mergeServerState(parse(each.reply)), each.replaced);
        EXPECT_EQ(player().getCoins(), each.coins);
        EXPECT_EQ(player().getInventoryItemCount("food_0"), each.food);
        EXPECT_EQ(player().getLevelMax(), each.levelMax);
    }
    EXPECT_EQ(player().getAdoptedPetCount(), 0);
    EXPECT_EQ(player().getCreationTime(), now);  // carried over
    EXPECT_EQ(stored("stickers_pack"), R"({"buy":{"1":2}})");
    EXPECT_FALSE(FileUtils::fileExists(folders.library + "best_scores.json"));
    EXPECT_EQ(restart().getCurrentCase(), 2);
}

TEST_F(PlayerProgressTest, TheDailyBonusCountsCalendarDays) {
    constexpr int kMidnight = 1700006400;  // UTC
    // One second across midnight is enough for the next day, while 86399 later it is still the
    // same one. A time before the last claim gets nothing. The fifth claim falls in the last
    // second of the next day and continues the row; the sixth comes after two missed days and
    // starts again at 1.
    const struct {
        int time;
        bool claimed;
        int day;
    } claims[] = {
        {kMidnight - 1, true, 1},
        {kMidnight, true, 2},
        {kMidnight + 86399, false, 2},
        {kMidnight - 5, false, 2},
        {kMidnight + 2 * 86400 - 1, true, 3},
        {kMidnight + 4 * 86400, true, 1},
        {kMidnight + 5 * 86400, true, 2},
    };
    for (const auto& claim : claims) {
        EXPECT_EQ(player().claimDailyBonus(claim.time), claim.claimed) << claim.time - kMidnight;
        EXPECT_EQ(player().getDailyBonusDay(), claim.day) << claim.time - kMidnight;
    }
    player().setServerTime(kMidnight + 6 * 86400);
    EXPECT_FALSE(player().isDailyBonusCollected());
    player().setDailyBonusDay(365);  // from a damaged account
    player().claimDailyBonus(kMidnight + 6 * 86400);
    // The day stops at 5, instead of going on to 366.
    EXPECT_EQ(player().getDailyBonusDay(), 5);
}

// They are told together.
TEST_F(PlayerProgressTest, PaysPromisedPrizesOnceThoughTheGameEnds) {
    const int coins = player().getCoins();
    player().promiseReward({"coins", 480});
    player().promiseReward({"coins", 20});
    // Neither this negative amount nor the entry below, which is no reward at all, may count or
    // keep the others from being paid: 480 + 20 = 500.
    player().promiseReward({"coins", -300});
    utils::getArrayForKey(player().getGameState(), "promised_rewards")->addObject(CCBool::create(true));
    player().saveGameState();
    EXPECT_EQ(player().getCoins(), coins);
    // The first start pays and the second finds nothing more to pay. The news is there both times,
    // since nothing has shown it yet.
    for (int start = 0; start < 2; ++start) {
        restart().grantPromisedRewards();
        EXPECT_EQ(player().getCoins(), coins + 500) << start;
        EXPECT_EQ(player().getNews(), std::vector<News>({{News::kPrize, 0, 500, "coins"}})) << start;
    }
}

TEST_F(PlayerProgressTest, VideosAreCountedByDay) {
    player().incrementRewardedVideosSeenToday(2);
    // Noting the time between two videos of the same day must not start the count again.
    player().setRewardedVideoLastWatched(2, static_cast<int>(now));
    player().incrementRewardedVideosSeenToday(2);
    EXPECT_EQ(player().getRewardedVideosSeenToday(2), 2);
    // Nothing resets the count here; the new day alone makes the answer 0.
    now += 86400;
    EXPECT_EQ(player().getRewardedVideosSeenToday(2), 0);
}

TEST_F(PlayerProgressTest, AClockThatWasAheadCostsNoMoreThanADay) {
    constexpr int kDay = 86400;
    player().claimDailyBonus(now);
    player().incrementRewardedVideosSeenToday(2);
    player().setRewardedVideoLastWatched(2, now);
    player().updateHighestSeen();
    // All times noted above now lie 400 days ahead. Left as they are, they would keep the bonus
    // claimed until the clock catches up.
    now -= 400 * kDay;
    for (const bool isToday : {true, false}) {
        // Brings times from the future back to now. On the first pass they count as today's, and
        // one day later the bonus is free again and the videos start from 0.
        player().settleTimes();
        player().setServerTime(now);
        EXPECT_EQ(player().isDailyBonusCollected(), isToday);
        EXPECT_EQ(player().getRewardedVideosSeenToday(2), isToday ? 1 : 0);
        EXPECT_EQ(player().getHighestSeen(), now);
        now += kDay;
    }
}

TEST_F(PlayerProgressTest, FindsTheFirstNewStickerThatThePlayerOwns) {
    std::vector<bool> owned(32);
    // Bits count from 0 and stickers from 1, so these are stickers 4 and 7.
    owned[3] = owned[6] = true;
    player().setStickersCase(103, utils::bitsToString(owned), false);
    player().setStickersCase(105, utils::bitsToString(owned), false);
    // Added out of order: the first is the lowest case and number, C103_4, not the one added
    // first. The sticker of case 101 isn't owned and so doesn't count as new.
    for (const StickerId& sticker : {StickerId{"C", 105, 4}, StickerId{"C", 103, 7}, StickerId{"C", 103, 4}, StickerId{"C", 101, 1}}) {
        player().addNewSticker(sticker);
    }
    EXPECT_EQ(player().getFirstNewStickerInCity(1), "C103_4");
    EXPECT_TRUE(player().hasNewStickersInCase(105));
    EXPECT_FALSE(player().hasNewStickersInCase(101));
    EXPECT_FALSE(player().hasNewStickersInCity(2));
}

TEST_F(PlayerProgressTest, TrophiesThatWereSeenStaySeen) {
    player().addNewTrophy("7");
    player().addNewTrophy("8");
    // Names only 7, so 8 has to stay new after the restart.
    player().markTrophiesSeen(parse(R"({"7": 1})"));
    EXPECT_FALSE(restart().isTrophyNew("7"));
    EXPECT_TRUE(player().isTrophyNew("8"));
}

TEST_F(PlayerProgressTest, ComparesVersionsPartByPart) {
    const std::string version = platform::getAppVersion();
    // Only a version that can be read and is older counts as an update; equal, newer, empty and
    // unreadable ones don't. The first row needs an app version above 0.10.
    const struct {
        std::string last;
        bool updated;
    } cases[] = {{"0.10", true}, {version, false}, {version + ".0", false}, {version + ".1", false}, {"", false}, {"beta", false}, {"99", false}};
    for (const auto& each : cases) {
        player().setLastAppVersion(each.last);
        EXPECT_EQ(player().isAppUpdated(), each.updated) << each.last;
    }
}

TEST_F(PlayerProgressTest, ASecondChangeOfGenderBringsTheFirstClothesBack) {
    // A copy, taken before the clothes change, so that it can be compared with what comes back.
    const std::vector<int> first = player().getAvatarData()->getEquipped();
    player().restorePreviousAvatar();
    // No earlier avatar exists yet, so the first change brings a fixed set of clothes. The second
    // one swaps back.
    EXPECT_EQ(player().getAvatarData()->getEquipped(), (std::vector<int>{12, 84, 89}));
    player().restorePreviousAvatar();
    EXPECT_EQ(player().getAvatarData()->getEquipped(), first);
}

TEST_F(PlayerProgressTest, AFirstPaymentDatesTheOtherKindBackToTheBeginning) {
    const int began = static_cast<int>(now);
    // The bare call makes the player while the clock still shows the beginning; after the next
    // line it would be too late.
    player();
    now += 1000;
    // Pays for coins alone. The energy gets the time of the beginning as its date, 1000 seconds
    // earlier.
    player().registerPayment(true, false);
    EXPECT_EQ(player().getLastCoinsPaymentTime(), began + 1000);
    EXPECT_EQ(player().getLastEnergyPaymentTime(), began);
    player().resetGameState();  // the settings remember
    EXPECT_EQ(player().getLastCoinsPaymentTime(), began + 1000);
}
