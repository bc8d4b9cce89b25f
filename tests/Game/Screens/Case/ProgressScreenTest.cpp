/*
 * Checks what the end of a task pays and when the medal of a case is won. A test sets the reward
 * rules and opens the case; getCoinsFor() then performs a task, makes its progress screen and
 * returns the difference in coins.
 */
#include "Screens/Progress/ProgressScreen.h"
#include "World/Case/CaseTest.h"

using namespace vorlane;

namespace {

// Two tasks, the second of which ends the chapter.
const char* const kGraph = R"({"start": 1, "partner": 1, "nodes": {
  "1": {"type": "chapter", "weight_sum": 4}, "2": {"type": "chapter"},
  "1011": {"type": "stage", "preset": 0}, "1012": {"type": "stage", "preset": 0},
  "1001": {"type": "investigate", "stage": 1011, "weight": 1}, "1002": {"type": "investigate", "stage": 1012, "weight": 3},
  "777": {"type": "charge", "killer": 601, "victim": 501, "weapon": 501, "evidence": []}, "501": {"type": "evidence"}, "601": {"type": "suspect"}},
 "graph": {"1001": {"triggered_by": [1]}, "1002": {"triggered_by": [1001]}, "501": {"triggered_by": [1]}, "601": {"triggered_by": [1]},
  "777": {"triggered_by": [1002]}, "2": {"triggered_by": [777]}}})";

class ProgressScreenTest : public CaseTest {
protected:
    // What the end of a task pays.
    int getCoinsFor(int task) {
        const int before = player().getCoins();
        perform(task);
        // Making the screen is what pays, so it need not be added to a scene.
        ProgressScreen::create(&node(task));
        return player().getCoins() - before;
    }
};

}  // namespace

TEST_F(ProgressScreenTest, PaysMoreForTheLastTaskOfAChapter) {
    // The chapter has two rewards in coins, but only the first is paid on top of that for the
    // task: 50 + 500 = 550, without the 9.
    setRules(R"({"presets": {"0": [10, 10, 10, 10, 10]}, "end_task_rewards": [{"type": "coins", "quantity": 50}],
        "end_chapter_rewards": [{"type": "xp", "quantity": 7}, {"type": "coins", "quantity": 500}, {"type": "coins", "quantity": 9}]})");
    openCase(2, kGraph);
    leaveTutorial();
    EXPECT_EQ(getCoinsFor(1001), 50);
    EXPECT_EQ(player().getCaseMedal(2), 0);
    EXPECT_EQ(getCoinsFor(1002), 550);
    EXPECT_EQ(player().getCaseMedal(2), 1);
}

TEST_F(ProgressScreenTest, PaysNothingWithoutBothRules) {
    // The rule for the end of a chapter is missing, so even the 50 coins for the task are not
    // paid.
    setRules(R"({"presets": {"0": [10, 10, 10, 10, 10]}, "end_task_rewards": [{"type": "coins", "quantity": 50}]})");
    openCase(2, kGraph);
    EXPECT_EQ(getCoinsFor(1001), 0);
}
