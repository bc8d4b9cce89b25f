/*
 * Clears a heap of things off a table and checks that only a tap on the clue below wins, that each
 * finger holds its own thing and that a flung one glides on. startLevel() has to come first: it
 * collects the heap in the order of drawing, so the last thing lies on top. findGrip() and
 * clearTable() depend on that order.
 */
#include "Screens/Minigames/MGFind.h"

#include "Game/Screens/Minigames/ClueGameTest.h"
#include "Screens/Minigames/MGFindTrash.h"

using namespace vorlane;

class MGFindTest : public ClueGameTest {
protected:
    void startLevel(int level) {
        start(R"("mode": "find_c3gears_)" + std::to_string(level) + R"(", "additional_resource": ["c3_key"], "find_scale": 0.6)");
        heap = findAll<MGFindTrash>(screen);
        // It lies alone on the table, below the heap.
        key = static_cast<CCSprite*>(heap.front()->getParent()->getParent()->getChildren()->objectAtIndex(0));
    }
    // A place where the thing can be taken; far outside when others cover all of it.
    CCPoint findGrip(MGFindTrash* thing) {
        const CCRect box = thing->boundingBox();
        // Tries a grid of 20 by 20 points over the box: i = 45 is column 5 of row 2, a quarter of
        // the width and a tenth of the height.
        for (int i = 0; i < 400; ++i) {
            const CCPoint point(box.getMinX() + box.size.width * static_cast<float>(i % 20) / 20,
                                box.getMinY() + box.size.height * static_cast<float>(i / 20) / 20);
            // Searched from the back, so the first thing that is opaque here is the topmost, the
            // one a finger would get.
            const auto top = std::find_if(heap.rbegin(), heap.rend(), [&](MGFindTrash* other) { return other->isOpaqueAt(point); });
            if (top != heap.rend() && *top == thing && point.y > 0 && point.y < 1450) return point;
        }
        return {-1000, -1000};
    }
    void clearTable() {
        // From the top down, so that each thing dragged away uncovers those below before their
        // turn comes. One that is still covered all over is skipped.
        for (auto thing = heap.rbegin(); thing != heap.rend(); ++thing) {
            const CCPoint grip = findGrip(*thing);
            if (grip.x > -1000) drag(grip, {grip.x, grip.y - 1400});
        }
        run(2);
    }

    std::vector<MGFindTrash*> heap;
    CCSprite* key = nullptr;
};

TEST_F(MGFindTest, TheClueIsFoundBelowEveryHeap) {
    const std::size_t pieces[] = {25, 35, 50, 100};
    for (int level = 0; level < 4; ++level) {
        startLevel(level);
        EXPECT_EQ(heap.size(), pieces[level]);
        EXPECT_EQ(key->getOpacity(), 255);
        clearTable();
        tap(key->getPosition());
        EXPECT_TRUE(isWon()) << level;
        closePopups();
        EXPECT_EQ(clue->getState(), NodeState::Done);
    }
}

TEST_F(MGFindTest, OnlyATapOnTheClueWins) {
    startLevel(0);
    clearTable();
    const CCPoint place = key->getPosition();
    // Towards the farther side, so that 700 more stays on the table: from x 900 to 1600, from 1200
    // to 500.
    const float side = place.x < 1024 ? 1 : -1;
    drag(place, place + CCPoint(side * 700, 0));
    drag(place + CCPoint(side * 700, 0), place);
    touch(Phase::Began, place);
    touch(Phase::Cancelled, place);
    key->setPosition(place.x, 1500);  // below the top bar
    tap(key->getPosition());
    EXPECT_FALSE(isWon());
}

TEST_F(MGFindTest, EndsAtOnceWithNothingToFind) {
    start(R"("mode": "find_nothing_9")");
    EXPECT_TRUE(isWon());
}

TEST_F(MGFindTest, EveryFingerHoldsItsOwnThing) {
    startLevel(0);
    MGFindTrash *first = heap.back(), *second = heap[heap.size() - 2];
    first->setPosition(300, 300);
    second->setPosition(1700, 300);
    const CCPoint firstGrip = findGrip(first), secondGrip = findGrip(second);
    touch(Phase::Began, firstGrip, 1);
    touch(Phase::Began, secondGrip, 2);
    touch(Phase::Began, firstGrip, 3);  // it is taken
    touch(Phase::Moved, secondGrip + CCPoint(0, 100), 2);
    touch(Phase::Moved, firstGrip + CCPoint(50, 0), 1);
    touch(Phase::Moved, firstGrip + CCPoint(50, 9), 3);
    // Only the 50 of finger 1 count. Had finger 3 got hold of it too, its 9 upwards would show.
    EXPECT_LT(first->getPosition().getDistance({350, 300}), 0.1f);
    EXPECT_LT(second->getPosition().getDistance({1700, 400}), 0.1f);
    touch(Phase::Cancelled, firstGrip, 1);  // lets go, too
    EXPECT_EQ(first->getTouch(), nullptr);
    touch(Phase::Ended, firstGrip, 3);
    touch(Phase::Ended, secondGrip, 2);
}

TEST_F(MGFindTest, WhatIsFlungGlidesOnNineStepsMore) {
    startLevel(0);
    MGFindTrash* thing = heap.back();
    thing->setPosition(300, 300);
    const CCPoint grip = findGrip(thing);
    drag(grip, grip + CCPoint(20, 10));
    run(3);
    // The drag moves it by 20 and 10, and nine more steps of the same size follow: 300 + 10 * 20 =
    // 500 and 300 + 10 * 10 = 400.
    EXPECT_NEAR(thing->getPositionX(), 500, 1);
    EXPECT_NEAR(thing->getPositionY(), 400, 1);
    // A tap without a movement must not fling it again with the old speed.
    tap(findGrip(thing));
    run(1);
    EXPECT_NEAR(thing->getPositionX(), 500, 1);
}
