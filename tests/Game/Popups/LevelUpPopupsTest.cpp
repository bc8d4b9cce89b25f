/*
 * Plays through the popups that follow a rise in level, from the xp that causes it to the last
 * popup closed. The fixture gives the popup manager a root layer in the test's own scene; a test
 * then sets up the player, adds xp, lets NewsTeller tell the news and steps time with run(),
 * because popups need time to open and to close. The managers are singletons, so the fixture
 * empties the list of avatar items before each test and closes the popups after it.
 */
#include "App/VorlaneGame.h"
#include "Managers/Avatar/AvatarManager.h"
#include "Managers/Rewards/BoosterManager.h"
#include "Popup/MessagePopup.h"
#include "Popup/PopupManager.h"
#include "Popups/Rewards/NewsTeller.h"
#include "Text/TextManager.h"
#include "TopBar/UITopBar.h"
#include "TopBar/UITopBarEnergyGauge.h"
#include "Util/utils.h"
#include "World/WidgetTest.h"

using namespace vorlane;

namespace {

const std::string kTopBarSheet = "data/app/ui/common/top_bar_menu_texture.plist";

class LevelUpPopupsTest : public WidgetTest {
protected:
    LevelUpPopupsTest() {
        // Made first, so that the root set below is the one that stays.
        VorlaneGame::getInstance();  // takes the popups when it is made
        utils::loadSpriteSheet(kTopBarSheet);
        popups->setRoot(add(SimpleLayer::create("popups", true)));
        useAvatarItems("{}");
    }
    ~LevelUpPopupsTest() override {
        popups->closeAll();
        // Gives the closing popups time to go before their sprite sheet is unloaded.
        run(1);
        utils::unloadSpriteSheet(kTopBarSheet);
    }

    static void useAvatarItems(const std::string& json) {
        write(FileUtils::getContentUpdatePath() + "avatar/shop_items.json", json);
        AvatarManager::getInstance()->loadShopItems();
    }
    // Gives an empty name when no popup is open, so a comparison can fail without a null pointer
    // being followed.
    std::string getTopName() const { return popups->getTopPopup() ? popups->getTopPopup()->getName() : ""; }

    PopupManager* popups = PopupManager::getInstance();
};

}  // namespace

TEST_F(LevelUpPopupsTest, ShowsWhatANewLevelBringsOneAfterTheOther) {
    setRules(R"({"boosters_unlock_level":2})");
    setParameters(R"({"rank_by_level":[1,2]})");
    useAvatarItems(R"({"item_172":{"item_unlock_level":2,"item_price":800},"item_178":{"item_unlock_level":2,"item_price":900}})");
    player().setTutorialMode(0);
    player().addXp(22, false);
    // This message is on top when the news is told, so the news has to wait for it to close.
    MessagePopup::create("", "A new crown!", Popup::kBlue, 400)->open();
    NewsTeller::getInstance()->tell();
    popups->getTopPopup()->close();
    // Both avatar items have the same popup name and are told apart by their prices.
    const std::pair<std::string, std::string> expected[] = {{"LevelUpPopup", " 2 "},
                                                            {"RankUpPopup", player().getRankName()},
                                                            {"NewAvatarItemPopup", "800"},
                                                            {"NewAvatarItemPopup", "900"},
                                                            {"BoostersUnlockedPopup", TextManager::getText("BoosterTitle2")}};
    for (const auto& [name, text] : expected) {
        run(1);
        // Stops the test here if no popup is open, because the next lines use it.
        ASSERT_EQ(getTopName(), name);
        EXPECT_NE(getTexts(popups->getTopPopup()).find(text), std::string::npos) << getTexts(popups->getTopPopup());
        popups->getTopPopup()->close();
        run(1);
    }
    EXPECT_EQ(getTopName(), "");
    EXPECT_TRUE(BoosterManager::getInstance()->getState());
}

TEST_F(LevelUpPopupsTest, TheEnergyFliesToItsGaugeBeforeThePopupCloses) {
    UITopBar* bar = add(UITopBar::create());
    bar->setPositionY(CCDirector::sharedDirector()->getWinSize().height);
    player().setEnergyGauge(bar->getEnergyGauge());
    player().addXp(22, false);
    NewsTeller::getInstance()->tell();
    run(1);
    popups->getTopPopup()->close();
    // One second after close() the popup still stands; 2.5 seconds after it, it is gone.
    run(1);
    EXPECT_EQ(getTopName(), "LevelUpPopup");
    run(1.5f);
    EXPECT_EQ(getTopName(), "");
    // The gauge belongs to this test's bar, so the player must not keep it.
    player().clearEnergyGauge();
}
