#include <map>
#include <vector>

#include "Case/stageIds.h"
#include "Case/storyOrder.h"
#include "Player/storedValues.h"
#include "World/Case/CaseTest.h"

using namespace vorlane;

namespace {

using Tasks = std::set<int>;
struct Task {
    Tasks after;
    int stars = 0;
};
using Order = std::map<int, Task>;

// How cases were told before their order changed, up to the arrest. Saved games still hold parts of it.
const std::multimap<int, Order> kOldOrders = {
    {2,
     {{1001, {{1}}},
      {401, {{1001}}},
      {301, {{1001}, 1}},
      {1002, {{1001}}},
      {306, {{1002}, 1}},
      {80210, {{301}, 1}},
      {80211, {{1002}, 1}},
      {80213, {{1001}}},
      {80214, {{1002}}},
      {777, {{401, 306, 80210, 80211, 80213, 80214}, 1}}}},
    {3,
     {{1001, {{1}}},
      {401, {{1001}}},
      {303, {{1001}, 1}},
      {304, {{1001}, 1}},
      {80310, {{304}, 1}},
      {1002, {{80310}}},
      {301, {{1002}, 1}},
      {302, {{1002}, 1}},
      {307, {{1002}, 1}},
      {2, {{401, 303, 301, 302, 307}, 1}},
      {1003, {{2}}},
      {305, {{1003}, 1}},
      {306, {{1003}, 1}},
      {308, {{1003}, 1}},
      {402, {{1003}}},
      {80311, {{1003}, 1}},
      {80312, {{80311}, 1}},
      {80313, {{305}, 1}},
      {777, {{306, 308, 402, 80312, 80313}, 1}}}},
    {201,
     {{1001, {{1}}},
      {401, {{1001}}},
      {301, {{1001}, 1}},
      {80110, {{1001}}},
      {80111, {{301, 80110}}},
      {80112, {{80111}, 1}},
      {777, {{401, 80112}, 1}}}},
    {201,
     {{1001, {{1}}},
      {401, {{1001}}},
      {301, {{1001}, 1}},
      {80110, {{1001}}},
      {80111, {{1001}, 1}},
      {80112, {{1001}}},
      {777, {{401, 301, 80110, 80111, 80112}, 1}}}},
    {202,
     {{1001, {{1}}},
      {401, {{1001}}},
      {301, {{1001}, 1}},
      {80210, {{1001}}},
      {80211, {{80210}}},
      {80212, {{301, 80211}, 1}},
      {777, {{401, 80212}, 1}}}},
    {202,
     {{1001, {{1}}},
      {80212, {{1001}}},
      {80211, {{80212}}},
      {1002, {{80211}}},
      {401, {{1002}}},
      {301, {{1002}, 1}},
      {80210, {{1002}, 1}},
      {777, {{401, 301, 80210}, 1}}}},
    {9001, {{1001, {{1}}}, {301, {{1001}, 1}}, {80110, {{1001}}}, {2, {{301, 80110}}}, {80111, {{2}}}, {80112, {{80111}, 1}}, {777, {{80112}, 1}}}},
    {9001, {{1001, {{1}}}, {80110, {{1001}}}, {80112, {{80110}, 1}}, {2, {{80112}}}, {80111, {{2}}}, {301, {{80111}, 1}}, {777, {{301}, 1}}}},
};

bool contains(const Tasks& tasks, const Tasks& each) { return std::includes(tasks.begin(), tasks.end(), each.begin(), each.end()); }

// Whatever a player can have done when he leaves.
std::set<Tasks> listSavedGames(const Order& order) {
    std::set<Tasks> games = {{1}};
    std::vector<Tasks> open = {{1}};
    while (!open.empty()) {
        const Tasks done = open.back();
        open.pop_back();
        for (const auto& [id, task] : order) {
            Tasks next = done;
            if (contains(done, task.after) && next.insert(id).second && games.insert(next).second) open.push_back(next);
        }
    }
    return games;
}

class OldGamesTest : public CaseTest {
protected:
    void open(const Tasks& done, bool isFirstChapterOver) {
        const int caseId = current().getId();
        player().getCaseStages(caseId, true)->removeAllObjects();
        for (const int id : done) player().getStageRecord(caseId, id, true);
        if (isFirstChapterOver) putBool(player().getStageRecord(caseId, 1), "completed", true);
        current().open(false);
    }

