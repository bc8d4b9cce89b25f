/*
 * Feeds progress to the trophy manager and checks the banners, the saved counters and the list of
 * trophies. The manager is a singleton, so the fixture resets its progress before and after each
 * test and lends it a layer for the banners only meanwhile.
 */
#include "Managers/Rewards/TrophyManager.h"

#include "Game/WidgetTest.h"
#include "Popup/PopupManager.h"
#include "Popups/Trophies/TrophiesPopup.h"

using namespace vorlane;

namespace {

constexpr int kScenes = 5, kEnergy = 30, kWellDressed = 39;

class TrophyManagerTest : public WidgetTest {
protected:
    TrophyManagerTest() {
        trophies->loadDefinitions();
        trophies->setBannerLayer(layer);
        trophies->resetProgress();
        player().setTutorialMode(0);
    }
    ~TrophyManagerTest() override {
        trophies->resetProgress();
        // The layer belongs to this test, so the manager must not hold on to it afterwards.
        trophies->setBannerLayer(nullptr);
    }

    TrophyManager* trophies = TrophyManager::getInstance();
    CCNode* layer = add(CCNode::create());
};

}  // namespace

TEST_F(TrophyManagerTest, ShowsABannerForEachGoalOneAfterTheOther) {
    trophies->addProgress(kScenes, 4, true);
    EXPECT_EQ(layer->getChildrenCount(), 0);
    // The counter goes from 4 to 30 and passes two goals. Their banners wait for each other, and
    // 1.7 seconds are enough for one to go and the next to come.
    trophies->addProgress(kScenes, 26, true);  // two goals at once
    for (const char* count : {"1/4", "2/4"}) {
        ASSERT_EQ(layer->getChildrenCount(), 1);
        EXPECT_NE(getTexts(layer).find(count), std::string::npos) << getTexts(layer);
        run(1.7f);
    }
    EXPECT_EQ(layer->getChildrenCount(), 0);

    // In the tutorial the trophy is still earned and marked as new, but no banner appears.
    player().setTutorialMode(1);
    trophies->addProgress(kEnergy, 1, true);
    EXPECT_EQ(layer->getChildrenCount(), 0);
    EXPECT_TRUE(player().isTrophyNew("30"));
}

TEST_F(TrophyManagerTest, KeepsAllCountersInTheGameState) {
    trophies->restoreProgress(parse(R"({"5": 7, "999": 3, "a": 7})"));
    // Counters that belong to no known trophy, even with a key that is no number, come out as they
    // went in.
    EXPECT_EQ(toText(trophies->getProgressDictionary()), R"({"5":7,"999":3,"a":7})");
    trophies->onAvatarItemBought("hat stand");
    EXPECT_EQ(trophies->getProgress(kWellDressed), 0);
    trophies->onAvatarItemBought("face");  // the last kind that was missing
    trophies->onAvatarItemBought("hair");
    // The set counts once: buying hair after it is complete leaves the counter at 1.
    EXPECT_EQ(trophies->getProgress(kWellDressed), 1);
    trophies->restoreProgress(nullptr);
    EXPECT_EQ(toText(trophies->getProgressDictionary()), "{}");
}

TEST_F(TrophyManagerTest, TheListMarksNewTrophiesUntilItCloses) {
    PopupManager* popups = PopupManager::getInstance();
    popups->setRoot(add(SimpleLayer::create("popups", true)));
    trophies->addProgress(kScenes, 60, true);
    // Two goals of the same trophy are passed, yet it counts as one new trophy.
    EXPECT_EQ(player().getNewTrophiesCount(), 1);
    TrophiesPopup::create()->enqueue(false);
    run(1);
    const std::string texts = getTexts(popups->getTopPopup());
    for (const char* text : {"New!", "Finish 100 hidden-object scenes. So far: 60", "60 / 100", "2/4"}) {
        EXPECT_NE(texts.find(text), std::string::npos) << text << " in " << texts;
    }
    popups->getTopPopup()->close();
    run(1);
    EXPECT_EQ(player().getNewTrophiesCount(), 0);
}
