/*
 * Sends two fingers through the touch dispatcher to a layer and checks that its scale follows
 * their distance, even while one of them rests.
 */
#include "Widget/LayerPanZoom.h"

#include "cocos2d/cocos2d.h"
#include "support/Canvas.h"

using namespace vorlane;

using LayerPanZoomTest = Canvas;

TEST_F(LayerPanZoomTest, AFingerThatRestsMovesNothing) {
    using Phase = CCTouchDispatcher::Phase;
    constexpr int kThumb = 1, kIndex = 2;
    LayerPanZoom* picture = LayerPanZoom::create();
    CCTouchDispatcher& dispatcher = *CCDirector::sharedDirector()->getTouchDispatcher();
    dispatcher.addStandardDelegate(picture, 0);
    dispatcher.handleFingers(Phase::Began, {{kThumb, {400, 400}}, {kIndex, {600, 400}}});
    dispatcher.handleFingers(Phase::Moved, {{kThumb, {410, 400}}, {kIndex, {710, 400}}});
    // The first move leaves the fingers 300 apart, the last one 450, and 450 / 300 is 1.5.
    for (const float x : {760.0f, 810.0f, 860.0f}) dispatcher.handleFingers(Phase::Moved, {{kIndex, {x, 400}}});
    EXPECT_NEAR(picture->getScale(), 1.5f, 0.001f) << "as the distance of the fingers";

    picture->setZoomEnabled(false);
    const CCPoint place = picture->getPosition();
    // Without zoom, one moving finger of two may not shift the picture either.
    dispatcher.handleFingers(Phase::Moved, {{kIndex, {900, 400}}});
    EXPECT_EQ(picture->getPosition(), place);
    // The dispatcher is shared, and both fingers are still down.
    dispatcher.cancelAllTouches();
}
