/*
 * Runs the case screen in a small case to check that it keeps what it still uses and that an entry
 * leaving the notebook no longer reacts. The fixture is itself the delegate of the entries and
 * counts their presses.
 */
#include "Screens/Case/CaseScreen.h"

#include "Game/CasePopupsTest.h"
#include "Screens/Case/NotePad/NotePad.h"
#include "Screens/Case/NotePad/NotePadNodeListNode.h"

using namespace vorlane;

namespace {

class CaseScreenTest : public CasePopupsTest, public NotePadNodeListNodeDelegate {
protected:
    CaseScreenTest() {
        leaveTutorial();
        openCase(2, R"({"start": 1, "nodes": {"1": {"type": "chapter"}, "401": {"type": "sample", "weight": 1},
            "1011": {"type": "stage"}}, "graph": {"401": {"triggered_by": [1]}}})");
        player().getStageRecord(2, 1011, true);  // played once, by nobody else
        // Ends with the constructor, so what nobody retains is gone before a test begins, as after
        // a real frame.
        const CCAutoreleasePool frame;
        screen = add(CaseScreen::create(0, true));
        screen->preloadSounds();
        run(3);
    }
    ~CaseScreenTest() override { screen->removeFromParent(); }

    void onEntryPressed(NotePadNodeListNode*) override { ++presses; }

    CaseScreen* screen;
    int presses = 0;
};

}  // namespace

// A light runs over it again and again.
TEST_F(CaseScreenTest, KeepsTheMedalWhenTheTeammatesScoresDontCome) {
    ASSERT_EQ(player().getCaseRankAverage(2), 1);
    {
        // Anything the refresh drops is freed here; the run below would then stumble over a
        // pointer that is still used.
        const CCAutoreleasePool frame;
        screen->refreshLocations(false);
    }
    run(5);
}

TEST_F(CaseScreenTest, AnEntryThatLeavesTheNotebookIsDeaf) {
    NotePadNodeListNode* entry = screen->getNotePad()->getEntryByNodeId(401);
    ASSERT_TRUE(entry);
    entry->setDelegate(this);
    entry->slideOut();
    // Makes sure that a blocked screen is not the reason why the press goes unheard.
    screen->setInteractionBlocked(false);
    entry->endAction(true);
    entry->press();
    EXPECT_EQ(presses, 0);
}
