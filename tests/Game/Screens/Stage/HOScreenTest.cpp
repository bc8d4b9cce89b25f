/*
 * Plays a hidden object stage from the first tap to the saved score, then checks two helpers by
 * themselves: the counter of quick misses and the choice of the things to look for. The fixture
 * opens the stage as it is built, so each test begins with play under way and a full list of
 * items. Taps go to the places of the nodes, which have to be asked for again once the scene has
 * moved. Trophy data is read from the shared manager and belongs to the stage that is open.
 */
#include "Screens/Stage/HOScreen.h"

#include <algorithm>

#include "Game/Screens/Stage/StagePlayTest.h"
#include "Managers/Rewards/TrophyManager.h"
#include "Screens/Stage/Bars/HOItemScanner.h"
#include "Screens/Stage/Bars/HintPanel.h"
#include "Screens/Stage/Bars/StageBottomBar.h"
#include "Screens/Stage/HOItem.h"
#include "Screens/Stage/HOScene.h"
#include "Screens/Stage/MissCounter.h"
#include "Screens/Stage/Tilt.h"
#include "Screens/Stage/WrongTaps.h"
#include "Screens/Stage/sceneGoals.h"

using namespace vorlane;

class HOScreenTest : public StagePlayTest {
protected:
    HOItem* getItem(int index) const { return static_cast<HOItem*>(screen->getItems()->objectAtIndex(index)); }

    HOScreen* const screen = open<HOScreen>(3);
};

TEST_F(HOScreenTest, IsWonByFindingEverything) {
    ASSERT_EQ(screen->getItems()->count(), 6);
    EXPECT_TRUE(screen->isPlaying());
    run(2.5f);  // the hints fill up
    overlay::tap(screen->getBottomBar()->getHintPanel()->getPosition());
    run(1);

    // The references and the separate list keep the items in reach while the screen takes found
    // ones off its own list.
    std::vector<RefPtr<HOItem>> items;
    for (auto* item : screen->getItems()->as<HOItem>()) items.emplace_back(item);
    // Finding them in the order of their texts earns the alphabetical mark, which must not be set
    // before the last one is found.
    std::sort(items.begin(), items.end(), [](const HOItem* one, const HOItem* other) { return one->getText() < other->getText(); });
    for (HOItem* item : items) {
        EXPECT_TRUE(screen->isPlaying());
        EXPECT_FALSE(TrophyManager::getInstance()->getStageData()->alphabetical);
        tap(placeOf(item->getNode()));
        EXPECT_TRUE(item->isFound()) << item->getName();
    }
    EXPECT_FALSE(screen->isPlaying());
    EXPECT_TRUE(findBelow<StageOverScreen>(screen));
    EXPECT_TRUE(TrophyManager::getInstance()->getStageData()->alphabetical);

    const float share = static_cast<float>(screen->getElapsedTime()) / 60;
    // Half of the points for time are left after 60 seconds: 300000 / (1 + 1) = 150000. After 30
    // seconds it is 300000 / 1.25 = 240000. The division by 100 and the cast cut the result down
    // to full hundreds.
    const int timeScore = static_cast<int>(300000 / (share * share + 1) / 100) * 100;
    EXPECT_EQ(screen->getAccuracyScore(), 165000);
    // One hint was spent above, and the two that are left count towards the score.
    EXPECT_EQ(player().getStageScore(1, 1011).high, 165000 + timeScore + 2 * StageOutcome::kPointsPerHint);
}

TEST_F(HOScreenTest, CountsThePointsThatThePetFinds) {
    takePetAlong();
    std::vector<RefPtr<HOItem>> items;
    for (auto* item : screen->getItems()->as<HOItem>()) items.emplace_back(item);
    for (HOItem* item : items) tap(placeOf(item->getNode()));
    const auto* end = findBelow<StageOverScreen>(screen);
    ASSERT_TRUE(end);
    // What the pet brings is added to the saved score but is not part of the outcome's own total.
    EXPECT_EQ(player().getStageScore(1, 1011).high, end->getOutcome().getTotalScore() + 7000);
}

