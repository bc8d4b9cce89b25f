/*
 * Checks how energy comes back and how it is spent: while the player is away, while the game runs,
 * after a sleep of the computer or a changed clock, and when a scene is left early. The time away
 * brings 1 for each full period of 300 seconds, a refill in the running game brings 2. The tests
 * move the clock and the scheduler themselves, and getEnergyLastTime tells when the running period
 * began.
 */
#include "Case/Npc.h"
#include "Player/stageFare.h"
#include "World/GameTest.h"

using namespace vorlane;

namespace {

// A gauge that draws nothing and just counts how often it was told to blink.
class EnergyGauge : public PlayerEnergyGauge {
public:
    void refresh(bool) override {}
    void refreshText(bool) override {}
    void blink() override { ++blinks; }
    int blinks = 0;
};

class PlayerEnergyTest : public GameTest {
protected:
    PlayerEnergyTest() {
        setRules(R"({"energy_max": 110, "energy_refill_increment": 2})");
        setParameters(R"({"energy_refill_duration": 300})");
    }

    void setEnergy(int energy) { player().setEnergy(energy, false, true, false); }
    // Clock and scheduler go on together, one second a step, as in a running game. A test that
    // raises now alone makes the computer sleep.
    void letSecondsPass(int count) {
        for (int i = 0; i < count; ++i) {
            ++now;
            CCDirector::sharedDirector()->getScheduler()->update(1);
        }
    }
};

}  // namespace

TEST_F(PlayerEnergyTest, ComesBackWhileThePlayerIsAway) {
    const struct {
        int before;
        int64_t away;
        int after;
        int64_t periodBegan;  // seconds ago; -1: no period runs
    } cases[] = {
        {30, 905, 33, 5},
        {30, 299, 30, 299},
        {30, 300, 31, 0},
        {108, 3000, 110, 0},
        {110, 900, 110, -1},
        {150, 900, 150, -1},
        {30, int64_t{1} << 40, 110, 0},
        {90, -3600, 90, 0},  // the clock was put right
        {90, -3601, 0, 0},
        {610, -3601, 500, 0},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(std::to_string(each.before) + " energy, away for " + std::to_string(each.away));
        setEnergy(each.before);
        player().setEnergyLastTime(1);
        player().refillEnergyForElapsedTime(each.away);
        EXPECT_EQ(player().getEnergy(), each.after);
        EXPECT_EQ(player().getEnergyLastTime(), each.periodBegan < 0 ? 1 : now - each.periodBegan);
    }
}

TEST_F(PlayerEnergyTest, AClockThatIsADayAheadBringsNothing) {
    setEnergy(30);
    player().setEnergyLastTime(now);
    now += 86400;
    player().refillEnergy();
    EXPECT_EQ(player().getEnergy(), 110);
    now -= 86400;
    player().refillEnergy();
    // The day ahead filled the energy to 110. Going back by more than an hour takes those 110 away
    // again, so the trick brings no gain.
    EXPECT_EQ(player().getEnergy(), 0);
}

TEST_F(PlayerEnergyTest, ComesBackWhileTheGameRuns) {
    setEnergy(110);
    player().spendEnergy(3);
    letSecondsPass(300);
    // The refill comes with second 301, not with 300.
    EXPECT_EQ(player().getEnergy(), 107);
    letSecondsPass(1);
    EXPECT_EQ(player().getEnergy(), 109);
    letSecondsPass(1000);
    EXPECT_EQ(player().getEnergy(), 111);  // the last refill may pass the maximum; then none follows
}

TEST_F(PlayerEnergyTest, ComesBackWhileTheComputerSleeps) {
    setEnergy(30);
    player().setEnergyLastTime(now);
    player().startEnergyRefillTimer(300);
    letSecondsPass(100);
    now += 3000;
    letSecondsPass(1);
    // 100 + 3000 + 1 seconds are 10 full periods, each worth 1 as for time away, so 30 becomes 40.
    EXPECT_EQ(player().getEnergy(), 40);
}

TEST_F(PlayerEnergyTest, WhoLeavesASceneBeforeItsEndHasItsPriceBack) {
    Npc* colin = Npc::create(4, parse(R"({"cooldown": 240})"));
    for (const bool isFinished : {false, true}) {
        setEnergy(60);
        // Brings the count to exactly 1, whatever it was before.
        player().addBoosters(2, 1 - player().getBoosterCount(2));
        stageFare::pay(20);
        stageFare::takeBoosters({2});
        stageFare::takeAlong(colin);
        EXPECT_EQ(player().getEnergy(), 40);
        EXPECT_EQ(player().getBoosterCount(2), 0);
        if (isFinished) stageFare::confirm();
        // The second start must change nothing: a fare that was given back once is not given back
        // again.
        for (int start = 0; start < 2; ++start) {
            restart();
            stageFare::returnUnused();
            EXPECT_EQ(player().getEnergy(), isFinished ? 40 : 60);
            EXPECT_EQ(player().getBoosterCount(2), isFinished ? 0 : 1);
            EXPECT_EQ(player().getNpcCooldown(4) > now, isFinished);
        }
    }
}

TEST_F(PlayerEnergyTest, SpendingBelowTheMaximumLeavesTheRunningPeriodAlone) {
    setEnergy(110);
    player().spendEnergy(5);
    const int64_t began = now;
    letSecondsPass(100);
    player().spendEnergy(5);
    // The period runs from the first time the energy fell below 110. Were it to begin anew with
    // each spending, a busy player would wait longer for the refill.
    EXPECT_EQ(player().getEnergyLastTime(), began);
}

TEST_F(PlayerEnergyTest, WithoutAPeriodNothingComesBack) {
    // Removes the length of a period, so neither the time away nor the timer may bring anything.
    setParameters("{}");
    setEnergy(30);
    player().refillEnergyForElapsedTime(100000);
    player().startEnergyRefillTimer(1);
    letSecondsPass(10);
    EXPECT_EQ(player().getEnergy(), 30);
}

TEST_F(PlayerEnergyTest, WarnsWhenItBecomesLow) {
    // It blinks when the energy goes from above 20 to below it. 21 to 19 does, 21 to 20 and 20 to
    // 19 do not, nor does spending when it was low already.
    const struct { int before, spent, blinks; } cases[] = {{21, 2, 1}, {21, 1, 0}, {20, 1, 0}, {100, 90, 1}, {19, 5, 0}};
    for (const auto& each : cases) {
        EnergyGauge gauge;
        player().setEnergyGauge(&gauge);
        setEnergy(each.before);
        player().spendEnergy(each.spent);
        EXPECT_EQ(gauge.blinks, each.blinks) << each.before << " - " << each.spent;
        // The gauge lives only for this round, so the player must let go of it before it is gone.
        player().clearEnergyGauge();
    }
}

TEST_F(PlayerEnergyTest, ThePizzaRaisesTheMaximumForAWhile) {
    player().setPizzaStart(static_cast<int>(now));
    EXPECT_EQ(Player::getEnergyMax(), 170);
    now += 8 * 86400;
    player().setEnergyGauge(nullptr);  // a look at the gauge ends it
    EXPECT_EQ(Player::getEnergyMax(), 110);
}
