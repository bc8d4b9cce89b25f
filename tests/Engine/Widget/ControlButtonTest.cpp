/*
 * Drives buttons with simulated fingers and checks the events they send, how they look and when
 * they are deaf to touch. makeButton ties a button to the one listener, which gathers event bits
 * until takeEvents reads and clears them, so old bits have to be taken before a step is checked.
 * Being blocked and being disabled are separate states: both refuse a press, but only the second
 * one changes the look. The last test does the same for the knob of a switch.
 */
#include "Widget/ControlButton.h"

#include "Util/utils.h"
#include "Widget/SlidingButton.h"
#include "cocos2d/cocos2d.h"
#include "support/Canvas.h"
#include "support/Finger.h"

using namespace vorlane;

namespace {

// Collects the events of a button.
class Listener : public CCObject {
public:
    // Adds up bits, so a comparison with a single event also proves that no other kind came; how
    // often it came is lost.
    void onEvent(CCObject*, unsigned event) { events |= event; }
    unsigned events = 0;
};

class ControlButtonTest : public Canvas {
protected:
    static constexpr unsigned kAllEvents = 0xFF;

    // A box of 100 x 100 around (300, 300).
    template <class Button>
    Button* place(Button* button) {
        button->setPreferredSize(CCSize(100, 100));
        button->setPosition(300, 300);
        button->setClickSoundEnabled(false);
        _parent->addChild(button);
        return button;
    }
    ControlButton* makeButton() {
        ControlButton* button = place(ControlButton::createColored(kButtonGreen, nullptr, nullptr));
        button->addTargetWithActionForControlEvents(_listener, &Listener::onEvent, kAllEvents);
        return button;
    }
    // Events since the last call.
    unsigned takeEvents() { return std::exchange(_listener->events, 0); }

    RefPtr<Listener> _listener = RefPtr<Listener>::adopt(new Listener);

private:
    RefPtr<CCNode> _parent = CCNode::create();
};

}  // namespace

TEST_F(ControlButtonTest, FollowsAFingerBeyondItsEdge) {
    ControlButton* button = makeButton();
    Finger finger(button);
    // The box ends at 350, and a press has to begin inside it.
    EXPECT_FALSE(finger.press({360, 300}));

    ASSERT_TRUE(finger.press({345, 300}));
    EXPECT_EQ(takeEvents(), CCControlEventTouchDown);
    // Once held, the button reaches further than its box: 390 still counts as inside, 410 does
    // not. The order matters, because entering and leaving depend on where the step before left
    // the finger.
    const struct {
        float x;
        unsigned event;
        bool highlighted;
    } steps[] = {
        {390, CCControlEventTouchDragInside, true},
        {410, CCControlEventTouchDragExit, false},
        {420, CCControlEventTouchDragOutside, false},
        {390, CCControlEventTouchDragEnter, true},
    };
    for (const auto& step : steps) {
        finger.move({step.x, 300});
        EXPECT_EQ(takeEvents(), step.event) << step.x;
        EXPECT_EQ(button->isHighlighted(), step.highlighted) << step.x;
    }
    finger.release();
    EXPECT_EQ(takeEvents(), CCControlEventTouchUpInside);
    EXPECT_FALSE(button->isHighlighted());

    // The second press ends beyond the edge and has to give the other kind of release.
    finger.press({345, 300});
    finger.move({410, 300});
    takeEvents();
    finger.release();
    EXPECT_EQ(takeEvents(), CCControlEventTouchUpOutside);
}

TEST_F(ControlButtonTest, IsDeafButLooksTheSameWhileBlocked) {
    ControlButton* button = makeButton();
    // Taken before the blocking, as the picture that must not change.
    const Picture before = draw(button->getParent());
    button->setInteractionBlocked(true);
    EXPECT_FALSE(Finger(button).press({300, 300}));
    EXPECT_EQ(draw(button->getParent()), before);
    button->setInteractionBlocked(false);
    EXPECT_TRUE(Finger(button).press({300, 300}));
}

TEST_F(ControlButtonTest, StaysDisabledWhenItIsFreed) {
    ControlButton* button = makeButton();
    button->setEnabled(false);
    button->setInteractionBlocked(true);
    // Freeing takes back only the blocking; if it simply enabled the button, the earlier
    // setEnabled(false) would be lost.
    button->setInteractionBlocked(false);
    EXPECT_FALSE(Finger(button).press({300, 300}));
    button->setEnabled(true);
    EXPECT_TRUE(Finger(button).press({300, 300}));
}

