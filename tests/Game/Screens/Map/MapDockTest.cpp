/*
 * Lets a trophy, a full row of cards and a breakfast wait in turn and checks that each refresh of
 * the dock adds just the text for it. Every case builds on the texts of the one before.
 */
#include "Screens/Map/MapDock.h"

#include "Util/utilsMath.h"
#include "Widget/LoadedSheet.h"
#include "World/WidgetTest.h"

using namespace vorlane;

TEST_F(WidgetTest, ButtonsOfTheMapTellWhatWaits) {
    const LoadedSheet sheet("data/app/ui/map/map_ui.plist");
    player().setId("ada");
    player().setDailyBonusCollected(true);
    MapDock* dock = add(MapDock::create(nullptr));
    const std::string quiet = getTexts(dock);
    const struct {
        std::function<void()> wait;
        std::string text;
    } cases[] = {
        {[&] { player().addNewTrophy("7"); }, "1 "},
        {[&] {
             for (int card = 6; card <= 10; ++card) player().addDeckCards(card, 1);
         },
         "A full row! "},
        {[&] { player().claimBreakfast(utils::currentTime() - 86400); }, "1 "},  // paid yesterday, and today's is ready
    };
    std::string texts = quiet;
    for (const auto& c : cases) {
        c.wait();
        dock->refresh();
        // The length is what proves the third case: its "1 " would be found anyway, as the trophy
        // has already brought one.
        EXPECT_EQ(getTexts(dock).size(), texts.size() + c.text.size()) << c.text;
        texts = getTexts(dock);
        EXPECT_NE(texts.find(c.text), std::string::npos) << texts;
    }
    player().markTrophiesSeen(parse(R"({"7": 1})"));
    dock->refresh();
    // Only the trophy's "1 " goes, which is two characters; the others still wait.
    EXPECT_EQ(getTexts(dock).size(), texts.size() - 2);
}
