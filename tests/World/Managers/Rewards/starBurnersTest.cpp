/*
 * Checks how spare stars are turned into prizes: which prizes the current case offers, how an
 * amount of stars is split among them and how a prize is given to the player. The prizes and their
 * costs come from the rules, the known kinds of food from the parameters. The current case is
 * shared state, so the fixture sets it to 2 and puts it back to 1 at the end.
 */
#include "Managers/Rewards/starBurners.h"

#include "Case/CurrentCity.h"
#include "Managers/Stickers/StickerCollection.h"
#include "World/GameTest.h"

using namespace vorlane;

namespace {

class StarBurnersTest : public GameTest {
protected:
    StarBurnersTest() {
        setParameters(R"({"sc_food": {"food_1": {"energy_won": 20, "name": "Food1Title"}}})");
        // Two entries are there to be treated differently: food_9 is not in sc_food, so it is
        // never offered, and energy has no cost, so it is listed first but stars are not converted
        // into it.
        setRules(
            R"({"star_burners_collection": {"1": {"type": "coins", "quantity": 500, "cost": 10}, "2": {"type": "stickers", "quantity": 1, "cost": 50},
            "3": {"type": "food_1", "quantity": 2, "cost": 20}, "4": {"type": "food_9", "quantity": 1, "cost": 5}, "5": {"type": "energy", "quantity": 3}}})");
        CurrentCity::getInstance()->setCurrentCase(2);
    }
    ~StarBurnersTest() override { CurrentCity::getInstance()->setCurrentCase(1); }

    static std::string list(const std::vector<RewardItemData>& prizes) {
        std::string text;
        for (const RewardItemData& prize : prizes) text += std::to_string(prize.quantity) + " " + prize.type + ", ";
        return text;
    }
};

}  // namespace

TEST_F(StarBurnersTest, OffersWhatTheCaseKnowsTheCheapestFirst) {
    EXPECT_EQ(list(starBurners::getPrizes()), "3 energy, 500 coins, 2 food_1, 1 stickers, ");
    CurrentCity::getInstance()->setCurrentCase(1);  // before the stickers
    EXPECT_EQ(list(starBurners::getPrizes()), "3 energy, 500 coins, 2 food_1, ");
}

TEST_F(StarBurnersTest, HasNoPacksForAFullAlbum) {
    download("city_1.json", R"({"districts": {"1": {"district_id": 1, "cases": {"1": {"status": "available"}}}}})");
    player().winMedal(1, kBronzeMedal);
    // All 44 stickers of the only case in the city are owned, so packs are left out. The 50 stars
    // then buy 2 x 20 for food and 10 for coins.
    StickerCollection::getInstance()->setOwnedBits({"C", 1, 1}, std::vector<bool>(44, true), false);
    EXPECT_EQ(list(starBurners::convert(50)), "4 food_1, 500 coins, ");
}

TEST_F(StarBurnersTest, ConvertsStarsFromTheDearestPrizeOn) {
    // Each prize is taken as often as it fits before the next cheaper one is tried. 75 is 50 + 20
    // with 5 left over, 99 is 50 + 2 x 20 with 9 left over, and 130 is 2 x 50 + 20 + 10. What is
    // left over buys nothing.
    const struct {
        int stars;
        const char* prizes;
    } cases[] = {
        {75, "1 stickers, 2 food_1, "},
        {99, "1 stickers, 4 food_1, "},
        {130, "2 stickers, 2 food_1, 500 coins, "},
        {9, ""},
    };
    for (const auto& c : cases) EXPECT_EQ(list(starBurners::convert(c.stars)), c.prizes) << c.stars;
}

TEST_F(StarBurnersTest, GivesThePrizeForGood) {
    const int coins = player().getCoins();
    starBurners::give({"food_1", 2});
    starBurners::give({"coins", 500});
    // Loads the player anew, so the checks below see only what was saved.
    restart();
    EXPECT_EQ(player().getInventoryItemCount("food_1"), 2);
    EXPECT_EQ(player().getCoins(), coins + 500);
}
