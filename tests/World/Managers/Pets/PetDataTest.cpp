/*
 * Checks how pets grow by food, when they get hungry again, and what is kept of them over a
 * restart. Time passes only as a test moves now, and the rules decide which pets exist.
 */
#include "Managers/Pets/PetData.h"

#include "World/GameTest.h"

using namespace vorlane;

using PetDataTest = GameTest;

TEST_F(PetDataTest, FoodRaisesThePet) {
    // The points needed for each level. After 9 points 1 is missing; 16 more fill it and the next
    // 10, and the remaining 5 leave 15 of 20 missing at level 3. At level 5 nothing is missing and
    // any surplus is lost.
    setRules(R"({"pets":{"1":{"loyalty":[10,10,20,30]}}})");
    const struct {
        int points, level, missing;
        bool grown;
    } meals[] = {{0, 1, 10, false}, {9, 1, 1, false}, {16, 3, 15, true}, {15, 4, 30, true}, {1000, 5, 0, true}, {5, 5, 0, false}};
    PetData* pets = PetData::create();
    // A pet that hasn't been adopted can't be fed.
    EXPECT_FALSE(pets->feed(1, 10));
    pets->adopt(1);
    for (const auto& meal : meals) {
        EXPECT_EQ(pets->feed(1, meal.points), meal.grown) << meal.points;
        EXPECT_EQ(pets->getItem(1)->getLevel(), meal.level) << meal.points;
        EXPECT_EQ(pets->getItem(1)->getLoyalty(), meal.missing) << meal.points;
    }
}

TEST_F(PetDataTest, EatsUntilTheFoodIsGone) {
    setRules(R"({"pets": {"4": {}}})");
    PetData* pets = PetData::create();
    pets->adopt(4);
    EXPECT_EQ(pets->countHungry(), 1);
    pets->getItem(4)->setFood(2, 600);
    EXPECT_EQ(pets->countHungry(), 0);
    CCDictionary* saved = pets->toDictionary();
    // The end of the meal is saved as a time, 1700000000 + 600, so it runs on while the game is
    // closed. At that very second the pet is hungry.
    EXPECT_EQ(toText(saved), R"({"adopted":{"4":{"feed_time":1700000600,"first_use":true,"food_id":2,"level":1,"loyalty":0}},"equipped":0})");
    now += 599;
    EXPECT_TRUE(PetData::createWithDictionary(saved)->getItem(4)->isFed());
    now += 1;
    EXPECT_EQ(pets->countHungry(), 1);
    EXPECT_TRUE(PetData::createWithDictionary(saved)->getItem(4)->isHungry());
}

TEST_F(PetDataTest, WaitsForAVersionThatKnowsIt) {
    setRules(R"({"pets": {"1": {}, "9": {}}})");
    for (const int pet : {1, 9}) player().adoptPet(pet);
    player().equipPet(9);
    setRules(R"({"pets": {"1": {}}})");
    // Saves while the rules don't know pet 9. It isn't counted or equipped now, but must stay in
    // the file to return with its rule.
    restart().saveGameState();
    EXPECT_EQ(player().getAdoptedPetCount(), 1);
    EXPECT_EQ(player().getHungryPetsCount(), 1);
    EXPECT_EQ(player().getEquippedPetId(), -1);
    setRules(R"({"pets": {"1": {}, "9": {}}})");
    EXPECT_EQ(restart().getEquippedPetId(), 9);
}

TEST_F(PetDataTest, AMealFromAWrongClockEndsOnceItHasBeenSeen) {
    setRules(R"({"pets": {"4": {}}, "pet_foods": {"2": {"time": 600}}})");
    now += 1000000;
    player().adoptPet(4);
    player().getPet(4)->setFood(2, 600);
    player().saveGameState();
    now -= 1000000;
    // The meal seems to last another 1000600 seconds. The first restart cuts it to the 600 of its
    // food, and the later ones mustn't begin that time anew: fed at 0 and 300, hungry at 600.
    for (const int hungry : {0, 0, 1}) {
        EXPECT_EQ(restart().getHungryPetsCount(), hungry);
        now += 300;
    }
}