TEST_F(ControlButtonTest, LetsGoWhenItIsBlockedUnderTheFinger) {
    ControlButton* button = makeButton();
    Finger finger(button);
    finger.press({300, 300});
    button->setInteractionBlocked(true);
    // Throws away whatever the press and the blocking sent, so that only the release is judged.
    takeEvents();
    finger.release();
    EXPECT_FALSE(button->isHighlighted());
    EXPECT_EQ(takeEvents(), 0u);
}

TEST_F(ControlButtonTest, GreysAllThatLiesOnItWhileDisabled) {
    ControlButton* button = makeButton();
    CCNode* icon = CCNode::create();
    // The sprite is a child of the icon, not of the button, so the grey has to reach deeper than
    // one level.
    icon->addChild(CCSprite::createWithTexture(makeTexture(20, 20, kRed)));
    button->setContent(nullptr, icon);
    const CCRect place(295, 292, 10, 10);
    EXPECT_TRUE(draw(button->getParent()).shows(kRed, place));
    button->setEnabled(false);
    const ccColor4B grey = draw(button->getParent()).at(300, 297);
    // Pure red would have far more red than green; equal parts show that the colour is gone.
    EXPECT_EQ(grey.r, grey.g);
    button->setEnabled(true);
    EXPECT_TRUE(draw(button->getParent()).shows(kRed, place));
}

TEST_F(ControlButtonTest, LeavesTheSheetsOfOthersLoaded) {
    const std::string sheet = "data/app/ui/common/generic_buttons.plist";
    utils::loadSpriteSheet(sheet);
    {
        // Nobody else retains the two buttons, so they are destroyed together with the pool at the
        // end of the block. The frame has to survive that, because the test still holds the sheet
        // itself.
        const CCAutoreleasePool pool;
        ControlButton::createColored(kButtonGreen, nullptr, nullptr);
        ControlButton::create("btn_green_on", "btn_green_off", nullptr, nullptr);
    }
    EXPECT_TRUE(CCSpriteFrameCache::sharedSpriteFrameCache()->spriteFrameByName("btn_green_on"));
    utils::unloadSpriteSheet(sheet);
}

TEST_F(ControlButtonTest, IsPressedOnceByTwoFingers) {
    ControlButton* button = makeButton();
    Finger first(button), second(button, 1);
    first.press({290, 300});
    second.press({310, 300});
    // The first release presses the button, and the finger that remains may not press it again.
    first.release();
    EXPECT_TRUE(takeEvents() & CCControlEventTouchUpInside);
    second.release();
    EXPECT_EQ(takeEvents(), 0U);
}

TEST_F(ControlButtonTest, SlidesToTheNearerSideOrTogglesOnATap) {
    // The knob rests at 300 or 360, and inverting swaps which of them is on. From 300 a way of 30
    // reaches the middle and goes over, while 29 falls back; from 360 a way of -31 ends at 329 and
    // switches off. A short way such as 24 still counts as a tap and toggles, although 200 in the
    // same direction is a drag and leaves the knob on.
    const struct {
        bool inverted, on;
        float way;
        bool isOn;
        float x;
    } cases[] = {
        {false, false, 0, true, 360},   {false, true, 0, false, 300},  {false, false, 30, true, 360},
        {false, false, 29, false, 300}, {false, true, 24, false, 300}, {false, true, -31, false, 300},
        {false, true, 200, true, 360},  {true, false, 0, true, 300},   {true, true, 40, false, 360},
    };
    makeButton();  // loads the art
    for (const auto& c : cases) {
        SlidingButton* knob = place(SlidingButton::create("btn_green_on", nullptr, nullptr));
        knob->setBasePosition({300, 300});
        knob->setInverted(c.inverted);
        knob->setSlideRange(0, 60);
        knob->setOn(c.on);
        // Read from the knob, since its state and the inversion decide at which end it starts.
        const float start = knob->getPositionX();
        Finger(knob).drag({start, 300}, {start + c.way, 300});
        EXPECT_EQ(knob->isOn(), c.isOn) << c.way;
        EXPECT_EQ(knob->getPositionX(), c.x) << c.way;
    }
    SlidingButton* knob = place(SlidingButton::create("btn_green_on", nullptr, nullptr));
    knob->addTargetWithActionForControlEvents(_listener, &Listener::onEvent, CCControlEventTouchUpInside);
    Finger(knob).drag({300, 300}, {-9000, 300});  // a mouse may leave the window with it
    // However far away the finger lets go, the knob takes it as a release inside, so a drag always
    // ends properly for its listeners.
    EXPECT_EQ(takeEvents(), CCControlEventTouchUpInside);
}
