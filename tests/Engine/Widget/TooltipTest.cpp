/*
 * Puts tooltips into a bare layer that serves as the manager's container and steps the actions by
 * hand, so that slides and delays pass without real time. The tests check which tooltip stays when
 * targets or ids repeat, where it ends up, and when it leaves the layer.
 */
#include "Widget/Tooltip.h"

#include "Widget/ComicBubble.h"
#include "cocos2d/actions/CCActionList.h"
#include "cocos2d/cocos2d.h"
#include "support/Canvas.h"

using namespace vorlane;

namespace {

class TooltipTest : public Canvas {
protected:
    TooltipTest() {
        TooltipManager::getInstance()->setContainer(layer);
        layer->onEnter();
    }
    // The tooltips must leave the layer at once, without an animation, as the loop ends only when
    // no child is left.
    ~TooltipTest() override {
        while (layer->getChildrenCount() > 0) static_cast<Tooltip*>(layer->getChildren()->objectAtIndex(0))->hide(false);
        layer->onExit();
    }

    // Explains the target with a box of 200 x 100.
    Tooltip* explain(CCNode* target, const CCPoint& point, const std::string& id = "tip", int side = Tooltip::Above) {
        CCNode* box = CCNode::create();
        box->setContentSize(CCSize(200, 100));
        return Tooltip::create(box, point, id, Tooltip::Basic, side, 0, 40, target);
    }
    static void run(float seconds) {
        // Adding 0.5 rounds to whole frames: 0.25 seconds are 15 steps.
        for (int i = 0; i < static_cast<int>(seconds * 60 + 0.5f); ++i) CCActionList::stepAll(1 / 60.0f);
    }

    RefPtr<CCNode> layer = CCNode::create();
    RefPtr<CCNode> target = CCNode::create();
};

}  // namespace

TEST_F(TooltipTest, KeepsOneForATargetAndOneForAnId) {
    explain(target, {500, 300});
    explain(target, {500, 300}, "another");
    EXPECT_EQ(layer->getChildrenCount(), 1);
    const RefPtr<CCNode> other = CCNode::create();
    // This uses the id of the first tooltip for another target, and the one tooltip left must
    // belong to the new target.
    explain(other, {500, 300});
    ASSERT_EQ(layer->getChildrenCount(), 1);
    EXPECT_EQ(static_cast<Tooltip*>(layer->getChildren()->objectAtIndex(0))->getTarget(), other);
}

TEST_F(TooltipTest, SlidesOutOfItsPointAndStaysOnTheScreen) {
    const struct {
        int side;
        CCPoint way;
    } cases[] = {
        {Tooltip::Above, {0, 60}},
        {Tooltip::Below, {0, -60}},
        {Tooltip::Left, {-60, 0}},
        {Tooltip::Right, {60, 0}},
    };
    for (const auto& c : cases) {
        Tooltip* tooltip = explain(target, {500, 300}, "tip", c.side);
        const CCPoint start = tooltip->getPosition();
        run(0.25f);
        EXPECT_EQ(tooltip->getPosition() - start, c.way) << c.side;
        EXPECT_EQ(tooltip->getOpacity(), 255);
        // The next case explains the same target, so this tooltip has to go first.
        tooltip->hide(false);
    }
    const float right = CCDirector::sharedDirector()->getWinSize().width;
    Tooltip* atTheEdge = explain(target, {right - 100, 300});
    run(0.25f);
    // The tooltip is pushed 40 points to the left of its point at right - 100. The arrow moves 40
    // to the right in return, so it still shows the point.
    EXPECT_EQ(atTheEdge->getPositionX(), right - 140);
    const auto* bubble = static_cast<ComicBubble*>(atTheEdge->getChildren()->objectAtIndex(0));
    ASSERT_NE(bubble->getArrow(), nullptr);
    EXPECT_EQ(bubble->getArrow()->getPositionX(), 40);
}

TEST_F(TooltipTest, GoesAMomentAfterItsTargetIsLeftUnlessItComesBack) {
    RefPtr<Tooltip> tooltip = explain(target, {500, 300});
    run(0.25f);
    TooltipManager::getInstance()->hideTooltipFor(target, true);
    run(0.5f);
    // Explaining the target again calls off the pending hiding; otherwise the tooltip would be
    // gone within the next second.
    explain(target, {500, 300});  // touched again
    run(1);
    EXPECT_EQ(tooltip->getParent(), layer);
    TooltipManager::getInstance()->hideTooltipFor(target, true);
    run(0.5f);
    EXPECT_EQ(tooltip->getOpacity(), 255);
    run(0.25f);
    EXPECT_FALSE(tooltip->getParent());
}

TEST_F(TooltipTest, GoesWithItsTarget) {
    const RefPtr<Tooltip> tooltip = explain(target, {500, 300});
    // The tooltip must not keep its target alive: once this reference is dropped, the next update
    // removes it.
    target = nullptr;
    tooltip->update(0);
    EXPECT_FALSE(tooltip->getParent());
}
