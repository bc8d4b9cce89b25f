/*
 * Checks the bars around a stage without the stage itself: item list, hints, combo and booster
 * box. The fixture stands in for the screen as the delegate of the hint panel and the booster box,
 * and its flags decide whether a hint is given or a purchase goes through. play() drives the bars
 * that are updated by their screen, while run() is enough for the combo. Managers are shared
 * between tests, so a selection made there has to be cleared.
 */
#include "Managers/Rewards/BoosterManager.h"
#include "Managers/Social/Teammate.h"
#include "Screens/Stage/Bars/BoosterBox.h"
#include "Screens/Stage/Bars/HOItemPanel.h"
#include "Screens/Stage/Bars/HintPanel.h"
#include "Screens/Stage/Bars/StageBottomBar.h"
#include "Screens/Stage/Bars/StageTopBarCombo.h"
#include "Screens/Stage/HOItem.h"
#include "Widget/ControlButton.h"
#include "World/WidgetTest.h"
#include "support/Finger.h"

using namespace vorlane;

namespace {

class StageBarsTest : public WidgetTest, public HintPanelDelegate, public BoosterBoxDelegate {
protected:
    StageBarsTest() { player().setTutorialMode(0); }

    bool onHintPanelPressed() override { return givesHints; }
    void onHintSliceFilled() override { ++filled; }
    // Confirming from within the call is what raises the stock; without it the tap on the box
    // changes nothing.
    void onBoosterAdded(BoosterBox* box) override {
        if (canPay) box->confirmPurchase();
    }

    // The bars take their time from the screen.
    static void play(CCNode* bar, float seconds) {
        // Updates the bar by hand first and then lets the same time pass for whatever runs by
        // itself.
        for (int i = 0; i < static_cast<int>(seconds * 60 + 0.5f); ++i) bar->update(1 / 60.0f);
        run(seconds);
    }
    // Presses one of the buttons that are direct children of the given node, counted in the order
    // of the children. at() throws if there are too few.
    static void tap(CCNode* parent, int button = 0) {
        std::vector<ControlButton*> buttons;
        for (CCNode* child : parent->getChildren()->as<CCNode>()) {
            if (auto* each = dynamic_cast<ControlButton*>(child)) buttons.push_back(each);
        }
        ControlButton* tapped = buttons.at(static_cast<std::size_t>(button));
        Finger finger(tapped);
        finger.press(parent->convertToWorldSpace(tapped->getPosition()));
        finger.release();
    }
    HOItem* addItem() {
        HOItem* item = HOItem::create({}, "scene");
        items->addObject(item);
        return item;
    }

    const RefPtr<CCArray> items = CCArray::create();
    bool givesHints = true, canPay = true;
    int filled = 0;
};

}  // namespace

TEST_F(StageBarsTest, ListsEachItemOnceUntilAllAreFound) {
    for (int i = 0; i < 8; ++i) addItem();
    StageBottomBar* bar = add(StageBottomBar::create());
    bar->initForItems(items);
    bar->buildItemList(1);
    HOItemPanel* list = bar->getItemList();
    // Items are taken out of the shared array during the loop, so the order is kept in a copy.
    const RefPtr<CCArray> all = CCArray::createWithArray(items);
    // Eight items share six slots; the last two move in as slots become free, and by their turn
    // hasItem() must be true for them.
    EXPECT_EQ(bar->getSlotCount(), 6);
    for (int i = 0; i < 8; ++i) {
        auto* item = static_cast<HOItem*>(all->objectAtIndex(i));
        const CCPoint place = bar->getItemPosition(item);
        ASSERT_TRUE(bar->hasItem(item));
        item->setFound(true);
        bar->onItemFound(item);
        EXPECT_EQ(bar->getItemPosition(item), place);  // it flies there first
        EXPECT_NE(list->getFirstItem(), item);
        // The item has to leave the array before its slot is filled again, or it could be chosen
        // once more.
        items->removeObject(item);
        bar->replaceItem(item);
        EXPECT_FALSE(bar->hasItem(item));
    }
    EXPECT_EQ(bar->getFoundCount(), 8);
    EXPECT_EQ(list->getFirstItem(), nullptr);
}

TEST_F(StageBarsTest, TakesHintsFromThePartnerOrTheBooster) {
    Teammate* partner = Teammate::create(parse(R"({"id":"7","hints":3})"));
    StageBottomBar* bar = add(StageBottomBar::create());
    const auto countHints = [&](Teammate* who, int hints) {
        bar->buildHintPanel(who, true, hints);
        return bar->getHintPanel()->getHintsLeft();
    };
    // With -1 the number comes from the partner, or is 1 without one. Any other number goes before
    // the partner's, and 9 is cut down to 5.
    EXPECT_EQ(countHints(partner, -1), 3);
    EXPECT_EQ(countHints(nullptr, -1), 1);
    EXPECT_EQ(countHints(partner, 0), 0);
    EXPECT_EQ(countHints(partner, 9), 5);
    BoosterManager::getInstance()->setAvailableBoosters({2});
    BoosterManager::getInstance()->setSelectedBoosters({2});
    // The selected booster fills the panel to 5, although the partner brings 3.
    EXPECT_EQ(countHints(partner, -1), 5);
    // The manager outlives this test, and the selection would give other tests their hints.
    BoosterManager::getInstance()->clearSelection();
}

