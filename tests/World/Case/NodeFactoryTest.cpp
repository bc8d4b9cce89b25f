/*
 * Builds single nodes from JSON records and checks what their getters return: how names are cut,
 * numbers shifted and absent fields filled in. The helper make() parses a record, gives it to
 * NodeFactory and casts the node to the expected type, so a record that yields another type
 * throws. No case is opened for this; only the chapter test changes something outside its record,
 * the player's group.
 */
#include "Case/NodeFactory.h"

#include <string_view>

#include "Case/DialogLine.h"
#include "World/Case/CaseTest.h"

using namespace vorlane;

namespace {

class NodeFactoryTest : public CaseTest {
protected:
    template <class Kind>
    static Kind& make(std::string_view record) {
        return dynamic_cast<Kind&>(*NodeFactory::createNode(1, 7, parse(std::string(record))));
    }
};

}  // namespace

TEST_F(NodeFactoryTest, ReadsWhatTheMinigamesNeed) {
    const auto& clue = make<ClueNode>(R"({"type": "clue", "mode": "decrypt_2_1", "examine_result": [503, 504], "additional_resource": "page",
        "decode_params": {"problem": [["a", "b"], ["c"]], "traps": [[["d"], ["e", "f"]]]},
        "decrypt_params": {"codes": [[1, 2], [3]], "force_specific_order": [2, 1]},
        "microscope_params": {"steps": [{"goal": 2, "total": 5}]}, "cleaner_params": {"weight": 2}})");
    EXPECT_EQ(clue.getKind(), "decrypt");
    // Of several results the first one counts.
    EXPECT_EQ(clue.getExamineResult(), 503);
    EXPECT_EQ(clue.getAdditionalResources(), std::vector<std::string>{"page"});
    EXPECT_EQ(clue.getDecodeProblem(), (std::vector<ClueNode::Runes>{{"a", "b"}, {"c"}}));
    EXPECT_EQ(clue.getDecodeTraps(), (std::vector<std::vector<ClueNode::Runes>>{{{"d"}, {"e", "f"}}}));
    // Codes and order count from 1 in the record and from 0 in the node, so [3] becomes {2}.
    EXPECT_EQ(clue.getDecryptCodes(), (std::vector<std::vector<int>>{{0, 1}, {2}}));
    EXPECT_EQ(clue.getDecryptOrder(), (std::vector<int>{1, 0}));
    ASSERT_EQ(clue.getMicroscopeSteps().size(), 1u);
    EXPECT_EQ(clue.getMicroscopeSteps()[0].total, 5);
    // The record gives no density, so 500 is the default, while the weight is its own.
    EXPECT_EQ(clue.getCleanerDensity(), 500);
    EXPECT_FLOAT_EQ(clue.getCleanerWeight(), 2);
}

TEST_F(NodeFactoryTest, ReadsTheHeightOfASuspect) {
    // Inches are divided by 13, so "5'10" gives about 5.77 and even twelve inches stay below the
    // next foot. A text without the mark is whole feet, and an empty one gives 0.
    for (const auto& [text, height] : {std::pair<const char*, float>{"5'10", 5 + 10 / 13.f}, {"6", 6.f}, {"", 0.f}, {"0", 0.f}}) {
        EXPECT_FLOAT_EQ(make<SuspectNode>(std::string(R"({"type": "suspect", "features": {"height": ")") + text + "\"}}").getHeight(), height)
            << text;
    }
}

TEST_F(NodeFactoryTest, ReadsWhoSpeaksALine) {
    const auto& dialog = make<DialogNode>(R"({"type": "dialog", "lines": [{"app_resource": "Hello", "npc_spacing": 100},
        {"view_resource": 1, "mode": "angry_smoke_x", "view_resource_bis": 2, "mode_bis": "happy"}]})");
    ASSERT_EQ(dialog.getLines().size(), 2u);
    const DialogLine& nobody = *dialog.getLines()[0];
    EXPECT_EQ(nobody.getCharacterIds(), std::vector<int>{-1});
    // The 100 in the record has no effect on a line without a speaker.
    EXPECT_EQ(nobody.getNpcSpacing(), 0);
    const DialogLine& two = *dialog.getLines()[1];
    EXPECT_EQ(two.getCharacterIds(), (std::vector<int>{1, 2}));
    EXPECT_EQ(two.getAnimations(), (std::vector<std::string>{"angry", "happy"}));
    // The mode is cut at its underscores: "angry" is the animation and "smoke" the effect. "happy"
    // has no second part, but gets an empty effect so that the lists stay in step with the
    // characters.
    EXPECT_EQ(two.getEffects(), (std::vector<std::string>{"smoke", ""}));
    EXPECT_NEAR(two.getNpcSpacing(), 336.8f, 0.1f);
}

TEST_F(NodeFactoryTest, ChaptersCanCostOtherwiseInAnotherGroup) {
    const std::string record = R"({"type": "chapter", "star_cost": 3, "star_cost_variants": {"2": 5}})";
    EXPECT_EQ(make<ChapterNode>(record).getStarCost(), 3);
    // Group 2 matches the key "2" of the variants, so 5 takes the place of 3.
    player().getGameState()->setObject(CCInteger::create(2), "ab_group");
    EXPECT_EQ(make<ChapterNode>(record).getStarCost(), 5);
}
