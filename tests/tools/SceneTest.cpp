/*
 * Packs small scenes in a temporary folder, or reads one from memory, and searches the result for
 * telling pieces. Each text starts with kLooks, which supplies two blocks and a background,
 * followed by the things of the test. TempContent::pack gives back either the log or the message
 * of the exception, so the same search serves for success and for mistakes.
 */
#include <gtest/gtest.h>

#include "ContactSheet.h"
#include "MemoryPack.h"
#include "TempContent.h"

namespace {

const std::string kLooks = "block standing\n  inside\nblock lying\n  group shadow=4,4,2,#000@40\n    inside\nbackground\n  box fill=#123\n";

bool says(const std::string& text, const std::string& part) { return text.find(part) != std::string::npos; }

// Positions are written as centres and packed as upper left corners: the film of 40x60 at 300,400
// starts at 280,370. The wall is trimmed to what is drawn: its square of 60 begins at 470,470, but
// its box 10 further down, hence 470,480.
TEST(Scene, WritesWhereThingsLieAndWhatTheyAreCalled) {
    TempContent content;
    content.put("case/animations/lane/fx_smoke.film", "film 40x60 frames=9 origin=0,0\npuff 30x30\n  box\nmove puff\n");
    content.put("case/lane.scene", kLooks +
                                       "thing dot \"Red \\\"dot\\\"\" 100 200 40 class=2 node=502\n"
                                       "film fx_smoke \"Smoke\" 300 400 class=3\n"
                                       "front wall 500 500 60\n  box 0 10 60 20\n");
    EXPECT_TRUE(says(content.pack(), "2 of 2"));
    const std::string list = content.read("case/lane.json");
    for (const char* record :
         {"[\"dot\", \"80,180\", \"\", 2, 502]", "[\"fx_smoke\", \"280,370\", \"fx_smoke\", 3, -1]", "[\"wall\", \"470,480\"]"}) {
        EXPECT_TRUE(says(list, record)) << record << "\n" << list;
    }
    EXPECT_TRUE(says(content.read("case/lane_en_US.json"), "\"fx_smoke\": \"Smoke\""));
    EXPECT_TRUE(says(content.read("case/lane.plist"), "dot_lane.png") && content.has("case/lane.pvr.ccz"));
    EXPECT_TRUE(content.has("case/lane.webp") && content.has("case/lane_small.webp"));

    // Only the film changes, so the scene must be packed again because of a file it uses: 300 - 60
    // / 2 = 270.
    content.put("case/animations/lane/fx_smoke.film", "film 60x60 frames=9 origin=0,0\npuff 30x30\n  box\nmove puff\n");
    content.pack();
    EXPECT_TRUE(says(content.read("case/lane.json"), "\"fx_smoke\", \"270,370\"")) << "a new size of the animation moves its corner";
}

TEST(Scene, RefusesThingsThatCannotBeFound) {
    struct Mistake {
        const char* things;
        const char* told;
    };
    // For the hidden dot: it reaches from 70 to 110 and the wall from 65 to 105, so 35 of its 40
    // columns are covered.
    const Mistake mistakes[] = {
        {"thing dot \"Dot\" 90 90 40 class=1\nthing dot \"Spot\" 290 90 40 class=1\n", "lane.scene:9: dot stands there twice"},
        {"thing dot \"Dot\" 90 90 40 class=1\nthing ball \"Dot\" 290 90 40 class=1\n  oval\n", "lane.scene:9: ball is called \"Dot\", as is dot"},
        {"thing dot \"Dot\" 90 90 20 class=1 on=lying\n", "lane.scene:8: dot is too small to be touched"},
        {"thing dot \"Dot\" 10 90 40 class=1\n", "lane.scene:8: dot reaches out of the picture"},
        {"thing dot \"Dot\" 90 90 40 class=1\nfront wall 85 90 40\n  box\n", "lane.scene:8: dot is hidden by more than half"},
        {"thing dot \"Dot\" 1100 700 36 class=3\n", "lane.scene:8: dot lies below the hint button"},
        {"thing dot \"Dot\" 90 90 40\n", "lane.scene:8: dot needs its class"},
        {"thing dot 90 90 40 class=1\n", "lane.scene:8: these are written"},
    };
    for (const Mistake& mistake : mistakes) {
        TempContent content;
        content.put("lane.scene", kLooks + mistake.things);
        const std::string told = content.pack();
        EXPECT_TRUE(says(told, mistake.told)) << "told: " << told << "\nwanted: " << mistake.told;
    }
}

// b reaches from 275 to 325 and the box of c from 265 to 285, so 10 of 50 columns are hidden: 20%,
// just enough for the last count. The é takes two bytes in UTF-8 and must still be padded as one
// letter.
TEST(Scene, ListsHowMuchOfEachThingIsCovered) {
    const std::string things =
        "thing a \"Wall\" 100 100 40 class=1\n  box\nthing b \"Café\" 300 100 50 class=3\n  box\nfront c 290 100 50\n  box 0 0 20 50\n";
    MemoryPack pack;
    const std::string list = packer::listThings(packer::Scene({"lane.scene", "lane.scene", kLooks + things}, pack));
    EXPECT_TRUE(says(list, "1  a     Wall   1      100,100  40x40  0%\n2  b     Café   3      300,100  50x50  20%\n")) << list;
    EXPECT_TRUE(says(list, "2 things: 1 of class 1, 0 of class 2, 1 of class 3; covered by a fifth or more: 1")) << list;
}

}  // namespace
