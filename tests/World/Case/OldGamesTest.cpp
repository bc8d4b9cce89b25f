#include <random>
#include <set>

#include "Case/stageIds.h"
#include "Case/storyOrder.h"
#include "Player/storedValues.h"
#include "World/Case/CaseTest.h"

using namespace vorlane;

namespace {

using Tasks = std::set<int>;

// Games that were saved while their case was told in another order.
class OldGamesTest : public CaseTest {
protected:
    void open(const Tasks& done) {
        const int caseId = current().getId();
        player().getCaseStages(caseId, true)->removeAllObjects();
        for (const int id : done) player().getStageRecord(caseId, id, true);
        if (done.count(2)) putBool(player().getStageRecord(caseId, 1), "completed", true);
        current().open(false);
    }

    // Anything may have been done before the arrest, but what lies in a scene needs its search.
    Tasks drawGame() {
        Tasks done = {kStartNode}, hidden;
        for (Node* node : current().getChargeNode()->getTriggers()->as<Node>()) {
            const auto* search = dynamic_cast<InvestigateNode*>(node);
            if (node->isTask() && _random() % 2) done.insert(node->getId());
            else if (search) hidden.insert(search->getKeyItems().begin(), search->getKeyItems().end());
        }
        for (const int id : hidden) done.erase(id);
        return done;
    }

    // What he has found stays found, but for what lies in a chapter that is for sale.
    void expectFound(const Tasks& done) {
        for (const int id : done) {
            const auto* chapter = storyOrder::getChapterOf(&node(id));
            const bool isSold = CurrentCity::isPremiumCity(CurrentCity::getCityIdOfCase(current().getId())) && chapter->getState() != NodeState::Done;
            EXPECT_TRUE(isSold || node(id).getState() == NodeState::Done) << id;
        }
    }

    // He is asked only for what is missing, and for that once.
    void playOn(Tasks done) {
        while (current().isOpened() && !current().isEndCaseDone()) {
            const std::string tasks = getOpenTasks();
            const int task = std::atoi(tasks.c_str());
            ASSERT_TRUE(task && done.insert(task).second) << "open: " << tasks;
            perform(task);
        }
    }

private:
    std::mt19937 _random;  // the same games each time
};

}  // namespace

TEST_F(OldGamesTest, AreSolvedInTheNewOrder) {
    useShippedContent();
    for (const int caseId : {2, 3, 201, 202, 9001}) {
        openCase(caseId);
        std::vector<Tasks> games(100);
        for (Tasks& done : games) done = drawGame();
        for (const Tasks& done : games) {
            std::string trace = "case " + std::to_string(caseId) + ", done:";
            for (const int id : done) trace += " " + std::to_string(id);
            SCOPED_TRACE(trace);
            player().saveTogether([&] {
                open(done);
                expectFound(done);
                playOn(done);
            });
            if (HasFatalFailure()) return;
        }
    }
}

// When a case has got another killer, he may have been arrested and let go before.
TEST_F(OldGamesTest, CanArrestSomebodyWhomTheyLetGo) {
    useShippedContent();
    openCase(9001);
    open({1, 1001, 80111, 301, 2, 80110, 80112, 80113});
    const int killer = current().getKiller()->getId();
    putInt(player().getStageRecord(9001, kAccusationNode, true), "already_accused", killer);
    current().open(false);
    EXPECT_FALSE(node<SuspectNode>(killer).isAccused());
}

// Footprints of the second case were found with the autopsy once, and are with a talk now, which may have been heard before.
TEST_F(OldGamesTest, HearOfWhatTheyWouldHaveBeenToldLater) {
    useShippedContent();
    for (const bool isOld : {false, true}) {
        openCase(2);
        open(isOld ? Tasks{1, 1001, 1002, 80214} : Tasks{1, 1001});
        log.take();
        perform(401);
        EXPECT_EQ(log.take().find("popup 506") != std::string::npos, isOld);
    }
}
