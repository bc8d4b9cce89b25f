/*
 * Plays the scratching game with simulated fingers and checks the percentage that it shows. The
 * constructor opens the game and finds its brush, and getPlace() turns points of the picture into
 * window points for the touches. A touch has to begin on the brush before moveTo() can drag it.
 */
#include "Screens/Minigames/MGScratchBrush.h"

#include "Game/Screens/Minigames/ClueGameTest.h"

using namespace vorlane;

class MGScratchTest : public ClueGameTest {
protected:
    MGScratchTest() {
        start(R"("mode": "scratch_1_0", "additional_resource": ["c3_notepad", "c3_notepad_writing"])");
        brush = findAll<MGScratchBrush>(screen).front();
    }

    // Of the window, for a point of the picture from its middle.
    CCPoint getPlace(const CCPoint& point) const { return brush->getParent()->convertToWorldSpace(point); }
    void moveTo(const CCPoint& point, int finger = 1) {
        touch(Phase::Moved, getPlace(point), finger);
        run(1 / 60.0f);
    }
    // Cuts out what stands between the first percent sign and the last space before it. Without
    // such a space rfind() gives npos, which wraps to 0 when 1 is added, so the text is read from
    // its start.
    std::string getPercent() const {
        const std::string texts = getTexts(screen);
        const std::size_t end = texts.find('%');
        return texts.substr(texts.rfind(' ', end) + 1, end - texts.rfind(' ', end) - 1);
    }

    MGScratchBrush* brush;
};

TEST_F(MGScratchTest, IsWonWhenThePictureHasComeToLight) {
    touch(Phase::Began, getPlace(brush->getPosition()));
    for (float y = -400; y <= 400; y += 40) {  // far beyond the edges, where the brush stays on the picture
        moveTo({-500, y});
        moveTo({500, y});
    }
    EXPECT_TRUE(isWon());
    EXPECT_EQ(getPercent(), "100");
    touch(Phase::Ended, getPlace({0, 0}));
    closePopups();
    EXPECT_EQ(clue->getState(), NodeState::Done);
}

TEST_F(MGScratchTest, ObeysTheFingerThatHoldsTheBrush) {
    const CCPoint start = brush->getPosition();
    touch(Phase::Began, getPlace({-200, 200}), 1);  // beside it
    moveTo({100, 100}, 1);
    EXPECT_EQ(getPercent(), "0");
    touch(Phase::Began, getPlace(start), 2);
    touch(Phase::Began, getPlace(start), 3);
    // Finger 2 already holds the brush, so finger 3 must not move it although it began on the same
    // spot.
    moveTo({-200, -200}, 3);
    EXPECT_EQ(brush->getPosition(), start);
    moveTo({100, 100}, 2);
    EXPECT_NE(brush->getPosition(), start);
    screen->removeFromParent();  // while it is held
    for (const int finger : {1, 2, 3}) touch(Phase::Ended, {500, 500}, finger);
}
