/*
 * Checks which card a dialog shows for a key: a node's id, with or without a suffix for size and
 * place, or the player's avatar. Keys without a card of their own give one with a default text.
 */
#include "Screens/Dialog/DialogHighlight.h"

#include "Text/TextManager.h"
#include "World/Case/CaseTest.h"

using namespace vorlane;

using DialogHighlightTest = CaseTest;

TEST_F(DialogHighlightTest, ShowsWhatTheKeyNames) {
    openCase(1, R"({"start": 1, "nodes": {"1": {"type": "chapter", "weight_sum": 1}, "80101": {"type": "dialog"},
        "502": {"type": "evidence", "name": "City1Name"}, "601": {"type": "suspect", "name": "BtnSkip"},
        "1001": {"type": "investigate", "stage": 1011}, "1011": {"type": "stage", "name": "BtnContinue", "preset": 0}}, "graph": {}})");
    player().setUserName("Ann");
    // A plain card gives the width against which the large ones are measured.
    const float normal = DialogHighlight::create("502")->getContentSize().width;
    const struct {
        const char* key;
        const char* title;
        bool isLarge;
    } cards[] = {{"502", "City1Name", false},    {"502_large_alignleft", "City1Name", true}, {"601_large", "BtnSkip", false},  // people have one size
                 {"1001", "BtnContinue", false},  // the scene of the task
                 {"80101", "", false},            // a dialog has no card
                 {"nothing", "", false}};
    for (const auto& expected : cards) {
        DialogHighlight* card = DialogHighlight::create(expected.key);
        // An empty title in the table stands for the default text. getTexts() puts a space after
        // each text, so one is added here.
        EXPECT_EQ(getTexts(card), (*expected.title ? TextManager::getText(expected.title) : "#default#") + " ") << expected.key;
        EXPECT_EQ(card->getContentSize().width > normal, expected.isLarge) << expected.key;
    }
    EXPECT_EQ(getTexts(DialogHighlight::create("user_avatar")), "Ann ");
}
