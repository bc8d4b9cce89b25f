/*
 * Plays rows of photos of which one is right, choosing by a tap on a photo or on its letter.
 * getPhoto() and getLetter() search the screen anew at each call, because photos move and rows
 * follow each other; a point kept from before is good only while its row lies still.
 */
#include "Screens/Minigames/MGFindTheSame.h"

#include "Game/Screens/Minigames/ClueGameTest.h"
#include "Widget/ControlButton.h"

using namespace vorlane;

class MGFindTheSameTest : public ClueGameTest {
protected:
    void startSets(const std::string& sets) {
        start(R"("mode": "findTheSame_watch_0", "view_resource": "c3_watch", "additional_resource": ["c3_marks"], "find_the_same_params": )" + sets);
    }
    // Of the present row; each photo is followed by its letter.
    CCPoint getPhoto(std::size_t index) {
        // Photos and letters take turns among the buttons: photo 1 is button 2 and its letter is
        // button 3.
        const std::vector<ControlButton*> buttons = findAll<ControlButton>(screen);
        return buttons.at(index * 2)->getPosition();
    }
    CCPoint getLetter(std::size_t index) {
        const ControlButton* letter = findAll<ControlButton>(screen).at(index * 2 + 1);
        return letter->convertToWorldSpace({letter->getContentSize().width / 2, letter->getContentSize().height / 2});
    }

    static constexpr const char* kOwls = R"([{"name": "c3_owl_2"}, {"name": "c3_owl_1", "is_solution": true}, {"name": "c3_owl_3"}])";
    static constexpr const char* kWheels = R"([{"name": "c3_wheel_1", "is_solution": true}, {"name": "c3_wheel_2"}])";
};

TEST_F(MGFindTheSameTest, IsWonWithTheRightPhotoOfEachRow) {
    startSets(std::string("[") + kOwls + R"(, [{"name": "c3_owl_4"}], )" + kWheels + "]");  // one row has no solution: it is left out
    tap(getPhoto(0));
    run(3);
    EXPECT_LT(getPhoto(0).y, 0);  // wrong
    tap(getPhoto(1));
    // Less time would leave getLetter() with the buttons of the row that is just going.
    run(3.4f);  // the next row lies there
    tap(getLetter(0));
    EXPECT_TRUE(isWon());
    closePopups();
    EXPECT_EQ(clue->getState(), NodeState::Done);
}

TEST_F(MGFindTheSameTest, AFingerThatLeavesAPhotoChoosesNothing) {
    startSets(std::string("[") + kOwls + "]");
    const CCPoint right = getPhoto(1), wrong = getPhoto(0);
    drag(right, {1024, 1000});
    touch(Phase::Began, wrong, 1);
    // The first finger still holds the wrong photo, so even a whole tap on the right one chooses
    // nothing. The first is then cancelled, which is no choice either.
    touch(Phase::Began, right, 2);  // one at a time
    touch(Phase::Ended, right, 2);
    touch(Phase::Cancelled, wrong, 1);
    EXPECT_FALSE(isWon());
    EXPECT_GT(getPhoto(0).y, 0);
    tap(right);
    EXPECT_TRUE(isWon());
}

TEST_F(MGFindTheSameTest, EndsAtOnceWithNothingToCompare) {
    startSets("[]");
    EXPECT_TRUE(isWon());
}
