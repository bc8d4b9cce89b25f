#include "Screens/Minigames/MGReveal.h"

#include "Game/Screens/Minigames/ClueGameTest.h"
#include "gaf/GAFAnimatedObject.h"

using namespace vorlane;

class MGRevealTest : public ClueGameTest {
protected:
    void startLevel(int level, int caseId = 3, int id = 303) {
        start(R"("mode": "reveal_clock_)" + std::to_string(level) + R"(", "additional_resource": ["c3_clock_scene", "c3_fingerprint"])", caseId, id);
        run(3);
        columns = level ? 9 : 8;
        rows = level ? 7 : 6;
    }
    CCPoint getCell(int index) const {
        const int column = index % columns, row = index / columns;
        return {1024 - 605 + (static_cast<float>(column) + 0.5f) * 1527 / static_cast<float>(columns),
                1536 - 223 - (static_cast<float>(row) + 0.5f) * 1198 / static_cast<float>(rows)};
    }
    std::size_t countFilms() { return findAll<GAFAnimatedObject>(screen).size(); }
    // True when the magnifier goes there.
    bool look(int cell) {
        const std::size_t before = countFilms();
        tap(getCell(cell));
        return countFilms() > before;
    }
    // Cell after cell, as far as the game allows it. Tells how many were looked into.
    int search() {
        int count = 0;
        for (int i = 0; i < columns * rows && !popups->getTopPopup(); ++i) {
            if (!look(i)) continue;
            ++count;
            isRecorded = clue->getState() == NodeState::Done;
            run(4);
        }
        return count;
    }

    int columns = 0, rows = 0;
    bool isRecorded = false;  // the clue, as soon as the player has touched the last cell
};

// Each miss closes a row or a column at least, and never the hidden one.
TEST_F(MGRevealTest, EveryMissLeadsCloser) {
    for (const int level : {0, 1, 0, 1}) {
        startLevel(level);
        int looks = search();
        if (level) looks += search();
        EXPECT_LE(looks, (columns + rows) * (level + 1));
        EXPECT_TRUE(isWon());
        EXPECT_TRUE(isRecorded);
        closePopups();
    }
}

TEST_F(MGRevealTest, TheFirstOneOfTheGameIsFoundAtTheThirdLook) {
    startLevel(0, 2, 306);
    EXPECT_LE(search(), 3);
    EXPECT_TRUE(isWon());
}

TEST_F(MGRevealTest, LooksIntoOneCellAtATime) {
    startLevel(0);
    tap({1024 - 610, 700});  // beside the grid
    EXPECT_EQ(countFilms(), 0u);
    touch(Phase::Began, getCell(0), 1);
    touch(Phase::Began, getCell(20), 2);
    touch(Phase::Began, getCell(40), 3);
    touch(Phase::Cancelled, getCell(0), 1);
    EXPECT_EQ(countFilms(), 0u);
    touch(Phase::Ended, getCell(20), 2);
    touch(Phase::Ended, getCell(40), 3);
    EXPECT_EQ(countFilms(), 1u);
    run(2);
    search();
    EXPECT_TRUE(isWon());
}