TEST_F(StageBarsTest, GivesHintsOnceTheyAreFull) {
    HintPanel* panel = add(HintPanel::create());
    panel->init(2, nullptr);
    panel->setDelegate(this);
    panel->setEnabled(true);
    // Two hints share the 2000, so one slice fills each second: after 1.1 seconds one is full and
    // a tap still gives nothing.
    panel->setRefillTime(2000);
    play(panel, 1.1f);
    tap(panel);
    EXPECT_EQ(panel->getHintsLeft(), 2);
    panel->setFillPaused(true);
    play(panel, 5);
    EXPECT_EQ(filled, 1);
    panel->setFillPaused(false);
    // The 5 seconds of the pause are left out: 1.1 and 1.0 make 2.1 seconds, enough for the second
    // slice.
    play(panel, 1.0f);
    EXPECT_EQ(filled, 2);

    // A delegate that refuses keeps the hint from being used up.
    givesHints = false;
    tap(panel);
    EXPECT_EQ(panel->getHintsLeft(), 2);
    givesHints = true;
    for (const int left : {1, 0, 0}) {
        tap(panel);
        EXPECT_EQ(panel->getHintsLeft(), left);
    }
    EXPECT_FALSE(panel->useHint(true));
}

// Seconds that a level of the combo lasts.
float getTime(int level) { return StageTopBarCombo::kWindows[level - 1] / 1000; }

TEST_F(StageBarsTest, RaisesTheComboWithQuickFindsAndLetsItRunOut) {
    StageTopBarCombo* combo = add(StageTopBarCombo::create());
    // Each quick find raises the level by one up to 5, where further finds change nothing.
    for (const int level : {1, 2, 3, 4, 5, 5, 5}) {
        combo->addStep(false, false, false);
        EXPECT_EQ(combo->getLevel(), level);
        run(0.3f);
    }
    // 0.3 seconds have passed since the last find, so this stops 0.1 before the level ends, and
    // the next 0.2 go past it.
    run(getTime(5) - 0.4f);
    EXPECT_EQ(combo->getLevel(), 5);
    run(0.2f);
    EXPECT_EQ(combo->getLevel(), 4);
    run(getTime(4) - 0.1f);
    combo->addStep(false, true, false);
    EXPECT_EQ(combo->getLevel(), 4);
    combo->pause();
    // Nine seconds would cost a level if the combo were not paused.
    run(9);
    EXPECT_EQ(combo->getLevel(), 4);
    combo->resume();
    run(getTime(4) + 0.1f);
    EXPECT_EQ(combo->getLevel(), 3);
    // From level 3 the combo falls step by step, each level lasting for its own time, until
    // nothing is left.
    run(getTime(3) + getTime(2) + getTime(1) + 0.2f);
    EXPECT_EQ(combo->getLevel(), 0);
}

TEST_F(StageBarsTest, KeepsTheComboOfTheBoosterUntilPlayIsUnderWay) {
    StageTopBarCombo* combo = add(StageTopBarCombo::create());
    combo->playFill();
    // The level given by the booster does not run out by itself; its time begins with cap().
    run(5);
    EXPECT_EQ(combo->getLevel(), 5);
    combo->cap(true);
    run(getTime(5) + 0.1f);
    EXPECT_EQ(combo->getLevel(), 4);
    // After stop() the level stays as it is, however much time passes.
    combo->stop();
    run(9);
    EXPECT_EQ(combo->getLevel(), 4);
}

TEST_F(StageBarsTest, CountsABoosterThatIsPaid) {
    setRules(R"({"max_booster_stock":2,"boosters":{"1":{"price":600,"currency":1}}})");
    BoosterBox* box = add(BoosterBox::create(1, "booster_magnifier", "BoosterTitle0", "BoosterDesc0", true));
    box->setDelegate(this);
    canPay = false;
    // Each tap asks the delegate, which does not confirm here, so the stock stays at 0.
    for (int i = 0; i < 3; ++i) tap(box, 1);
    EXPECT_EQ(box->getStock(), 0);
    canPay = true;
    // The rules allow a stock of 2, so the third paid tap adds nothing.
    for (const int stock : {1, 2, 2}) {
        tap(box, 1);
        EXPECT_EQ(box->getStock(), stock);
    }
    // The limit also holds for a confirmation that comes without a tap.
    box->confirmPurchase();
    EXPECT_EQ(box->getStock(), 2);
}
