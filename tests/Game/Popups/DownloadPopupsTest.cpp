/*
 * Runs the download popups against a local server and judges them by the texts and buttons a
 * player could see. The helpers walk the node tree, skip hidden branches and look texts up by
 * their key, so the checks don't depend on the wording. A download goes on outside the game's
 * clock, so the tests wait for it with runUntil and advance the frames in its condition. Installed
 * cases are set up by hand, in the download cache and as files.
 */
#include "Content/CaseDownloadManager.h"
#include "Popup/PopupManager.h"
#include "Popups/Downloads/DeleteCasesPopup.h"
#include "Popups/Downloads/DownloadBar.h"
#include "Popups/Downloads/DownloadCityForCollectionPopup.h"
#include "Popups/Downloads/DownloadFeaturePopup.h"
#include "Popups/Downloads/NotEnoughDiskSpacePopup.h"
#include "Text/TextManager.h"
#include "Widget/ControlButton.h"
#include "World/WidgetTest.h"
#include "support/Archive.h"
#include "support/LocalServer.h"

using namespace vorlane;

namespace {

// What can be read on a node, without what is hidden.
std::string getShownTexts(CCNode* node) {
    if (!node->isVisible()) return "";
    const auto* field = dynamic_cast<Textfield*>(node);
    // Each text is closed by a bar, even an empty one, so that a search can tell where a text
    // ends.
    std::string texts = field ? field->getString() + "|" : "";
    for (CCNode* child : node->getChildren()->as<CCNode>()) texts += getShownTexts(child);
    return texts;
}

bool shows(CCNode* node, const std::string& textKey) {
    const std::string text = TextManager::getText(textKey), texts = getShownTexts(node);
    // The bar marks only the end: "OK|" is also found in "Look OK|". Buttons may show their text
    // in capitals, so both forms are tried.
    return texts.find(text + "|") != std::string::npos || texts.find(TextManager::toUpperCase(text) + "|") != std::string::npos;
}

ControlButton* findButton(CCNode* node, const std::string& textKey) {
    if (!node->isVisible()) return nullptr;
    // An outer button with the text is taken before its children are looked at.
    if (auto* button = dynamic_cast<ControlButton*>(node); button && shows(button, textKey)) return button;
    for (CCNode* child : node->getChildren()->as<CCNode>()) {
        if (ControlButton* found = findButton(child, textKey)) return found;
    }
    return nullptr;
}

void press(CCNode* node, const std::string& textKey) {
    ControlButton* button = findButton(node, textKey);
    ASSERT_TRUE(button) << textKey << " in " << getShownTexts(node);
    button->sendActionsForControlEvents(CCControlEventTouchUpInside);
}

class DownloadPopupsTest : public WidgetTest {
protected:
    DownloadPopupsTest() {
        // The empty list has to be in place before the cache is loaded.
        write(FileUtils::getContentUpdatePath() + "hashes.json", "{}");
        FlashVars::loadDownloadCache();
    }
    LocalServer server{folders.library + "players", folders.shipped};
};

}  // namespace

TEST_F(DownloadPopupsTest, ADownloadCanBeTriedAgainAndTellsItsEnd) {
    // City 90 is not on the server yet, so the first try has to fail.
    Popup* popup = add(DownloadCityPopup::create(90));
    EXPECT_TRUE(shows(popup, "VR_DownloadHint"));
    press(popup, "VR_CaseDownloadButton");
    // The button goes as soon as it is pressed, so a download can't be started twice.
    EXPECT_FALSE(findButton(popup, "VR_CaseDownloadButton"));
    EXPECT_TRUE(runUntil([&] {
        run(0.02f);
        return shows(popup, "VR_CityDownloadError");
    }));

    // Now the server has the archive, and the same popup can go on from its error.
    folders.ship("cities/city_90.7z", packArchive({{"city_90.json", "city"}}));
    press(popup, "VR_CaseDownloadRetryButton");
    EXPECT_TRUE(shows(popup, "VR_DownloadHint"));
    EXPECT_TRUE(runUntil([&] {
        run(0.02f);
        return findButton(popup, "VR_BtnPlayNow") != nullptr;
    }));
    // A new popup for the same city finds it installed and offers to play at once.
    EXPECT_TRUE(findButton(add(DownloadCityPopup::create(90)), "VR_BtnPlayNow"));
}

