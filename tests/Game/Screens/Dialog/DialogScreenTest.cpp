/*
 * Plays dialogs from JSON records on a real DialogScreen and checks the text shown, who stands on
 * each side and when the end is reported. The fixture is itself the screen's delegate, so the
 * report lands in a plain counter. play() has to come first: it builds the node and the screen and
 * gathers the sides that getPeople() reads, and tap() then moves the dialog on.
 */
#include "Screens/Dialog/DialogScreen.h"

#include "App/VorlaneGame.h"
#include "Case/CurrentCity.h"
#include "Case/DialogNode.h"
#include "Case/DialogScreenDelegate.h"
#include "Screens/Dialog/DialogSide.h"
#include "Text/TextManager.h"
#include "World/WidgetTest.h"

using namespace vorlane;

namespace {

// Goes down the tree depth first in child order, so the sides come out in the order in which the
// screen holds them. The tests rely on this: index 0 is read as left, 1 as right.
void collectSides(CCNode* node, std::vector<DialogSide*>& sides) {
    if (auto* side = dynamic_cast<DialogSide*>(node)) sides.push_back(side);
    for (CCNode* child : node->getChildren()->as<CCNode>()) collectSides(child, sides);
}

}  // namespace

class DialogScreenTest : public WidgetTest, public DialogScreenDelegate {
protected:
    DialogScreenTest() {
        VorlaneGame::getInstance();  // starts without a language
        // Needs the game to exist already. The expected texts are looked up in this language, too.
        TextManager::setLanguage(getLanguage());
        CurrentCity::getInstance()->loadCity(1);
        player().setTutorialMode(0);
    }

    void play(const std::string& record, bool onlyLastLine = false) {
        node = RefPtr<DialogNode>::adopt(new DialogNode(1, 80102, parse(record)));
        screen = add(DialogScreen::create(node, onlyLastLine));
        screen->setDelegate(this);
        screen->preloadSounds();
        collectSides(screen, sides);
    }
    void tap() {
        screen->layerTouchEnded(nullptr, nullptr, nullptr);
        run(0.1f);
    }
    // Who stands on a side; "" when nobody is to be seen.
    std::string getPeople(int side) const {
        // The ids are joined without a separator, so "14" stands for 1 and 4. This stays clear
        // only while the records use ids of one digit.
        std::string ids;
        if (sides[static_cast<std::size_t>(side)]->isEmpty()) return ids;
        for (const int id : sides[static_cast<std::size_t>(side)]->getIds()) ids += std::to_string(id);
        return ids;
    }

    void onDialogFinished() override { ++finished; }

    enum { kLeft = 0, kRight = 1 };
    RefPtr<DialogNode> node;
    DialogScreen* screen = nullptr;
    std::vector<DialogSide*> sides;
    int finished = 0;
};

TEST_F(DialogScreenTest, CompletesALineAndThenGoesOnToTheNext) {
    play(R"({"lines": [{"view_resource": 1, "mode": "normal", "app_resource": "VR_TutoFindNewspaper"},
                       {"view_resource": 1, "mode": "normal", "app_resource": "VR_TutoZoomIn"}]})");
    const std::string first = TextManager::getText("VR_TutoFindNewspaper"), second = TextManager::getText("VR_TutoZoomIn");
    run(0.1f);
    tap();  // completes it
    EXPECT_NE(getTexts(screen).find(first), std::string::npos);
    tap();
    EXPECT_NE(getTexts(screen).find(second), std::string::npos);
    tap();
    // The third tap has only completed the second line. After two more the end must have been
    // reported once; which of the two brings it is left open.
    EXPECT_EQ(finished, 0);
    tap();
    tap();
    EXPECT_EQ(finished, 1);
}

TEST_F(DialogScreenTest, GivesEverybodyAPlace) {
    play(R"({"start_left": true, "lines": [
        {"view_resource": 1, "mode": "normal"}, {"view_resource": 2, "mode": "normal"}, {"view_resource": 1, "mode": "normal"},
        {"view_resource": 3, "mode": "normal"}, {"view_resource": 1, "mode": "normal", "clear_side": "right"}, {"view_resource": -1},
        {"view_resource": 1, "mode": "smiling", "view_resource_bis": 4, "mode_bis": "normal"}]})");
    // One pair for each line. 1 starts at the left and 2 comes at the right; 3 takes the place of
    // 2; clear_side empties the right; -1 leaves nobody at all; at last 1 and 4 share the left.
    const std::pair<const char*, const char*> expected[] = {{"1", ""}, {"1", "2"}, {"1", "2"}, {"1", "3"}, {"1", ""}, {"", ""}, {"14", ""}};
    for (const auto& [left, right] : expected) {
        // These lines name no text, and one tap leads on from each, while the lines with text
        // above take two.
        run(0.5f);
        EXPECT_EQ(getPeople(kLeft), left);
        EXPECT_EQ(getPeople(kRight), right);
        tap();
    }
}

TEST_F(DialogScreenTest, ShowsTheLastLineAloneFromTheSideWhereItIsSpoken) {
    play(R"({"lines": [{"view_resource": 1}, {"view_resource": 2}, {"view_resource": -1}, {"view_resource": 2}]})", true);
    // Checked without a tap or a frame in between: the people have to stand there from the start,
    // and nobody from the skipped lines may be left.
    EXPECT_EQ(getPeople(kLeft), "2");
    EXPECT_EQ(getPeople(kRight), "");
}

TEST_F(DialogScreenTest, BearsADialogWithoutLinesOrPictures) {
    play(R"({"app_resource": "nowhere", "splitscreen_resource": "nowhere", "lines": []})");
    // No tap is given. After two updates there must be one report, whichever of them brings it.
    screen->update(0.1f);  // by itself
    screen->update(0.1f);
    EXPECT_EQ(finished, 1);
}
