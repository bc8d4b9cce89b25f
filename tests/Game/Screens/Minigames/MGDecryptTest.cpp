/*
 * Taps codes into the game and checks which count, what happens to wrong ones and when the clue is
 * done. Keys are found by their order among the screen's buttons, so the first one has to be 1.
 * The runs between the codes matter, as a digit typed too soon after a whole code is not taken.
 */
#include "Screens/Minigames/MGDecrypt.h"

#include "Game/Screens/Minigames/ClueGameTest.h"
#include "Widget/ControlButton.h"

using namespace vorlane;

class MGDecryptTest : public ClueGameTest {
protected:
    void startCodes(const std::string& codes) {
        start(
            R"("mode": "decrypt_ledger_0", "additional_resource": ["c3_signs"], "decrypt_params": {"symbols": ["c3_sign_sun", "c3_sign_key", "c3_sign_bell"],
            "force_specific_order": [2, 3, 1], "codes": )" +
            codes + "}");
    }
    void type(const std::string& digits) {
        for (const char digit : digits) {
            ControlButton* key = findAll<ControlButton>(screen).at(static_cast<std::size_t>(digit - '1'));
            tap(key->convertToWorldSpace({key->getContentSize().width / 2, key->getContentSize().height / 2}));
        }
    }
};

TEST_F(MGDecryptTest, JudgesWholeCodesAndRepeatsWrongOnes) {
    startCodes("[[1, 2, 3], [3, 3], [3, 1, 1]]");  // all have the length of the first: the second one is left out
    EXPECT_EQ(getTexts(screen).find("The last code"), std::string::npos);
    // Wrong from the second digit on, but it is typed to its full length, since only whole codes
    // are judged.
    type("139");
    type("1");  // too soon
    run(3);
    type("123");
    run(7);
    type("123");
    run(3);
    EXPECT_EQ(popups->getTopPopup(), nullptr);
    type("311");
    EXPECT_EQ(clue->getState(), NodeState::Done);  // whatever is still to be seen
    run(2);
    EXPECT_TRUE(isWon());
}

TEST_F(MGDecryptTest, TakesADoubleClickForOneWhereNoDigitIsTwin) {
    startCodes("[[1, 2, 3]]");
    // Read as 1, 2, 3. The code 3, 1, 1 in the test above needs its twin, so there a repeated
    // digit has to count.
    type("112233");
    EXPECT_EQ(clue->getState(), NodeState::Done);
}

TEST_F(MGDecryptTest, EndsAtOnceWithNothingToDecrypt) {
    startCodes("[]");
    EXPECT_TRUE(isWon());
}