TEST_F(HOScreenTest, TakesWhatLiesBelowTheFingerBeforeItsNeighbour) {
    CCNode *lower = getItem(0)->getNode(), *upper = getItem(1)->getNode();
    const CCSize size = lower->getContentSize();
    // Half of both widths plus 10 puts the two side by side with a gap of 10 between them.
    upper->setPosition(lower->getPosition() + CCPoint((size.width + upper->getContentSize().width) / 2 + 10, 0));
    CCArray* both = CCArray::create();
    both->addObject(getItem(0));
    both->addObject(getItem(1));
    // Looks at a point that lies the given way to the right of the lower item's edge; a negative
    // way is inside it.
    const auto findBeside = [&](float way) {
        return screen->getScene()->findItemAt(lower->convertToWorldSpace({size.width + way, size.height / 2}), both);
    };
    EXPECT_EQ(findBeside(-5), getItem(0));
    // Inside the gap the nearer one wins: 2 from the edge leaves 8 to the other item, and 8 leaves
    // 2.
    EXPECT_EQ(findBeside(2), getItem(0));
    EXPECT_EQ(findBeside(8), getItem(1));

    upper->setPosition(lower->getPosition());  // one lies before the other
    // When both lie below the finger the smaller one is taken. Each gets to be the small one once,
    // so the order in the array cannot decide it.
    for (const int small : {0, 1}) {
        getItem(small)->getNode()->setContentSize({40, 40});
        getItem(1 - small)->getNode()->setContentSize({100, 100});
        EXPECT_EQ(screen->getScene()->findItemAt(placeOf(lower), both), getItem(small));
    }
}

TEST_F(HOScreenTest, ShakesTheFirstThingOfTheListForWhoeverFindsNothing) {
    run(10.5f);
    for (int i = 0; i < 6; ++i) EXPECT_EQ(getItem(i)->getNode()->isVisible(), i > 0) << i;  // a copy moves in its place
}

TEST_F(HOScreenTest, TellsPansFromTaps) {
    const CCPoint place = placeOf(getItem(0)->getNode());
    // A finger that moves 150 pans the scene and finds nothing, while one that slips by 90 still
    // counts as a tap.
    overlay::drag(place, place + CCPoint(150, 0));
    EXPECT_FALSE(getItem(0)->isFound());
    run(1);
    // The pan has moved the scene, so the old place no longer fits the item.
    const CCPoint newPlace = placeOf(getItem(0)->getNode());
    overlay::drag(newPlace, newPlace + CCPoint(90, 0));
    EXPECT_TRUE(getItem(0)->isFound());
}

TEST_F(HOScreenTest, CountsNoMistakeForADoubleClickOrASecondFinger) {
    const CCPoint first = placeOf(getItem(0)->getNode()), second = placeOf(getItem(1)->getNode()), nothing(1024, 1300), beside(1200, 1300);
    const struct {
        const char* what;
        std::vector<CCPoint> taps;
        float pause;
        int mistakes;  // in all
    } cases[] = {{"a find", {first, first, first}, 0.15f, 0}, {"a slow one", {second, second}, 0.45f, 0}, {"misses", {nothing, nothing}, 0.2f, 2}};
    for (const auto& c : cases) {
        for (const CCPoint& point : c.taps) {
            overlay::tap(point);
            run(c.pause);
        }
        EXPECT_EQ(findBelow<WrongTaps>(screen)->getChildrenCount(), c.mistakes) << c.what;
        run(0.6f);
    }
    // The two marks from the last case are still there, and the two fingers must not add to them.
    pinch(nothing, beside);
    EXPECT_EQ(findBelow<WrongTaps>(screen)->getChildrenCount(), 2);
}

TEST_F(HOScreenTest, ClosesForWhoeverGuesses) {
    const CCPoint nothing(1024, 1300);
    const HintPanel* hints = screen->getBottomBar()->getHintPanel();
    run(2.5f);  // they fill up
    const int hintsBefore = hints->getHintsLeft();
    // Six quick misses are what MissCounter asks for before the stage tilts.
    for (int i = 0; i < 6; ++i) tap(nothing);
    ASSERT_TRUE(findBelow<Tilt>(screen));
    EXPECT_EQ(TrophyManager::getInstance()->getStageData()->tilts, 1);
    // While tilted, the stage takes no hint, no tap on the list and no find. The same tap on the
    // item works again once the tilt is gone.
    overlay::tap(hints->getPosition());
    EXPECT_EQ(hints->getHintsLeft(), hintsBefore);
    overlay::tap(screen->getBottomBar()->getItemPosition(getItem(0)));
    EXPECT_FALSE(findBelow<HOItemScanner>(screen));
    tap(placeOf(getItem(0)->getNode()));
    EXPECT_FALSE(getItem(0)->isFound());
    run(3);
    EXPECT_FALSE(findBelow<Tilt>(screen));
    tap(placeOf(getItem(0)->getNode()));
    EXPECT_TRUE(getItem(0)->isFound());
}

