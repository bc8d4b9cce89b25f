/*
 * Opens the avatar popups on real item data and presses their buttons by text, to check what ends
 * up on the player's avatar. The fixture loads the shop items and caches that the popups draw on
 * and gives the popup manager a root. Popups are mostly enqueued, given a second to open, used and
 * then given another to close. Trying on, owning and equipping an item are kept apart throughout.
 */
#include "Managers/Avatar/AvatarData.h"
#include "Managers/Avatar/AvatarManager.h"
#include "Popup/PopupManager.h"
#include "Popups/Avatar/AvatarCreatorPopup.h"
#include "Popups/Avatar/EnterNamePopup.h"
#include "Popups/Avatar/NewAvatarItemPopup.h"
#include "Popups/Avatar/NewAvatarOutfitPopup.h"
#include "Popups/AvatarShop/AvatarShopPopup.h"
#include "Util/utils.h"
#include "Widget/ControlButton.h"
#include "Widget/Layer.h"
#include "World/WidgetTest.h"
#include "system/TextField.h"

using namespace cocos2d;
using namespace vorlane;

namespace {

const std::string kTopBarSheet = "data/app/ui/common/top_bar_menu_texture.plist";

class AvatarPopupsTest : public WidgetTest {
protected:
    AvatarPopupsTest() {
        utils::loadSpriteSheet(kTopBarSheet);
        popups->setRoot(add(SimpleLayer::create("popups", true)));
        AvatarManager::getInstance()->loadShopItems();
        AvatarManager::getInstance()->loadItemPlists();
        AvatarManager::getInstance()->loadCaches();
    }
    ~AvatarPopupsTest() override {
        popups->closeAll();
        run(1);
        // The sheet is unloaded last, when no popup is open that could still use its images.
        utils::unloadSpriteSheet(kTopBarSheet);
    }

    // The button that carries the text.
    static ControlButton* findButton(CCNode* node, const std::string& text) {
        // Children come first, so of nested buttons with the text the innermost is found.
        for (CCNode* child : node->getChildren()->as<CCNode>()) {
            if (ControlButton* found = findButton(child, text)) return found;
        }
        auto* button = dynamic_cast<ControlButton*>(node);
        return button && getTexts(button).find(text) != std::string::npos ? button : nullptr;
    }
    static void press(CCNode* node, const std::string& text) {
        ControlButton* button = findButton(node, text);
        // The assertion leaves only this function, which has to return void for it.
        ASSERT_TRUE(button) << text;
        button->sendActionsForControlEvents(CCControlEventTouchUpInside);
    }

    PopupManager* popups = PopupManager::getInstance();
    AvatarData& avatar = *player().getAvatarData();
};

}  // namespace

TEST_F(AvatarPopupsTest, ANewPlayerNeverGetsTheUsualLookByChance) {
    // The usual look is 6, 2 and 64. The first offer has other choices for each kind, so that look
    // must not come out; the second repeats it and the third offers nothing, so both end with it.
    const char* offers[] = {R"({"face":[6,111,112],"hair":[2,113,114],"clothes":[64,115,116]})",
                            R"({"face":[6,6,6],"hair":[2,2,2],"clothes":[64,64,64]})", "{}"};
    for (const std::string offer : offers) {
        setParameters(R"({"av_creator":{"2":)" + offer + "}}");
        AvatarCreatorPopup::create()->enqueue(Popup::kLast);
        run(1);
        press(popups->getTopPopup(), "SAVE");
        run(1);
        EXPECT_EQ(popups->getTopPopup(), nullptr);
        EXPECT_EQ(avatar.getEquipped().size(), 3U);
        // The comparison is one of text, as offer is a string: false is expected for the first
        // offer and true for the other two.
        EXPECT_EQ(avatar.hasSameEquipped({6, 2, 64}), offer != offers[0]);  // when there is nothing else, it does
    }
}

TEST_F(AvatarPopupsTest, AsksUntilThePlayerHasAName) {
    EnterNamePopup::create()->enqueue(Popup::kLast);
    run(1);
    // OK without a name must leave the popup open.
    press(popups->getTopPopup(), "OK");
    run(1);
    ASSERT_TRUE(popups->getTopPopup());
    os::TextField::type("Ann");
    os::TextField::press(os::TextField::Key::Return);
    run(1);
    EXPECT_FALSE(popups->getTopPopup());
    // The name is read after a restart, so it must have been saved and not just shown.
    EXPECT_EQ(restart().getDisplayFirstName(), "Ann");
}

TEST_F(AvatarPopupsTest, ShowsNewItemsWithTheirPrice) {
    // An unknown item gives no popup, and neither does an outfit in which no known item is left.
    EXPECT_FALSE(NewAvatarItemPopup::create({"item_99999", 1}));
    EXPECT_FALSE(NewAvatarOutfitPopup::create({{"coins", 1}, {"item_99999", 1}}));
    // The unknown item in this outfit is left out, and the other three are still offered.
    const std::pair<Popup*, const char*> shown[] = {
        {NewAvatarItemPopup::create({"item_175", 1}), "5,000"},
        {NewAvatarOutfitPopup::create({{"item_194", 1}, {"item_196", 1}, {"item_176", 1}, {"item_99999", 1}}), "3,400"}};
    for (const auto& [popup, price] : shown) {
        popup->open();
        run(1);
        EXPECT_NE(getTexts(popup).find(price), std::string::npos) << getTexts(popup);
        popup->close();
        run(1);
    }
}

TEST_F(AvatarPopupsTest, LocksWhatThePlayerHasNotReached) {
    RefPtr<AvatarShopPopup> shop = AvatarShopPopup::create();
    shop->enqueue(Popup::kLast);
    run(1);
    EXPECT_FALSE(shop->isItemLocked(172));
    EXPECT_TRUE(shop->isItemLocked(175));  // takes a higher level
    EXPECT_TRUE(shop->isItemLocked(176));  // takes a ring
    // Owning an item unlocks it, whatever level it takes.
    avatar.addOwned(175);
    EXPECT_FALSE(shop->isItemLocked(175));

    shop->tryOn(172);
    shop->tryOn(177);
    shop->tryOn(170);
    EXPECT_TRUE(shop->isTriedOn(177) && shop->isTriedOn(170));
    EXPECT_FALSE(shop->isTriedOn(172));  // another hat
    // Trying on leaves the equipped items alone; there are still three.
    EXPECT_EQ(avatar.getEquipped().size(), 3U);
    // Equipping 175 also ends the trying on of 170.
    shop->equip(175);
    EXPECT_FALSE(shop->isTriedOn(170));
    EXPECT_TRUE(avatar.isEquipped(175));
}
