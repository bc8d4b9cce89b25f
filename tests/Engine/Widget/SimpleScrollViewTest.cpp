/*
 * Moves a scroll view by finger, by wheel and by call, and checks where its content comes to rest.
 * The fixture is the view's delegate and counts ended touches and clicks. After a release the
 * motion goes on in updateNow, one step a call, so a test either checks single steps or calls
 * settle and looks at the end.
 */
#include "Widget/SimpleScrollView.h"

#include "cocos2d/cocos2d.h"
#include "support/Canvas.h"
#include "support/Finger.h"

using namespace vorlane;

namespace {

class ScrollTest : public Canvas, public SimpleScrollViewDelegate {
protected:
    // 400 x 400 in the lower left corner; its content may be 600 points further to the left.
    ScrollTest() {
        view->setDelegate(this);
        view->setHorizontalScroll(true, false, true, -600, 0);
        view->setVerticalLimits(true, 0, 0);
    }

    void scrollViewTouchEnded(SimpleScrollView*, const CCPoint&) override { ++ends; }
    void scrollViewClicked(SimpleScrollView*, const CCPoint&) override { ++clicks; }
    // Until it rests.
    void settle() {
        for (int i = 0; i < 300; ++i) view->updateNow();
    }

    RefPtr<SimpleScrollView> view = SimpleScrollView::create(nullptr, CCSize(400, 400));
    // Has to be declared after the view, from which it is built.
    Finger finger{view};
    int ends = 0, clicks = 0;
};

}  // namespace

TEST_F(ScrollTest, TellsATapFromADrag) {
    finger.press({200, 200});
    // 15 points are still a tap, so the content stays and the release clicks.
    finger.move({185, 200});
    EXPECT_EQ(view->getOffset().x, 0);  // not yet a drag
    finger.release();
    EXPECT_EQ(clicks, 1);
    view->resetOffset();
    finger.press({200, 200});
    finger.move({160, 230});
    // The whole way counts once it is a drag. The 30 points upwards are lost, as the vertical
    // limits are both 0.
    EXPECT_EQ(view->getOffset(), CCPoint(-40, 0));
    EXPECT_EQ(view->getContainerPosition(), CCPoint(-40, 0));
    finger.release();
    finger.press({200, 200});
    finger.breakOff();
    EXPECT_EQ(clicks, 1);
    // A touch that is broken off ends like the two released ones, but does not click.
    EXPECT_EQ(ends, 3);
    finger.press({200, 200});
    // The moves add up to far more than a drag needs, but the finger is never more than 5 points
    // from its start, and that is what counts.
    for (int i = 0; i < 20; ++i) finger.move({i % 2 ? 195.0f : 205.0f, 200});  // it trembles
    finger.release();
    EXPECT_EQ(clicks, 2);
    EXPECT_FALSE(finger.press({500, 200}));  // beside it
}

TEST_F(ScrollTest, CoastsOnAndSlowsDown) {
    finger.drag({300, 200}, {250, 200});
    // The last way is 50, so the speed starts at 1200 and the first step is 20 points; the next
    // has 1200 * 15 / 16 = 1125, or 18.75 points.
    view->updateNow();  // 24 times the last way in a second, a sixteenth less each step
    EXPECT_NEAR(view->getOffset().x, -50 - 1200 / 60.0f, 0.01f);
    view->updateNow();
    EXPECT_NEAR(view->getOffset().x, -70 - 1125 / 60.0f, 0.01f);
    settle();
    // Steps that shrink by a sixteenth add up to 16 times the first: 320 points, well within the
    // limit of -600.
    EXPECT_NEAR(view->getOffset().x, -50 - 1200 * 16 / 60.0f, 2);
}

TEST_F(ScrollTest, ResistsBeyondItsLimitsAndSpringsBack) {
    const float fullPull = CCDirector::sharedDirector()->getWinSize().width / 11;
    finger.press({100, 200});
    finger.move({100 + fullPull / 2, 200});
    // The content already lies at its right limit, so it follows with less than half of the
    // finger's way.
    EXPECT_NEAR(view->getOffset().x, fullPull / 2 * (1 - 0.505f), 0.01f);
    finger.release();
    settle();
    EXPECT_EQ(view->getOffset().x, 0);
}

TEST_F(ScrollTest, FollowsTheWheelAlthoughItTurnsFarBeyondTheEdge) {
    const CCDirector* director = CCDirector::sharedDirector();
    CCTouchDispatcher* dispatcher = director->getTouchDispatcher();
    dispatcher->addTargetedDelegate(view, 0, true);
    for (int i = 0; i < 8; ++i) {
        dispatcher->handleWheel(director->convertToUI({50, 200}), {0, -1});
        dispatcher->update(0.1f);
    }
    dispatcher->update(1);
    settle();
    // However much the wheel still had to give, the content rests exactly on its limit.
    EXPECT_EQ(view->getOffset().x, -600);
}

TEST_F(ScrollTest, RestsOnPages) {
    // The nearer page wins: -460 is 140 from -600 and 160 from -300, and -149 is just nearer to 0
    // than to -300.
    const struct {
        bool vertical, fromMinimum;
        float offset, rest;
    } cases[] = {
        {false, false, -350, -300}, {false, false, -460, -600}, {false, false, -149, 0}, {true, true, 270, 300}, {true, true, 100, 0},
    };
    view->setVerticalScroll(true, false, true, 0, 600);
    view->setHorizontalPaging(300, false);
    view->setVerticalPaging(300, true);
    for (const auto& c : cases) {
        view->setOffset(c.vertical ? CCPoint(0, c.offset) : CCPoint(c.offset, 0));
        settle();
        EXPECT_NEAR(c.vertical ? view->getOffset().y : view->getOffset().x, c.rest, 0.5f) << c.offset;
    }
}

TEST_F(ScrollTest, ScrollsToAPlaceUnlessAFingerHoldsIt) {
    view->scrollTo({-200, 0});
    settle();
    EXPECT_EQ(view->getContainerPosition(), CCPoint(-200, 0));
    finger.press({200, 200});
    // The finger is still down, so this call may not pull the content away from under it.
    view->scrollTo({0, 0});
    settle();
    EXPECT_EQ(view->getOffset().x, -200);
}

TEST_F(ScrollTest, HearsTouchesAgainAfterItWasDeafUnderTheFinger) {
    finger.press({200, 200});
    view->setTouchDisabled(true);
    // The view is deaf to this release, yet it has to forget the finger, or the next press would
    // not start a new drag.
    finger.release();
    view->setTouchDisabled(false);
    finger.press({200, 200});
    finger.move({150, 200});
    EXPECT_EQ(view->getOffset().x, -50);
}
