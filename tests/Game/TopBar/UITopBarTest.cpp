/*
 * Checks what the top bar draws for energy and experience, by measuring the pictures of its gauges
 * and reading their texts. Each test puts figures into the rules and the player and makes a bar
 * from them. For animated changes the gauge is first registered with the player, the change is
 * made through the player, and the gauge is unregistered at the end.
 */
#include "TopBar/UITopBar.h"

#include "TopBar/UITopBarCoinCounter.h"
#include "TopBar/UITopBarEnergyGauge.h"
#include "TopBar/UITopBarXpGauge.h"
#include "World/WidgetTest.h"

using namespace vorlane;

namespace {

class UITopBarTest : public WidgetTest {
protected:
    UITopBarTest() { setRules(R"({"energy_max": 110, "level_max": 4})"); }

    UITopBar* makeBar() { return add(UITopBar::create()); }

    static constexpr float kHiddenEnd = 40;  // of the energy bar, behind the icon
    // The fill starts 40 units behind the icon, so these are taken off before lengths are compared
    // as shares.
    static float getEnergyLength(UITopBar* bar) { return findPart(bar->getEnergyGauge(), "EnergyGauge.png")->getContentSize().width - kHiddenEnd; }
    void setEnergy(int energy) { player().setEnergy(energy, false, false, false); }
    // Writes straight into the game state, so that also values out of range, such as level 0 or -1
    // missing, reach the gauge.
    void putXp(int level, int missing) {
        player().getGameState()->setObject(CCInteger::create(level), "level");
        player().getGameState()->setObject(CCInteger::create(missing), "xp_for_level_up");
    }
};

}  // namespace

TEST_F(UITopBarTest, FillsTheEnergyBar) {
    setEnergy(110);
    // The full bar is the measure for the shares below.
    const float full = getEnergyLength(makeBar());
    const struct {
        const char* rules;
        int energy;
        float share;
        const char* text;
    } cases[] = {
        {R"({"energy_max": 110})", 0, 0, "0/110 "},
        {R"({"energy_max": 110})", 55, 0.5f, "55/110 "},
        {R"({"energy_max": 110})", 150, 1, "150/110 "},
        {"{}", 55, 0, "55/0 "},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.text);
        setRules(c.rules);
        setEnergy(c.energy);
        UITopBar* bar = makeBar();
        EXPECT_NEAR(getEnergyLength(bar), full * c.share, 0.01f);
        EXPECT_EQ(getTexts(bar->getEnergyGauge()), c.text);
    }
}

TEST_F(UITopBarTest, RunsToNewEnergyInHalfASecond) {
    setEnergy(110);
    UITopBar* bar = makeBar();
    const float full = getEnergyLength(bar);
    player().setEnergyGauge(bar->getEnergyGauge());
    player().setEnergy(10, true, false, true);
    // Nothing has moved before the first frame.
    EXPECT_EQ(getEnergyLength(bar), full);
    run(0.25f);
    // Halfway in time, the energy shown is halfway between 110 and 10, which is 60.
    EXPECT_NEAR(getEnergyLength(bar), full * 60 / 110, 1);
    run(0.3f);
    EXPECT_NEAR(getEnergyLength(bar), full * 10 / 110, 0.01f);
    // The player must not keep a gauge that belongs to this test's bar.
    player().clearEnergyGauge();
}

TEST_F(UITopBarTest, BlinksThreeTimesWhenEnergyRunsLow) {
    setEnergy(35);
    UITopBarEnergyGauge* gauge = makeBar()->getEnergyGauge();
    player().setEnergyGauge(gauge);
    // This takes the energy from 35 to 15.
    player().addEnergy(-20, false, true);
    const auto isRed = [gauge] {
        for (CCNode* child : gauge->getChildren()->as<CCNode>()) {
            // The first text of the gauge decides, and little green in its colour means red.
            if (const auto* text = dynamic_cast<Textfield*>(child)) return text->getColor().g < 128;
        }
        return false;
    };
    run(0.3f);
    // One look every 0.3 seconds sees three red phases, and the second false at the end rules out
    // a fourth.
    for (const bool red : {true, false, true, false, true, false, false}) {
        EXPECT_EQ(isRed(), red);
        run(0.3f);
    }
    player().clearEnergyGauge();
}

