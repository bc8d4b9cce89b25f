/*
 * Feeds clicks with chosen pauses and places into a click series and checks which of them belong
 * together, which are dropped as repeats and which count as too early for something that has just
 * appeared. Time passes only through `update`, so the tests need no waiting. The fixture keeps one
 * series for a whole test, and each click builds on those before it.
 */
#include "cocos2d/touches/CCClickSeries.h"

#include <gtest/gtest.h>

#include "cocos2d/cocos2d.h"

using namespace cocos2d;

namespace {

class ClickSeries : public testing::Test {
protected:
    // The pause runs from press to press, since the 0.08 seconds of the press are taken off first.
    // `isHeard` is read right after `begin`, before the touch goes on to `endX`.
    RefPtr<CCTouch> click(float pause, float x = 100, float endX = 100) {
        constexpr float kPress = 0.08f;
        auto touch = RefPtr<CCTouch>::adopt(new CCTouch);
        clicks.update(pause - kPress);
        touch->setTouchInfo(0, x, 100);
        clicks.begin(*touch);
        isHeard = !clicks.isDropped(*touch);
        clicks.update(kPress);
        touch->setTouchInfo(0, endX, 100);
        clicks.goOn(*touch);
        return touch;
    }
    // When the first of many clicks at this pace gets through, in seconds; or 0.
    template <class GetsThrough>
    float clickOn(float pace, GetsThrough getsThrough) {
        for (float time = pace; time < 10; time += pace) {
            if (getsThrough(click(pace))) return time;
        }
        return 0;
    }

    CCClickSeries clicks;
    bool isHeard = false;
};

constexpr float kPaces[] = {0.15f, 0.25f, 0.35f, 0.45f};

}  // namespace

TEST_F(ClickSeries, GoesOnAtOnePlaceWithoutPause) {
    // Ten points aside or half a second later is still series 1; 40 points aside or 0.6 seconds
    // later starts another. The drag ends at 200, yet a click there is series 4.
    const struct {
        const char* what;
        float pause, x, endX;
        int series;
    } cases[] = {
        {"first", 1, 100, 100, 1},    {"at once", 0.2f, 110, 110, 1}, {"goes on", 0.5f, 100, 100, 1},      {"elsewhere", 0.2f, 140, 140, 2},
        {"later", 0.6f, 140, 140, 3}, {"drag", 0.2f, 140, 200, 3},    {"after a drag", 0.2f, 200, 200, 4},
    };
    for (const auto& c : cases) EXPECT_EQ(click(c.pause, c.x, c.endX)->getSeries(), c.series) << c.what;
    clicks.startAnew();
    EXPECT_EQ(click(0.2f, 200)->getSeries(), 5);
}

TEST_F(ClickSeries, ADoubleClickCountsOnceAndWhoClicksOnGetsOn) {
    const struct {
        float pace;
        int counted;  // of six
        double frame = 1.0 / 60;
    } cases[] = {{0.15f, 2}, {0.25f, 3}, {0.45f, 3}, {0.5f, 6}, {0.5f, 3, 0.1}};
    for (const auto& c : cases) {
        double time = 0;
        // Each reading moves the clock by one frame, so three loops let the director measure this
        // frame time. With slow frames of 0.1 seconds, clicks at a pace of 0.5 count three times
        // instead of six.
        CCDirector::sharedDirector()->setClock([&] { return time += c.frame; });
        for (int i = 0; i < 3; ++i) CCDirector::sharedDirector()->mainLoop();
        clicks.update(1);
        int counted = 0;
        for (int i = 0; i < 6; ++i) {
            click(c.pace);
            if (!isHeard) continue;
            ++counted;
            clicks.dropRepeats();
        }
        EXPECT_EQ(counted, c.counted) << c.pace;
    }
    // The clock refers to locals of the loop above and has to go before the next reading.
    CCDirector::sharedDirector()->setClock(nullptr);
    CCDirector::sharedDirector()->mainLoop();
}

TEST_F(ClickSeries, IsNotMeantForWhatComesUnderTheFinger) {
    for (const float pace : kPaces) {
        clicks.update(1);
        click(1);
        const CCClickSeries::Moment arrival = clicks.getNow();
        // The first click after 1.5 seconds may come up to a pace late: at 0.35 the clicks fall on
        // 1.4 and 1.75.
        EXPECT_NEAR(clickOn(pace, [&](CCTouch* touch) { return !clicks.isNew(arrival, *touch, false); }), 1.5f, pace + 0.1f);
        EXPECT_EQ(clickOn(pace, [&](CCTouch* touch) { return !clicks.isNew(arrival, *touch, true); }), 0) << "it decides something";
        EXPECT_FALSE(clicks.isNew(arrival, *click(0.6f), true)) << "after a pause";
    }
}

TEST_F(ClickSeries, IsNotMeantForWhatHasLainBelow) {
    // Taken once, before the first click, so here it is `changeStage` that makes the old arrival
    // count as new.
    const CCClickSeries::Moment arrival = clicks.getNow();
    for (const float pace : kPaces) {
        click(1);
        clicks.changeStage();
        EXPECT_NEAR(clickOn(pace, [&](CCTouch* touch) { return !clicks.isNew(arrival, *touch, false); }), 1.5f, pace + 0.1f);
        EXPECT_TRUE(clicks.isNew(arrival, *click(pace), true));
        EXPECT_FALSE(clicks.isNew(arrival, *click(0.2f, 500), true)) << "elsewhere";
    }
}
