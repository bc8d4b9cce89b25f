/*
 * Drags the mouth of a hose over the clue and counts the dirt that is still visible. The fixture
 * starts the game at once and remembers the dirt that can be seen then. Sucked in dirt turns
 * invisible but stays in the list, so a test compares counts before and after a touch.
 */
#include "Screens/Minigames/MGCleanerBag.h"
#include "Screens/Minigames/MGCleanerCable.h"
#include "Screens/Minigames/MGCleanerDirt.h"

#include "Game/Screens/Minigames/ClueGameTest.h"

using namespace vorlane;

class MGCleanerTest : public ClueGameTest {
protected:
    MGCleanerTest() {
        start(R"("mode": "cleaner_1_0", "additional_resource": ["c3_dial", "c3_dust"], "cleaner_params": {"density": 140, "weight": 0.2})");
        cable = findAll<MGCleanerCable>(screen).front();
        for (MGCleanerDirt* one : findAll<MGCleanerDirt>(screen)) {
            if (one->isVisible()) dirt.push_back(one);
        }
    }

    // The cable's position is in the space of its parent, while touches need points of the window.
    CCPoint getMouth() const { return cable->getParent()->convertToWorldSpace(cable->getPosition()); }
    void moveTo(const CCPoint& point, float seconds) {
        touch(Phase::Moved, point);
        run(seconds);
    }
    int countLeft() const {
        return static_cast<int>(std::count_if(dirt.begin(), dirt.end(), [](MGCleanerDirt* one) { return one->isVisible(); }));
    }

    MGCleanerCable* cable;
    std::vector<MGCleanerDirt*> dirt;  // on the clue
};

TEST_F(MGCleanerTest, IsWonWhenAllDirtIsInTheBag) {
    EXPECT_GT(dirt.size(), 2000u);
    const CCSize window = CCDirector::sharedDirector()->getWinSize();
    touch(Phase::Began, getMouth());
    // Sweeps in stops 150 apart, each held for 0.35 seconds. One sweep may leave dirt behind, so
    // there are up to four, and they end early when nothing is left.
    for (int round = 0; round < 4 && countLeft() > 0; ++round) {
        for (float y = -100; y < window.height + 100; y += 150) {  // beyond the edges, too
            for (float x = 700; x < window.width + 100; x += 150) moveTo({x, y}, 0.35f);
        }
    }
    // Comes before the count, because it runs the game for six more seconds.
    EXPECT_TRUE(isWon());
    EXPECT_EQ(countLeft(), 0);
    EXPECT_NEAR(findAll<MGCleanerBag>(screen).front()->getLevel(), 1, 0.05f);
}

TEST_F(MGCleanerTest, SucksWhileItIsHeld) {
    const std::size_t all = dirt.size();
    touch(Phase::Began, {300, 300}, 2);  // not on the tube
    run(1);
    EXPECT_EQ(countLeft(), static_cast<int>(all));
    touch(Phase::Began, getMouth());
    run(1);
    const int left = countLeft();
    EXPECT_LT(left, static_cast<int>(all));
    touch(Phase::Ended, getMouth());
    run(1);
    EXPECT_EQ(countLeft(), left);
    touch(Phase::Began, getMouth());
    // The finger still holds the tube when the screen goes. Its end, sent afterwards, has to be
    // borne.
    screen->removeFromParent();
    touch(Phase::Ended, {500, 500});
}

// Who jerks the hose about at the edge and lets go within a few frames throws dirt past it.
TEST_F(MGCleanerTest, NoDirtGetsOutOfReach) {
    const float right = CCDirector::sharedDirector()->getWinSize().width;
    for (int jerk = 0; jerk < 200; ++jerk) {
        touch(Phase::Began, getMouth());
        // Spreads the jerks up to 240 from the right edge, for one to four frames. Jerk 5 goes to
        // 200 from the edge at y 100 + 185 = 285 and lasts 2/60 of a second.
        moveTo({right - static_cast<float>(jerk % 7 * 40), static_cast<float>(100 + jerk * 37 % 1200)}, static_cast<float>(1 + jerk % 4) / 60);
        touch(Phase::Ended, getMouth());
        run(1.5f);
    }
    const auto isOutside = [=](MGCleanerDirt* one) {
        return one->isVisible() && one->getParent()->convertToWorldSpace(one->getPosition()).x > right + 1;
    };
    EXPECT_EQ(std::count_if(dirt.begin(), dirt.end(), isOutside), 0);
}
