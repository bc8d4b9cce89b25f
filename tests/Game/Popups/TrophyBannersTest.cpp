/*
 * Follows a trophy from the progress that wins it to its banner, its mark as new and its entry in
 * the list, and checks the grammar of the texts. The fixture puts the banners in the scene and
 * starts from no progress and a finished tutorial; tests add progress through TrophyManager and
 * step time until banners come and go.
 */
#include "Popups/Trophies/TrophyBanners.h"

#include "Popup/PopupManager.h"
#include "Popups/Trophies/TrophiesPopup.h"
#include "Text/TextManager.h"
#include "World/WidgetTest.h"

using namespace vorlane;

namespace {

class TrophyBannersTest : public WidgetTest {
protected:
    TrophyBannersTest() {
        trophies->loadDefinitions();
        trophies->resetProgress();
        player().setTutorialMode(0);
    }
    // The manager is a singleton, so progress left here would count in the next test.
    ~TrophyBannersTest() override { trophies->resetProgress(); }

    TrophyManager* trophies = TrophyManager::getInstance();
    // Members are made before the constructor's body runs, so the banners already exist when the
    // progress is reset.
    CCNode* banners = add(TrophyBanners::create());
};

}  // namespace

TEST_F(TrophyBannersTest, ShowsABannerForEachGoalOneAfterTheOther) {
    // Four scenes reach no goal; 4 + 26 = 30 reach the first two.
    trophies->addProgress(TrophyManager::kScenes, 4, true);
    EXPECT_EQ(banners->getChildrenCount(), 0);
    trophies->addProgress(TrophyManager::kScenes, 26, true);  // two goals at once
    EXPECT_EQ(banners->getChildrenCount(), 0);                // first what was won flies to its counter
    run(2.1f);
    for (const char* count : {"1/4", "2/4"}) {
        ASSERT_EQ(banners->getChildrenCount(), 1);
        EXPECT_NE(getTexts(banners).find(count), std::string::npos) << getTexts(banners);
        // Within 1.7 seconds a banner goes and the next one takes its place, so there is one at a
        // time.
        run(1.7f);
    }
    EXPECT_EQ(banners->getChildrenCount(), 0);

    // During the tutorial no banner comes, yet the trophy is still marked as new.
    player().setTutorialMode(1);
    trophies->addProgress(TrophyManager::kOverfullEnergy, 1, true);
    run(2.1f);
    EXPECT_EQ(banners->getChildrenCount(), 0);
    EXPECT_TRUE(player().isTrophyNew("30"));
}

TEST_F(TrophyBannersTest, TheListMarksNewTrophiesUntilItCloses) {
    PopupManager* popups = PopupManager::getInstance();
    popups->setRoot(add(SimpleLayer::create("popups", true)));
    // Sixty scenes reach two goals of one trophy, which counts as one new trophy. The next goal is
    // 100.
    trophies->addProgress(TrophyManager::kScenes, 60, true);
    EXPECT_EQ(player().getNewTrophiesCount(), 1);
    TrophiesPopup::create()->enqueue(Popup::kLast);
    run(1);
    const std::string texts = getTexts(popups->getTopPopup());
    for (const char* text : {"New!", "Finish 100 hidden-object scenes. So far: 60", "60 / 100", "2/4"}) {
        EXPECT_NE(texts.find(text), std::string::npos) << text << " in " << texts;
    }
    popups->getTopPopup()->close();
    run(1);
    EXPECT_EQ(player().getNewTrophiesCount(), 0);
}

TEST_F(TrophyBannersTest, TextsCountAsPeopleDo) {
    // The number picks the form: once, twice, then "15 times". The killer's traits lose their full
    // stops and are joined by commas, with "and" before the last.
    const struct {
        const char* key;
        std::vector<std::string> arguments;
        const char* text;
    } cases[] = {{"Trophy38Info", {"1"}, "Arrest 1 killer."},
                 {"Trophy38Info", {"3"}, "Arrest 3 killers."},
                 {"Trophy24Info", {"1"}, "Talk to suspects once."},
                 {"Trophy24Info", {"2"}, "Talk to suspects twice."},
                 {"Trophy24Info", {"15"}, "Talk to suspects 15 times."},
                 {"KillerDescription", {"is tall.", "wears a hat."}, "The killer is tall and wears a hat."},
                 {"KillerDescription", {"is tall.", "wears a hat.", "sings."}, "The killer is tall, wears a hat and sings."}};
    for (const auto& each : cases) EXPECT_EQ(TextManager::getTextWithArgs(each.key, each.arguments), each.text);
}
