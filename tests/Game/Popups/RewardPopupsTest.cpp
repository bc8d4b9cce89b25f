/*
 * Checks the popups that tell of rewards from a dialog, of energy for coming back and of reports
 * that teammates have written. Each popup is shown under a root layer in the test's scene and
 * appears once run() lets time pass; press() then works its buttons as a player would. The energy
 * gauge and the teammates are handed to objects that other tests use too, so the tests take them
 * back at their end.
 */
#include "Managers/Rewards/RewardItemData.h"
#include "Managers/Social/FriendManager.h"
#include "Popup/PopupManager.h"
#include "Popups/Case/ReportsCompletePopup.h"
#include "Popups/Rewards/NewsTeller.h"
#include "Popups/Rewards/SQRewardPopup.h"
#include "TopBar/UITopBar.h"
#include "TopBar/UITopBarEnergyGauge.h"
#include "Util/utils.h"
#include "Widget/ControlButton.h"
#include "World/WidgetTest.h"

using namespace vorlane;

namespace {

const std::string kTopBarSheet = "data/app/ui/common/top_bar_menu_texture.plist";

class RewardPopupsTest : public WidgetTest {
protected:
    RewardPopupsTest() {
        utils::loadSpriteSheet(kTopBarSheet);
        popups->setRoot(add(SimpleLayer::create("popups", true)));
    }
    ~RewardPopupsTest() override {
        popups->closeAll();
        // Lets the popups finish closing while their sprite sheet is still loaded.
        run(1);
        utils::unloadSpriteSheet(kTopBarSheet);
    }

    // The button with a title, not the one that closes the popup.
    static void press(CCNode* node) {
        // The whole tree is searched, so a popup with several titled buttons would have all of
        // them pressed.
        auto* button = dynamic_cast<ControlButton*>(node);
        if (button && button->getContent()) button->sendActionsForControlEvents(CCControlEventTouchUpInside);
        // The copy also holds on to the children, so one that a press removes stays alive until
        // the loop is done.
        const RefPtr<CCArray> children = CCArray::createWithArray(node->getChildren());  // what is pressed may add some
        for (CCNode* child : children->as<CCNode>()) press(child);
    }

    PopupManager* popups = PopupManager::getInstance();
};

}  // namespace

TEST_F(RewardPopupsTest, TellsWhatADialogHasBrought) {
    // Covers a number with a thousands separator, a singular and a plural.
    const std::pair<RewardItemData, const char*> rewards[] = {
        {{"coins", 1500}, "1,500 coins"}, {{"food_1", 1}, "1 portion of chips"}, {{"sticker_pack", 3}, "3 sticker packs"}};
    for (const auto& [reward, text] : rewards) {
        Popup* popup = SQRewardPopup::create(reward);
        popup->enqueue(Popup::kLast);
        run(1);
        EXPECT_NE(getTexts(popup).find(text), std::string::npos) << getTexts(popup);
        popup->close();
        run(1);
    }
    // A reward the popup has no text for gives no popup at all, so a caller has to expect null.
    EXPECT_EQ(SQRewardPopup::create({"medal_of_honour", 1}), nullptr);
}

TEST_F(RewardPopupsTest, TheEnergyForComingBackIsThereAtOnceAndToldLater) {
    setParameters(R"({"reengagement_bonus_energy": 40})");
    const int before = player().getEnergy();
    player().takeReengagementBonus();
    // The bonus is taken before the restart and told after it, so both the energy and its news
    // must outlast the restart.
    restart();
    UITopBar* bar = add(UITopBar::create());
    bar->setPositionY(CCDirector::sharedDirector()->getWinSize().height);
    player().setEnergyGauge(bar->getEnergyGauge());
    NewsTeller::getInstance()->tell();
    // No time has passed and no button has been pressed yet: the popup only tells of energy the
    // player already has.
    EXPECT_EQ(player().getEnergy(), before + 40);
    run(1);
    press(popups->getTopPopup());
    run(1);
    // The popup stays open for a while after the button is pressed and is gone 2.5 seconds after
    // it.
    EXPECT_NE(popups->getTopPopup(), nullptr);
    run(1.5f);
    EXPECT_EQ(popups->getTopPopup(), nullptr);
    player().clearEnergyGauge();
}

TEST_F(RewardPopupsTest, NamesTheWritersOfReports) {
    FriendManager::getInstance()->setTeammates(dynamic_cast<CCArray*>(parse(R"({"list": [
        {"id": "7", "first_name": "Ann"}, {"id": "8", "first_name": "Ben"}, {"id": "9", "first_name": "Cleo"}]})")
                                                                          ->objectForKey("list")),
                                               false);
    // The callback writes to this local variable, so the button has to be pressed before the test
    // returns.
    bool goesOn = false;
    Popup* popup = ReportsCompletePopup::create({"7", "8", "9"}, [&goesOn] { goesOn = true; });
    popup->enqueue(Popup::kLast);
    run(1);
    // The names stand in the order of the ids given to the popup.
    EXPECT_NE(getTexts(popup).find("Ann Ben Cleo "), std::string::npos) << getTexts(popup);
    press(popup);
    EXPECT_TRUE(goesOn);
    FriendManager::getInstance()->forgetTeammates();
}
