/*
 * Checks two bonuses that are bought for a week: a pizza that raises the maximum of energy and a
 * breakfast that is claimed once a day. The tests move the clock, now, by hand. They ask for the
 * state after each jump, because that call is what notices that a day or the week is over.
 */
#include "Managers/Rewards/FoodBonusManager.h"

#include "World/GameTest.h"

using namespace vorlane;

namespace {

constexpr int kDay = 86400;

struct FoodBonusManagerTest : GameTest {
    FoodBonusManagerTest() {
        setRules(R"({"energy_max":110})");
        now = kMidnight + 10 * 3600;
    }

    // A multiple of 86400, so midnight in UTC. The fixture starts ten hours later, which leaves 14
    // hours of the first day.
    static constexpr int64_t kMidnight = 1699920000;
    FoodBonusManager* const bonus = FoodBonusManager::getInstance();
};

}  // namespace

TEST_F(FoodBonusManagerTest, ThePizzaFillsAndWidensTheEnergyForAWeek) {
    player().setEnergy(5, false, false, false);
    bonus->onPurchase();
    // The pizza adds 60 to the maximum of 110 and fills the energy up to the new one, although
    // only 5 were left.
    EXPECT_EQ(player().getEnergy(), 170);
    now += 7 * kDay - 1;
    EXPECT_EQ(restart().getEnergyMax(), 170);
    now += 1;
    bonus->getPizzaState();
    EXPECT_EQ(player().getEnergyMax(), 110);
    EXPECT_FALSE(bonus->isPizzaActive());
    EXPECT_TRUE(player().isPizzaEligible(false));  // again
}

// Whether it was wrong when the bonus was bought, or is wrong for a while afterwards.
TEST_F(FoodBonusManagerTest, AWrongClockNeitherEndsNorProlongsWhatWasBought) {
    constexpr int kYear = 365 * kDay;
    const auto lookAfter = [this](int seconds) {
        now += seconds;
        restart().settleTimes();
        bonus->getPizzaState();
        bonus->getBreakfastState();
    };
    bonus->onPurchase();
    bonus->onBreakfastPurchased();
    for (const int jump : {-30, -kYear}) {
        lookAfter(jump);
        // After a step back the time left is the full week, not a week and 30 seconds or a year
        // more. The step forward again takes nothing off it.
        EXPECT_EQ(bonus->getPizzaSecondsLeft(), 7 * kDay) << jump;
        lookAfter(-jump);
        EXPECT_EQ(bonus->getPizzaSecondsLeft(), 7 * kDay) << jump;
        EXPECT_EQ(player().getBreakfastClaimCount(), 1) << jump;
    }
    lookAfter(-kYear);
    lookAfter(8 * kDay);
    EXPECT_FALSE(bonus->isPizzaActive());
    EXPECT_FALSE(bonus->isBreakfastClaimable());
}

TEST_F(FoodBonusManagerTest, BreakfastComesOnceADayAndNotForDaysThatWereMissed) {
    // The pauses add up, so the order of the rows matters. Bought at 10:00 on day 0, the breakfast
    // has used one claim. On day 5 the count goes from 1 to 5: days 1 to 4 are lost and just the
    // claim of day 5 waits.
    const struct {
        int64_t pause;  // since the time before
        bool isReady;
        int claims;  // used up by then
    } times[] = {
        {13 * 3600, false, 1},  // 23:00 of the first day
        {3600, true, 1},        // midnight
        {4 * kDay, true, 5},    // three days later than the last claim could wait
        {-2 * kDay, true, 5},   // the clock was set back: nothing is lost
        {4 * kDay, false, 0},   // the week is over
    };
    bonus->onBreakfastPurchased();
    for (const auto& time : times) {
        now += time.pause;
        bonus->getBreakfastState();
        EXPECT_EQ(bonus->isBreakfastClaimable() && bonus->canClaimBreakfastNow(), time.isReady) << time.pause;
        EXPECT_EQ(player().getBreakfastClaimCount(), time.claims) << time.pause;
    }
    const int energy = player().getEnergy();
    for (int day = 0; day < 10; ++day, now += kDay) {
        // The first claim is made without asking, as no week is running, and a new week counts
        // from it. Days 0 to 6 bring 60 each, days 7 to 9 nothing. The sum of 420 also shows that
        // the maximum of 110 does not cut it.
        if (day == 0 || (bonus->isBreakfastClaimable() && bonus->canClaimBreakfastNow())) bonus->claimBreakfast();
        bonus->getBreakfastState();
    }
    EXPECT_EQ(player().getEnergy() - energy, 7 * 60);
}
