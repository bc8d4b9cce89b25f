/*
 * Shows leader boards to a player with three teammates and checks which podium place he is crowned
 * for, whom he has passed and that the end is told once. The teammates live in the shared
 * FriendManager, so the fixture sets them up and takes them away again.
 */
#include "Screens/StageOver/LeaderBoard.h"

#include "Managers/Social/FriendManager.h"
#include "World/WidgetTest.h"

using namespace vorlane;

class LeaderBoardTest : public WidgetTest, public LeaderBoardDelegate {
protected:
    LeaderBoardTest() {
        CCArray* teammates = CCArray::create();
        for (const char* person :
             {R"({"id": "a", "first_name": "Ann"})", R"({"id": "b", "first_name": "Ben"})", R"({"id": "c", "first_name": "Cora"})"}) {
            teammates->addObject(parse(person));
        }
        FriendManager::getInstance()->setTeammates(teammates, false);
    }
    ~LeaderBoardTest() override { FriendManager::getInstance()->forgetTeammates(); }

    LeaderBoard* show(const std::string& scores, int scoreBefore) {
        // Starting from zero lets a test show several boards and still expect one end from each.
        ends = 0;
        LeaderBoard* board = add(LeaderBoard::create(parse(scores), scoreBefore));
        board->setDelegate(this);
        board->show();
        return board;
    }
    void onLeaderBoardFinished() override { ++ends; }

    int ends = 0;
};

TEST_F(LeaderBoardTest, CrownsWhoeverClimbsIntoTheFirstThree) {
    // "gone" belongs to no teammate. If its 900 counted, a player with 500 would not come first.
    constexpr const char* kOthers = R"("a": 400, "b": 300, "c": 200, "gone": 900)";
    const struct {
        int before, score, crown;
        std::size_t passed;
    } plays[] = {
        {0, 500, 0, 3}, {0, 250, 2, 1}, {0, 100, -1, 0}, {250, 350, 1, 1}, {350, 360, -1, 0}, {350, 100, -1, 0}, {0, 400, 0, 3},
    };
    for (const auto& play : plays) {
        LeaderBoard* board = show(std::string("{") + kOthers + ", \"0\": " + std::to_string(play.score) + "}", play.before);
        run(5);
        EXPECT_EQ(ends, 1) << play.score;
        EXPECT_EQ(board->getPodiumIndex(), play.crown) << play.score;
        EXPECT_EQ(board->getPassedUsers().size(), play.passed) << play.score;
    }
}

TEST_F(LeaderBoardTest, EndsOnceAlsoWhenItIsSkippedOrEmpty) {
    LeaderBoard* board = show(R"({"a": 400, "b": 300, "0": 500})", 0);
    run(0.8f);
    EXPECT_TRUE(board->hasPendingSteps());
    board->finishSteps();
    run(3);
    EXPECT_EQ(ends, 1);
    // With no teammate on the board there is nobody to pass, yet the end must still be told.
    show(R"({"0": 500})", 0);
    run(1);
    EXPECT_EQ(ends, 1);
}