TEST_F(HOScreenTest, CountsSecondsOfPlayAlone) {
    const int before = screen->getElapsedTime();
    screen->setPaused(true);
    run(3);
    // Time away is left out during a pause and counted in full during play.
    screen->onTimeAway(100);
    EXPECT_EQ(screen->getElapsedTime(), before);
    screen->setPaused(false);
    screen->onTimeAway(100);
    EXPECT_EQ(screen->getElapsedTime(), before + 100);
    screen->onTimeAway(1000);
    run(1);
    // The clock stops at 600, however long the player was away.
    EXPECT_EQ(screen->getElapsedTime(), 600);
    screen->stopPlay();
    // The play time for the trophies leaves out the time away, so it stays below 3 while the clock
    // stands at 600.
    EXPECT_LT(TrophyManager::getInstance()->getStageData()->playTime, 3);
}

TEST(MissCounter, WantsSixQuickOnes) {
    // Gives the answer to the last miss alone, so each list has to end with the miss that is in
    // question.
    const auto isTooMuch = [](std::initializer_list<int> times) {
        MissCounter counter;
        bool tooMuch = false;
        for (const int time : times) tooMuch = counter.add(time);
        return tooMuch;
    };
    EXPECT_TRUE(isTooMuch({0, 500, 1000, 1500, 2000, 2499}));
    // Six misses must fit into less than 2500: from 0 to 2499 they do, from 0 to 2500 they do not.
    EXPECT_FALSE(isTooMuch({0, 500, 1000, 1500, 2000, 2500}));
    EXPECT_FALSE(isTooMuch({0, 100, 200, 300, 400}));
    EXPECT_FALSE(isTooMuch({0, 100, 2200, 2300, 2400, 2500}));
    // The sixth miss is too much and empties the counter, so the seventh is the first of a new
    // row.
    EXPECT_FALSE(isTooMuch({0, 1, 2, 3, 4, 5, 6}));  // begins anew
}

class SceneGoalsTest : public GameTest {
protected:
    // Makes one item for each pair of class and node id. An id of -1 means that the item belongs
    // to no node of the case.
    CCArray* makeItems(std::initializer_list<std::pair<int, int>> classesAndNodes) {
        CCArray* items = CCArray::create();
        for (const auto& [itemClass, nodeId] : classesAndNodes) {
            HOItem::Record record;
            record.itemClass = itemClass;
            record.nodeId = nodeId;
            items->addObject(HOItem::create(record, "room"));
        }
        return items;
    }
};

TEST_F(SceneGoalsTest, TakeCluesAndHardThingsFirst) {
    CCArray* items = makeItems({{1, -1}, {1, -1}, {2, -1}, {2, -1}, {2, -1}, {3, -1}, {3, 301}, {0, -1}});
    std::map<int, int> counts;
    CCArray* goals = sceneGoals::choose(items, {2, 2, 1});
    // Items with a node are counted under 4, a number that no class here uses, to keep them apart
    // from the rest of class 3.
    for (auto* item : goals->as<HOItem>()) ++counts[item->getNodeId() >= 0 ? 4 : item->getItemClass()];
    // Of the five places, the clue and the other item of class 3 take two, class 2 takes two of
    // its three and class 1 gets the last.
    EXPECT_EQ(counts, (std::map<int, int>{{4, 1}, {3, 1}, {2, 2}, {1, 1}}));
    EXPECT_EQ(sceneGoals::choose(items, {9, 9, 9})->count(), 7);  // never decoration

    CCArray* crowd = CCArray::create();
    // The remainder by 7 skips the eighth item, the decoration, so all 80 entries could be chosen
    // and the limit of 60 alone decides.
    for (int i = 0; i < 80; ++i) crowd->addObject(items->objectAtIndex(i % 7));
    EXPECT_EQ(sceneGoals::choose(crowd, {60, 60, 60})->count(), 60);  // a race asks for all that there is room for
}

TEST_F(SceneGoalsTest, BringTheBodyForward) {
    CCArray* goals = makeItems({{1, -1}, {1, -1}, {1, -1}, {1, 401}});
    auto* body = static_cast<HOItem*>(goals->lastObject());
    sceneGoals::bringForward(goals, body, 2);
    // The body stood last, at index 3, and must now be among the first two.
    EXPECT_LT(goals->indexOfObject(body), 2);
}
