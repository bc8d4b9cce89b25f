/*
 * Checks that the trophy counters go into a dictionary and come back from it, unknown keys
 * included, and that a full wardrobe is counted once.
 */
#include "Managers/Rewards/TrophyManager.h"

#include "World/GameTest.h"

using namespace vorlane;

using TrophyManagerTest = GameTest;

TEST_F(TrophyManagerTest, KeepsAllCountersInTheGameState) {
    player();  // resets the counters when it is made
    TrophyManager* trophies = TrophyManager::getInstance();
    trophies->restoreProgress(parse(R"({"5": 7, "999": 3, "a": 7})"));
    EXPECT_EQ(toText(trophies->getProgressDictionary()), R"({"5":7,"999":3,"a":7})");
    trophies->onAvatarItemBought("hat stand");
    EXPECT_EQ(trophies->getProgress(TrophyManager::kFullWardrobe), 0);
    trophies->onAvatarItemBought("face");  // the last kind that was missing
    trophies->onAvatarItemBought("hair");
    // Two purchases were made, but the wardrobe becomes full just once, so the counter must not
    // reach 2.
    EXPECT_EQ(trophies->getProgress(TrophyManager::kFullWardrobe), 1);
    trophies->restoreProgress(nullptr);
    EXPECT_EQ(toText(trophies->getProgressDictionary()), "{}");
}
