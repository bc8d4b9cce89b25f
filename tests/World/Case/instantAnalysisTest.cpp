/*
 * Checks that an instant analysis goes to the sample it was bought for, even if the game restarts
 * between purchase and delivery, and that a further delivery ends the other analysis that is still
 * running.
 */
#include "Case/instantAnalysis.h"

#include "World/Case/CaseTest.h"

using namespace vorlane;

using InstantAnalysisTest = CaseTest;

TEST_F(InstantAnalysisTest, EndsTheAnalysisThatWasPaid) {
    leaveTutorial();
    openCase(2, R"({"start": 1, "nodes": {"1": {"type": "chapter"}, "401": {"type": "sample", "mode": "dataBase", "analysis_time": 60},
        "402": {"type": "sample", "mode": "blood", "analysis_time": 600}}, "graph": {"401": {"triggered_by": [1]}, "402": {"triggered_by": [1]}}})");
    EXPECT_FALSE(instantAnalysis::canDeliver());  // a purchase that comes late waits for the next analysis
    node<SampleNode>(401).startAnalysis();
    node<SampleNode>(402).startAnalysis();
    // Bought for the sample that was started last, so that a delivery to the first one in line
    // would show.
    instantAnalysis::buy(&node<SampleNode>(402), nullptr);
    reopen();
    // Fetched anew, since reopen() has loaded the city and its case again.
    auto &first = node<SampleNode>(401), &second = node<SampleNode>(402);
    EXPECT_TRUE(instantAnalysis::canDeliver());
    instantAnalysis::deliver();
    EXPECT_EQ(second.getState(), NodeState::ResultReady);
    EXPECT_EQ(first.getState(), NodeState::Analysing);
    instantAnalysis::deliver();  // one from an earlier start of the program
    EXPECT_EQ(first.getState(), NodeState::ResultReady);
    EXPECT_FALSE(instantAnalysis::canDeliver());
}