TEST_F(UITopBarTest, KeepsItsCountersApartWhateverTheEnergyMaximum) {
    for (const int maximum : {0, 110, 111, 140, 170, 400}) {
        SCOPED_TRACE(maximum);
        // Above 110 the rest comes as a pizza bonus: 140 is 110 and 30. For 0 and 110 the bonus
        // stays at 1 but is not started.
        setParameters(R"({"food_bonus": {"pizza": {"bonus_energy": )" + std::to_string(std::max(1, maximum - 110)) + "}}}");
        if (maximum > 110) player().setPizzaStart(static_cast<int>(now));
        if (maximum == 0) setRules("{}");
        else setRules(R"({"energy_max": 110})");
        UITopBar* bar = makeBar();
        ASSERT_EQ(Player::getEnergyMax(), maximum);
        const auto getBox = [](UITopBarCounter* counter) {
            const float width = findPart(counter, "BevelBackground.png")->getContentSize().width;
            // Only the horizontal extent matters, so every box has the same height of 1.
            return CCRect(counter->getPositionX(), 0, width, 1);
        };
        const CCRect xp = getBox(bar->getXpGauge()), energy = getBox(bar->getEnergyGauge()), coins = getBox(bar->getCoinCounter());
        EXPECT_GT(energy.getMinX(), xp.getMaxX());
        EXPECT_GT(coins.getMinX(), energy.getMaxX());
        EXPECT_LT(coins.getMaxX(), bar->getSize().width);
        EXPECT_GT(energy.size.width, 200);
    }
}

TEST_F(UITopBarTest, ShowsTheWayToTheNextLevel) {
    const struct {
        int level, missing;
        float emptyShare;
        const char* texts;
    } cases[] = {
        {2, 70, 0.25f, "LEVEL  2 210/280 "},
        {0, -1, 1, "LEVEL  1 0/22 "},
        {4, 0, 0, "LEVEL  4 MAX "},
        {9, 337, 1, "LEVEL  4 0/337 "},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.texts);
        putXp(c.level, c.missing);
        UITopBarXpGauge* gauge = makeBar()->getXpGauge();
        EXPECT_EQ(getTexts(gauge), c.texts);
        const CCNode* fill = findPart(gauge, "XpGauge.png");
        // The fill keeps its size and is shifted left by the empty share of its width.
        EXPECT_NEAR(fill->getPositionX(), -c.emptyShare * fill->getContentSize().width, 0.01f);
    }
}

TEST_F(UITopBarTest, FillsTheOldLevelBeforeTheNewOne) {
    putXp(2, 5);
    UITopBarXpGauge* gauge = makeBar()->getXpGauge();
    player().setXpGauge(gauge);
    // The first 5 points complete level 2 and the other 75 go to level 3.
    player().addXp(80, true);  // 75 of the 300 of level 3
    const CCNode* fill = findPart(gauge, "XpGauge.png");
    run(0.49f);
    // Just before half a second the old level is nearly full, and its text already shows 280 of
    // 280.
    EXPECT_GT(fill->getPositionX(), -10);
    EXPECT_EQ(getTexts(gauge), "LEVEL  2 280/280 ");
    run(0.05f);
    // The bar has jumped back to empty and begins anew for level 3.
    EXPECT_LT(fill->getPositionX(), -0.9f * fill->getContentSize().width);
    run(0.6f);
    // 75 of 300 is a quarter, so three quarters of the fill stay out of sight.
    EXPECT_NEAR(fill->getPositionX(), -0.75f * fill->getContentSize().width, 0.01f);
    EXPECT_EQ(getTexts(gauge), "LEVEL  3 75/300 ");
    player().setXpGauge(nullptr);
}