    // What he has found stays found, but for what lies in a chapter that is for sale.
    void expectFound(const Tasks& done) {
        for (const int id : done) {
            const auto* chapter = storyOrder::getChapterOf(&node(id));
            const bool isSold = CurrentCity::isPremiumCity(CurrentCity::getCityIdOfCase(current().getId())) && chapter->getState() != NodeState::Done;
            EXPECT_TRUE(isSold || node(id).getState() == NodeState::Done) << id;
        }
    }

    // Answers how many stars it costs.
    int playOn(const Tasks& done) {
        int stars = 0;
        while (current().isOpened() && !current().isEndCaseDone()) {
            const std::string tasks = getOpenTasks();
            const int task = std::atoi(tasks.c_str());
            if (!task || done.count(task)) {
                ADD_FAILURE() << "open: " << tasks;
                break;
            }
            stars += node(task).getStarCost();
            perform(task);
        }
        return stars;
    }
};

}  // namespace

// They are asked only for what is missing, and the stars that their scenes have brought are enough.
TEST_F(OldGamesTest, AreSolvedInTheNewOrder) {
    useShippedContent();
    for (const auto& [caseId, order] : kOldOrders) {
        openCase(caseId);
        for (const Tasks& done : listSavedGames(order)) {
            std::string trace = "case " + std::to_string(caseId) + ", done:";
            int stars = 0;
            for (const int id : done) {
                trace += " " + std::to_string(id);
                if (id != 1) stars += order.at(id).stars;
            }
            SCOPED_TRACE(trace);
            player().saveTogether([&] {
                const bool isFirstChapterOver = order.count(2) && contains(done, order.at(2).after);
                open(done, isFirstChapterOver);
                expectFound(done);
                EXPECT_TRUE(!isFirstChapterOver || node(2).getState() != NodeState::Locked);  // it has been paid
                stars += playOn(done);
            });
            EXPECT_LE(stars, CurrentCity::getTotalStarsOfCase(caseId));
        }
    }
}

// When a case has got another killer, he may have been arrested and let go before.
TEST_F(OldGamesTest, CanArrestSomebodyWhomTheyLetGo) {
    useShippedContent();
    openCase(9001);
    open({1, 1001, 80111, 301, 2, 80110, 80112, 80113}, true);
    const int killer = current().getKiller()->getId();
    putInt(player().getStageRecord(9001, kAccusationNode, true), "already_accused", killer);
    current().open(false);
    EXPECT_FALSE(node<SuspectNode>(killer).isAccused());
}

// The second case told of the rope at the harbour once, and tells of it after the autopsy now.
TEST_F(OldGamesTest, DoNotHearTwiceOfWhatTheyHaveFound) {
    useShippedContent();
    for (const bool isOld : {false, true}) {
        openCase(2);
        open(isOld ? Tasks{1, 1001, 502} : Tasks{1, 1001}, false);
        log.take();
        perform(401);
        EXPECT_EQ(log.take().find("popup 502") == std::string::npos, isOld);
    }
}

// Footprints of the second case were found with the autopsy once, and are with a talk now, which may have been heard before.
TEST_F(OldGamesTest, HearOfWhatTheyWouldHaveBeenToldLater) {
    useShippedContent();
    for (const bool isOld : {false, true}) {
        openCase(2);
        open(isOld ? Tasks{1, 1001, 1002, 80214} : Tasks{1, 1001}, false);
        log.take();
        perform(401);
        EXPECT_EQ(log.take().find("popup 506") != std::string::npos, isOld);
    }
}