TEST_F(DownloadPopupsTest, TheBarGlidesToWhereTheDownloadIs) {
    DownloadBar* bar = add(DownloadBar::create("", "", "VR_CaseDownloadInstalling"));
    bar->setPercentage(0, true);
    bar->setPercentage(100, false);
    run(0.1f);
    // Only the leading digits are read, so the percentage has to be the first text of the bar.
    // After 0.1 seconds it must be under way, neither still at 0 nor already at 100.
    const int onItsWay = std::atoi(getShownTexts(bar).c_str());
    EXPECT_GT(onItsWay, 20);
    EXPECT_LT(onItsWay, 80);
    run(2);
    EXPECT_TRUE(shows(bar, "VR_CaseDownloadInstalling"));
}

TEST_F(DownloadPopupsTest, ListsTheCasesThatWereDownloaded) {
    auto* popup = add(DeleteCasesPopup::create(false));
    // Either text says that there is no case to delete.
    EXPECT_TRUE(shows(popup, "VR_ManageStorage_NoCaseButFreeSpace") || shows(popup, "VR_ManageStorage_NoCase"));
    download("city_3/common/city_3.json", R"({"districts":{"1":{"cases":{"305":{"case_number":25},"301":{"case_number":21}}}}})");
    FlashVars::getDownloadCache()->setObject(parse(R"({"305":1,"301":1})"), "installed_cases");
    popup->refresh();
    run(0.1f);
    EXPECT_FALSE(shows(popup, "VR_ManageStorage_NoCaseButFreeSpace"));
    const std::string texts = getShownTexts(popup);
    // The cases are stored with 305 first but listed by their number, so 21 comes before 25.
    EXPECT_LT(texts.find("Case 21"), texts.find("Case 25")) << texts;
}

TEST_F(DownloadPopupsTest, DeletesACaseOnceThePlayerHasConfirmed) {
    SimpleLayer* layer = add(SimpleLayer::create("popups", true));
    PopupManager* popups = PopupManager::getInstance();
    popups->setRoot(layer);
    // The file gives the deletion something to remove, and the cache entry makes the list offer
    // the case.
    write(FileUtils::getContentUpdatePath() + "city_3/case_305/version", "1");
    FlashVars::getDownloadCache()->setObject(parse(R"({"305":1})"), "installed_cases");
    auto* list = DeleteCasesPopup::create(false);
    list->enqueue(Popup::kLast);
    run(2);

    list->confirmDelete(305);
    run(2);
    press(popups->getTopPopup(), "BtnCancel");
    run(2);
    // The confirmation lay above the list, which is on top again after it closes.
    EXPECT_EQ(popups->getTopPopup(), list);
    EXPECT_TRUE(CaseDownloadManager::getInstance()->isCaseInstalled(305));

    list->confirmDelete(305);
    run(2);
    press(popups->getTopPopup(), "VR_ManageStorageConfirm_Delete");
    // The deletion gets more time than a plain closing, as the list has to be refreshed after it.
    run(5);
    EXPECT_EQ(popups->getTopPopup(), list);
    EXPECT_TRUE(shows(list, "VR_ManageStorage_NoCaseButFreeSpace") || shows(list, "VR_ManageStorage_NoCase"));
    EXPECT_FALSE(FileUtils::fileExists(FileUtils::getContentUpdatePath() + "city_3/case_305"));
    // This fixture doesn't close popups itself, so the test does it before its layer goes.
    popups->closeAll();
    run(1);
}

TEST_F(DownloadPopupsTest, EveryKindCanBeShown) {
    // The popups are only built here, not pressed; each must show the button of its own kind.
    for (const int city : {2, 3, 8, 9}) EXPECT_TRUE(findButton(add(DownloadCityPopup::create(city)), "VR_CaseDownloadButton")) << city;
    EXPECT_TRUE(findButton(add(DownloadFeaturePopup::create("stickers")), "VR_FeatureStickersDownloadButton"));
    EXPECT_TRUE(findButton(add(DownloadCityForCollectionPopup::create(4)), "VR_CaseDownloadButton"));
    EXPECT_TRUE(findButton(add(NotEnoughDiskSpacePopup::create()), "VR_NotEnoughSpace_Confirm"));
}
