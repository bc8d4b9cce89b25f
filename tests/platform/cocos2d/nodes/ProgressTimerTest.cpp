/*
 * Checks which part of a 100 x 40 sprite a progress timer leaves visible, by comparing pixels with
 * a rectangle worked out by hand for each case. One timer serves the whole table, so its setters
 * must fully replace what the case before left.
 */
#include "cocos2d/nodes/CCProgressTimer.h"

#include "cocos2d/nodes/CCSprite.h"
#include "support/Canvas.h"

using namespace cocos2d;

namespace {

using ProgressTimerTest = Canvas;

TEST_F(ProgressTimerTest, ShowsAShareAroundItsMidpoint) {
    const struct {
        CCPoint midpoint, rate;
        float percentage;
        CCRect visible;
    } cases[] = {
        {{0, 0}, {1, 0}, 25, {0, 0, 25, 40}},         {{1, 0}, {1, 0}, 25, {75, 0, 25, 40}},  {{0, 0}, {0, 1}, 50, {0, 0, 100, 20}},
        {{0.5f, 0.5f}, {1, 1}, 50, {25, 10, 50, 20}}, {{0, 0}, {0.5f, 0}, 0, {0, 0, 50, 40}}, {{0, 0}, {1, 0}, 200, {0, 0, 100, 40}},
    };
    CCSprite* sprite = CCSprite::createWithTexture(makeTexture(100, 40, kWhite));
    sprite->setColor({255, 0, 0});
    CCProgressTimer* timer = CCProgressTimer::create(sprite);
    timer->setAnchorPoint({0, 0});
    for (const auto& test : cases) {
        SCOPED_TRACE(testing::Message() << test.midpoint.x << ", " << test.percentage);
        timer->setMidpoint(test.midpoint);
        timer->setBarChangeRate(test.rate);
        timer->setPercentage(test.percentage);
        const Picture picture = draw(timer);
        for (int y = 0; y < 40; y += 3) {
            for (int x = 0; x < 100; ++x) {
                // Tests the centre of the pixel, so no sample falls on an edge of the rectangle.
                const bool visible = test.visible.containsPoint(CCPoint(x + 0.5f, y + 0.5f));
                ASSERT_EQ(picture.at(x, y), visible ? kRed : kBlack) << x << ", " << y;
            }
        }
    }
}

}  // namespace
