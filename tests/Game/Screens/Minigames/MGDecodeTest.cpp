#include "Screens/Minigames/MGDecode.h"

#include "Game/Screens/Minigames/ClueGameTest.h"

using namespace vorlane;

class MGDecodeTest : public ClueGameTest {
protected:
    void startMessage(const std::string& params) {
        start(R"("mode": "decode_strips_0", "additional_resource": ["c3_plan"], "decode_params": )" + params);
    }
    // Finds the piece by its runes, wherever it lies.
    void choose(const Runes& runes) {
        for (MGDecodeAnswerSlot* answer : findAll<MGDecodeAnswerSlot>(screen)) {
            if (answer->getRunes() == runes) tap(answer->convertToWorldSpace(CCPointZero));
        }
    }
    std::size_t countPieces() { return findAll<MGDecodeAnswerSlot>(screen).size(); }
};

TEST_F(MGDecodeTest, IsReadPartByPart) {
    startMessage(R"({"problem": [["A1", "S1"], ["K1"], ["X1"]], "solution": [["A2", "S2"], ["K2"]],
        "traps": [[["H2", "B2"], ["X2"]], [["R2", "S2"]]]})");  // the last part has no solution: it is left out
    EXPECT_EQ(countPieces(), 3u);
    choose({"H2", "B2"});
    choose({"A2", "S2"});  // too soon: the first piece is still being checked
    run(4);
    EXPECT_EQ(countPieces(), 2u);
    choose({"A2", "S2"});
    run(5);
    EXPECT_EQ(countPieces(), 2u);
    choose({"K2"});
    EXPECT_EQ(clue->getState(), NodeState::Done);  // whatever is still to be seen
    EXPECT_TRUE(isWon());
}

TEST_F(MGDecodeTest, EndsAtOnceWithNothingToRead) {
    startMessage(R"({"problem": [["A1"]]})");
    EXPECT_TRUE(isWon());
}
