/*
 * Checks the rules for pets by what the manager answers: the order within a shop, the stage at a
 * level, drawn rewards and who eats bought food. The fixture sets its rules first and then calls
 * loadPets, and the tests change the player's pets in between their questions.
 */
#include "Managers/Pets/PetManager.h"

#include "Managers/Pets/PetData.h"
#include "World/GameTest.h"

using namespace vorlane;

namespace {

class PetManagerTest : public GameTest {
protected:
    PetManagerTest() {
        setRules(R"({"pets": {"7": {"shop": 2, "order": 2, "evolution": [3, 5], "loyalty": [10, 20, 30, 40],
                                    "reward": [{"type": "coins", "quantity": 50, "skill": [1, 1, 2, 2, 2]}, {"type": "xp", "quantity": 5, "skill": [1]}]},
                              "4": {"shop": 2, "order": 3}, "9": {"shop": 2, "order": 1}, "1": {"shop": 1, "order": 1}},
                     "pet_reward_probability_by_level": [0, 100]})");
        pets->loadPets();
    }

    PetManager* pets = PetManager::getInstance();
};

}  // namespace

TEST_F(PetManagerTest, ShopsShowTheirPetsInOrder) {
    std::vector<int> ids;
    for (const Pet* pet : pets->getPetsOfShop(2)) ids.push_back(pet->getId());
    EXPECT_EQ(ids, (std::vector<int>{9, 7, 4}));
}

TEST_F(PetManagerTest, GrowsAtTheLevelsOfItsRules) {
    // A stage is one more than the number of evolution levels reached. With [3, 5], level 2 gives
    // 1, level 3 gives 2 and level 5 gives 3.
    const int stages[] = {1, 1, 2, 2, 3};
    for (int level = 1; level <= 5; ++level) EXPECT_EQ(pets->getPet(7)->getStage(level), stages[level - 1]) << level;
}

TEST_F(PetManagerTest, FindsSomethingTheFirstTimeThenAsItsSkillSays) {
    EXPECT_FALSE(pets->drawReward(false));
    player().adoptPet(7);
    player().equipPet(7);
    EXPECT_EQ(pets->drawReward(false)->kind, PetReward::Xp);
    player().addPetLoyalty(7, 30);  // to level 3
    // From level 3 on the coins have skill 2, whose probability is 100, while xp stays at skill 1
    // with 0. So every draw has to give coins.
    for (int i = 0; i < 20; ++i) EXPECT_EQ(pets->drawReward(false)->kind, PetReward::Coins);
}

TEST_F(PetManagerTest, FoodFromTheStoreIsForWhoeverCanStillGrow) {
    EXPECT_FALSE(pets->canEatBoughtFood());
    player().adoptPet(7);
    player().adoptPet(9);  // has no loyalty to gain, so each meal brings a level
    pets->setServedPet(7);
    pets->eatBoughtFood(4);
    EXPECT_EQ(player().getPet(7)->getLoyalty(), 6);
    // Takes pet 7 to its top level. It is still the served one, so the next food has to pass on to
    // pet 9.
    player().addPetLoyalty(7, 1000);
    pets->eatBoughtFood(20);
    EXPECT_GT(player().getPet(9)->getLevel(), 1);
    player().addPetLoyalty(9, 1000);
    EXPECT_FALSE(pets->canEatBoughtFood());
}
