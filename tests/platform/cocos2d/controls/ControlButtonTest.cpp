/*
 * Sends fingers through the touch dispatcher to a button that lies on a scrolling list, and checks
 * which of the two gets them. The fixture enters the list by hand, without a scene, and leaves it
 * again at the end. finger() takes positions in the coordinates of the nodes, the button reports
 * to List::onButton, and touches that the button declines show up as scrolling. The last tests
 * look at the background sprites instead, at their order, size and opacity.
 */
#include "cocos2d/controls/CCControlButton.h"

#include <gtest/gtest.h>

#include "cocos2d/cocos2d.h"

using namespace cocos2d;

namespace {

using Phase = CCTouchDispatcher::Phase;

// A list that claims every touch, and a button on it.
class List : public CCLayer {
public:
    void registerWithTouchDispatcher() override {
        // Swallows what it claims, so a touch goes either to the button or to the list and not to
        // both.
        CCDirector::sharedDirector()->getTouchDispatcher()->addTargetedDelegate(this, getTouchPriority(), true);
    }
    bool ccTouchBegan(CCTouch*, CCEvent*) override { return true; }
    void ccTouchMoved(CCTouch* touch, CCEvent*) override { scrolled += touch->getLocation().y - touch->getPreviousLocation().y; }

    void onButton(CCObject* sender, unsigned event) {
        // Logged before the removal below, which may destroy the sender.
        events.push_back(event);
        if (event == CCControlEventTouchUpInside && removesButton) static_cast<CCNode*>(sender)->removeFromParent();
    }

    float scrolled = 0;
    std::vector<unsigned> events;
    bool removesButton = false;
};

class ControlButton : public testing::Test {
protected:
    ControlButton() {
        auto button = RefPtr<CCControlButton>::adopt(new CCControlButton);
        button->initWithBackgroundSprite(RefPtr<CCScale9Sprite>::adopt(new CCScale9Sprite));
        button->setPreferredSize(CCSize(200, 100));
        button->setPosition(500, 500);
        button->addTargetWithActionForControlEvents(list, &List::onButton, 255);
        // From here on the list owns the button, and the fixture keeps only a weak pointer, so
        // that a test can see it go.
        list->addChild(button);
        this->button = button.get();
        list->setTouchEnabled(true);
        list->onEnter();
    }
    ~ControlButton() override { list->onExit(); }

    void finger(Phase phase, float x, float y) {
        // The dispatcher expects positions as the view reports them, so the point is converted
        // back first.
        const CCPoint inView = CCDirector::sharedDirector()->convertToUI(CCPoint(x, y));
        CCDirector::sharedDirector()->getTouchDispatcher()->handleFingers(phase, {{1, inView}});
    }

    RefPtr<List> list = RefPtr<List>::adopt(new List);
    WeakPtr<CCControlButton> button;
};

}  // namespace

// The right edge of the button lies at x = 600, so 590 and 580 are inside, and 610 and 620
// outside. Crossing the edge gives an exit or an enter, moving on the same side a drag outside or
// inside. The button keeps the finger throughout, so the list doesn't scroll.
TEST_F(ControlButton, TellsWhatTheFingerDoes) {
    finger(Phase::Began, 590, 500);
    EXPECT_TRUE(button->isHighlighted());
    finger(Phase::Moved, 610, 500);
    EXPECT_FALSE(button->isHighlighted());
    finger(Phase::Moved, 620, 500);
    finger(Phase::Moved, 590, 500);
    finger(Phase::Moved, 580, 500);
    finger(Phase::Ended, 580, 500);
    const std::vector<unsigned> expected{CCControlEventTouchDown,      CCControlEventTouchDragExit,   CCControlEventTouchDragOutside,
                                         CCControlEventTouchDragEnter, CCControlEventTouchDragInside, CCControlEventTouchUpInside};
    EXPECT_EQ(list->events, expected);
    EXPECT_EQ(list->scrolled, 0);
}

TEST_F(ControlButton, LeavesOtherTouchesToTheListBelow) {
    // Cancels the touch again, so that each question starts without a finger down.
    const auto isTaken = [&](float x) {
        list->events.clear();
        finger(Phase::Began, x, 500);
        finger(Phase::Cancelled, x, 500);
        return !list->events.empty();
    };
    EXPECT_TRUE(isTaken(500));
    EXPECT_FALSE(isTaken(700)) << "beside it";
    button->setEnabled(false);
    EXPECT_FALSE(isTaken(500)) << "disabled";
    button->setEnabled(true);
    list->setVisible(false);
    EXPECT_FALSE(isTaken(500)) << "hidden with its parent";
    list->setVisible(true);
    button->setTouchEnabled(false);
    EXPECT_FALSE(isTaken(500)) << "only drawn";

    // Starts beside the button, so the list claims it and scrolls by 540 - 500 = 40.
    finger(Phase::Began, 700, 500);
    finger(Phase::Moved, 700, 540);
    finger(Phase::Ended, 700, 540);
    EXPECT_EQ(list->scrolled, 40);
}

TEST_F(ControlButton, MayBeRemovedByItsOwnHandler) {
    list->removesButton = true;
    // The fixture has already registered this handler, yet the log must hold the event only once.
    button->addTargetWithActionForControlEvents(list, &List::onButton, CCControlEventTouchUpInside);
    finger(Phase::Began, 500, 500);
    finger(Phase::Ended, 500, 500);
    EXPECT_FALSE(button);
    EXPECT_EQ(list->events, (std::vector<unsigned>{CCControlEventTouchDown, CCControlEventTouchUpInside}));
}

TEST_F(ControlButton, StaysBelowWhatLiesOnItWhateverItShows) {
    CCNode* content = CCNode::create();
    button->addChild(content);
    CCNode* normal = button->getBackgroundSpriteForState(CCControlStateNormal);
    const auto other = RefPtr<CCScale9Sprite>::adopt(new CCScale9Sprite);
    // Added after the content, but a background still has to be sorted below it.
    button->setBackgroundSpriteForState(other, CCControlStateDisabled);
    button->sortAllChildren();
    EXPECT_EQ(button->getChildren()->lastObject(), content);

    EXPECT_TRUE(normal->isVisible() && !other->isVisible());
    button->setEnabled(false);
    EXPECT_TRUE(!normal->isVisible() && other->isVisible());
    // The new sprite takes the preferred size of the button, not one of its own.
    EXPECT_EQ(other->getContentSize(), CCSize(200, 100));
}

TEST_F(ControlButton, FadesOnceWithItselfAndWithAPanelAroundIt) {
    CCNodeRGBA* panel = CCNodeRGBA::create();
    panel->setCascadeOpacityEnabled(true);
    const RefPtr<CCControlButton> held = button.get();
    held->removeFromParentAndCleanup(false);
    panel->addChild(held);
    held->setOpacity(128);
    panel->setOpacity(128);
    const CCScale9Sprite* normal = held->getBackgroundSpriteForState(CCControlStateNormal);
    // The two opacities multiply once, 128 * 128 / 255 = 64. Applying the button's own a second
    // time would give 32.
    EXPECT_EQ(normal->getDisplayedOpacity(), 64);

    panel->setOpacity(0);
    held->setOpacity(255);
    CCNodeRGBA* title = CCNodeRGBA::create();
    held->addChild(title);
    EXPECT_EQ(normal->getDisplayedOpacity(), 0) << "made opaque in a panel that doesn't show";
    EXPECT_EQ(title->getDisplayedOpacity(), 0) << "added later";
}
