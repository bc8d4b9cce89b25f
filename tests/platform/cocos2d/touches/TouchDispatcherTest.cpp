/*
 * Sends fingers and wheel turns into a dispatcher of its own for each test and compares what the
 * handlers heard, and in which order. Most tests read a log that the handlers share; others look
 * at the touches themselves. Wheel turns reach handlers as touches, so a layer that zooms with two
 * fingers and a list that is dragged with one can both be driven by them. Time moves through
 * `dispatcher.update`, except where the director's clock is turned to imitate slow frames.
 */
#include "cocos2d/touches/CCTouchDispatcher.h"

#include <gtest/gtest.h>

#include "cocos2d/cocos2d.h"

using namespace cocos2d;

namespace {

using Phase = CCTouchDispatcher::Phase;

// Writes its name and what happened into a log shared by all handlers of a test.
class Handler : public CCObject, public CCTouchDelegate {
public:
    // The log is held by reference and has to outlive the handler. `claims` is the answer to
    // `ccTouchBegan`.
    Handler(std::string& log, char name, bool claims = true) : _log(log), _name(name), _claims(claims) {}

    bool ccTouchBegan(CCTouch* touch, CCEvent*) override {
        _write("began", touch);
        // Runs in the middle of the dispatcher's round, after the entry is written, so a test can
        // change the registrations while they are being walked through.
        if (onBegan) onBegan();
        return _claims;
    }
    void ccTouchMoved(CCTouch* touch, CCEvent*) override { _write("moved", touch); }
    void ccTouchEnded(CCTouch* touch, CCEvent*) override { _write("ended", touch); }
    void ccTouchCancelled(CCTouch* touch, CCEvent*) override { _write("cancelled", touch); }
    // A set makes one entry, however many touches it has, and only one of them is kept.
    void ccTouchesBegan(CCSet* touches, CCEvent*) override { _write("all began", touches->anyObject()); }
    void ccTouchesEnded(CCSet* touches, CCEvent*) override { _write("all ended", touches->anyObject()); }
    CCWheelUse getWheelUse() const override { return wheelUse; }

    std::function<void()> onBegan;
    CCWheelUse wheelUse = CCWheelUse::None;
    // One touch for each entry this handler wrote, in the same order. The pointers are plain and
    // keep no touch alive.
    std::vector<CCObject*> touches;

private:
    void _write(const char* what, CCObject* touch) {
        _log += std::string(_log.empty() ? "" : ", ") + _name + " " + what;
        touches.push_back(touch);
    }

    std::string& _log;
    char _name;
    bool _claims;
};

class TouchDispatcher : public testing::Test {
protected:
    // The test holds the returned reference, and dropping it is how a handler disappears in the
    // middle of a touch.
    RefPtr<Handler> add(char name, int priority, bool swallows = true, bool claims = true) {
        auto handler = RefPtr<Handler>::adopt(new Handler(log, name, claims));
        dispatcher.addTargetedDelegate(handler, priority, swallows);
        return handler;
    }
    // It is the same finger, number 7, in each call, so calls with different phases make up one
    // gesture.
    void finger(Phase phase, float x = 100) { dispatcher.handleFingers(phase, {{7, CCPoint(x, 100)}}); }

    std::string log;
    CCTouchDispatcher dispatcher;
};

}  // namespace

TEST_F(TouchDispatcher, AsksByKindPriorityAndLatestRegistration) {
    struct Registration {
        char name;
        int priority;
        enum { Swallows, Claims, Refuses, Standard } kind;
    };
    // With equal priority the latest registration is asked first, otherwise the lower number. In
    // the second case b refuses, a swallows and c hears nothing. Standard handlers come after the
    // targeted ones even with priority -9.
    const struct {
        std::vector<Registration> handlers;
        std::string tap;
    } cases[] = {
        {{{'a', 0, Registration::Swallows}, {'b', 0, Registration::Swallows}}, "b began, b ended"},
        {{{'a', 0, Registration::Swallows}, {'b', -1, Registration::Refuses}, {'c', 1, Registration::Swallows}}, "b began, a began, a ended"},
        {{{'a', 0, Registration::Claims}, {'s', -9, Registration::Standard}}, "a began, s all began, a ended, s all ended"},
        {{{'a', 0, Registration::Swallows}, {'s', -9, Registration::Standard}}, "a began, a ended"},
        {{{'s', 0, Registration::Standard}, {'t', 0, Registration::Standard}}, "t all began, s all began, t all ended, s all ended"},
    };
    for (const auto& c : cases) {
        log.clear();
        std::vector<RefPtr<Handler>> kept;
        for (const auto& [name, priority, kind] : c.handlers) {
            kept.push_back(add(name, priority, kind == Registration::Swallows, kind != Registration::Refuses));
            // The handler was just added as a targeted one; the expected logs hold only its "all"
            // entries, so the second registration has to replace the first.
            if (kind == Registration::Standard) dispatcher.addStandardDelegate(kept.back(), priority);
        }
        finger(Phase::Began);
        finger(Phase::Ended);
        EXPECT_EQ(log, c.tap);
    }
}

TEST_F(TouchDispatcher, HandlersComeAndGoDuringTheCalls) {
    const auto added = RefPtr<Handler>::adopt(new Handler(log, 'n'));
    // The first handler doesn't swallow, so f and r would be next to hear of the touch if the hook
    // didn't take them away.
    auto removed = add('r', 2), freed = add('f', 1), first = add('a', 0, false);
    first->onBegan = [&] {
        dispatcher.removeDelegate(removed);
        freed.reset();
        dispatcher.addTargetedDelegate(added, 3, true);
    };
    finger(Phase::Began);
    EXPECT_EQ(log, "a began") << "who is removed, gone or new hears nothing of this touch";

    log.clear();
    // It leaves while the finger is down, misses the move, and returns with another priority. The
    // end still has to reach it, without a second "began".
    dispatcher.removeDelegate(first);
    finger(Phase::Moved);
    dispatcher.addTargetedDelegate(first, 5, true);
    finger(Phase::Ended);
    EXPECT_EQ(log, "a ended") << "who comes back keeps its touch";
}

TEST_F(TouchDispatcher, OneFingerIsOneTouchWithTheLowestFreeId) {
    const auto handler = add('a', 0);
    finger(Phase::Began);
    dispatcher.handleFingers(Phase::Began, {{8, CCPoint(5, 5)}});
    // The entries are now: finger 7 began, finger 8 began, finger 7 moved. So the first and the
    // third have to be the same object.
    finger(Phase::Moved, 130);
    const auto* touch = static_cast<CCTouch*>(handler->touches[0]);
    EXPECT_EQ(handler->touches[2], touch);
    EXPECT_EQ(touch->getLocationInView(), CCPoint(130, 100));
    EXPECT_EQ(touch->getPreviousLocationInView(), CCPoint(100, 100));
    EXPECT_EQ(static_cast<CCTouch*>(handler->touches[1])->getID(), 1);
    finger(Phase::Ended);
    // Finger 7 has given back id 0 while finger 8 keeps 1, so finger 9 gets 0.
    dispatcher.handleFingers(Phase::Began, {{9, CCPoint(5, 5)}});
    EXPECT_EQ(static_cast<CCTouch*>(handler->touches.back())->getID(), 0);

    log.clear();
    // Fingers 8 and 9 are still down, which makes two cancellations. Finger 7 was lifted before,
    // so its second end adds nothing.
    dispatcher.cancelAllTouches();
    finger(Phase::Ended);
    EXPECT_EQ(log, "a cancelled, a cancelled");
}

TEST_F(TouchDispatcher, KeepsRepeatedClicksFromEverybody) {
    add('a', 0, false);
    dispatcher.addStandardDelegate(add('s', 0), 0);
    finger(Phase::Began);
    // No time passes between the two taps, so the second one is a repeat, and neither kind of
    // handler may hear of it.
    dispatcher.getClicks().dropRepeats();
    finger(Phase::Ended);
    log.clear();
    finger(Phase::Began);
    finger(Phase::Ended);
    EXPECT_EQ(log, "");
}

namespace {

// Zooms by the distance of two fingers once one has moved by more than 80 points; counts taps.
class ZoomLayer : public CCObject, public CCTouchDelegate {
public:
    CCWheelUse getWheelUse() const override { return CCWheelUse::Takes; }
    void ccTouchesBegan(CCSet* began, CCEvent*) override {
        // Touches are added here and removed only on a cancel. If a gesture ended without one, the
        // next would find more than two touches and zoom no more.
        for (CCObject* touch : *began) _touches.push_back(static_cast<CCTouch*>(touch));
    }
    void ccTouchesMoved(CCSet*, CCEvent*) override {
        if (_touches.size() != 2) return;
        const CCTouch &a = *_touches[0], &b = *_touches[1];
        // The scale follows the ratio of the new distance to the one before: from 100 to 110
        // points gives 1.1. `_moving` is set only afterwards, so the move that passes 80 points
        // doesn't zoom yet.
        if (_moving) scale *= a.getLocation().getDistance(b.getLocation()) / a.getPreviousLocation().getDistance(b.getPreviousLocation());
        _moving = _moving || a.getLocation().getDistance(a.getStartLocation()) > 80;
        middle = a.getLocation().getMidpoint(b.getLocation());
    }
    void ccTouchesEnded(CCSet*, CCEvent*) override { ++taps; }
    void ccTouchesCancelled(CCSet*, CCEvent*) override {
        _touches.clear();
        _moving = false;
    }

    float scale = 1;
    int taps = 0;
    CCPoint middle;

private:
    std::vector<RefPtr<CCTouch>> _touches;
    bool _moving = false;
};

}  // namespace

TEST_F(TouchDispatcher, TheWheelZoomsAroundThePointerAndClicksNothing) {
    const auto layer = RefPtr<ZoomLayer>::adopt(new ZoomLayer);
    dispatcher.addStandardDelegate(layer, 0);
    const auto button = add('b', -1), scene = add('s', 0, false);
    dispatcher.addStandardDelegate(add('t', 0), 1);

    const CCPoint pointer(600, 500);
    // Two notches up give 1.1 * 1.1 = 1.21, and the two notches down below undo them.
    dispatcher.handleWheel(pointer, {0, 1});
    dispatcher.handleWheel(pointer, {0, 1});
    EXPECT_NEAR(layer->scale, 1.21f, 0.001f);
    EXPECT_EQ(layer->middle, CCDirector::sharedDirector()->convertToGL(pointer));
    dispatcher.update(0.2f);
    dispatcher.handleWheel(pointer, {0, -2});
    EXPECT_NEAR(layer->scale, 1, 0.001f);

    // The pause before was 0.2 seconds and kept the gesture alive; 0.3 ends it. The next notch has
    // to bring two fresh touches after a cancel, as an ordinary end would count as a tap.
    dispatcher.update(0.3f);
    dispatcher.handleWheel(pointer, {0, 1});
    EXPECT_NEAR(layer->scale, 1.1f, 0.001f) << "the touches of the first turns have ended";
    EXPECT_EQ(layer->taps, 0);
    EXPECT_EQ(log, "") << "nobody else hears of it";

    dispatcher.update(0.3f);
    // The button is targeted and the layer standard, so the button stands before it and can keep
    // the wheel away without hearing anything itself.
    button->wheelUse = CCWheelUse::HoldsBack;
    dispatcher.handleWheel(pointer, {0, 1});
    EXPECT_NEAR(layer->scale, 1.1f, 0.001f) << "a popup covers it";
    EXPECT_EQ(log, "");
}

TEST_F(TouchDispatcher, TheWheelDragsAListFarEnoughToBeNoTap) {
    const auto list = add('l', 0);
    list->wheelUse = CCWheelUse::Takes;
    // The first small turn is only remembered. The second brings the whole drag at once, 50 points
    // along both axes, and the pause ends it with a cancel, so that the list sees no tap.
    dispatcher.handleWheel(CCPoint(300, 300), {0, 0.1f});
    EXPECT_EQ(log, "");
    dispatcher.handleWheel(CCPoint(300, 300), {0, 0.1f});
    EXPECT_EQ(log, "l began, l moved, l moved");
    EXPECT_EQ(static_cast<CCTouch*>(list->touches.back())->getLocationInView(), CCPoint(350, 350));
    dispatcher.update(0.25f);
    EXPECT_EQ(log, "l began, l moved, l moved, l cancelled");
}

// The system makes a notch of each few points that two fingers go.
TEST_F(TouchDispatcher, ATouchPadDoesntRaceAndDragsSideways) {
    const auto list = add('l', 0);
    list->wheelUse = CCWheelUse::Takes;
    const struct {
        CCPoint notch, way;  // the second one in all, after 0.3 seconds
    } cases[] = {{{0, 1}, {1210, 1210}}, {{1, 0}, {-1210, 0}}, {{-1, 0.4f}, {1210, 0}}};
    for (const auto& c : cases) {
        CCPoint way;
        for (int i = 0; i < 30; ++i) {
            // Emptied in each round, so that only moves made by this very call are added to the
            // way.
            list->touches.clear();
            dispatcher.handleWheel(CCPoint(300, 300), c.notch);
            if (!list->touches.empty()) way = way + static_cast<CCTouch*>(list->touches.back())->getLocationInView() - CCPoint(300, 300);
            dispatcher.update(0.01f);
        }
        // 1210 points for 30 notches are about 40 a notch. In the third case the sideways part is
        // the larger one, and the 0.4 upwards must not move anything.
        EXPECT_LT(way.getDistance(c.way), 50) << c.notch.x << " " << c.notch.y;
        dispatcher.update(1);
    }
}

// Lists and maps run on by the last way of a finger.
TEST_F(TouchDispatcher, FingersGoByShortWaysOnASlowComputer) {
    double now = 0;
    CCDirector* director = CCDirector::sharedDirector();
    const auto frame = [&](double seconds) {
        now += seconds;
        director->mainLoop();
    };
    director->setClock([&] { return now; });
    // Several slow frames, so that the director takes 0.1 seconds as its pace before the finger
    // comes down.
    for (int i = 0; i < 3; ++i) frame(0.1);
    const auto handler = add('a', 0);
    finger(Phase::Began, 100);
    finger(Phase::Moved, 160);
    // One "began" and six moves: 60 points go in steps of 10, as a frame of 0.1 seconds is as long
    // as six of 1/60.
    EXPECT_EQ(handler->touches.size(), 7u);
    const auto* touch = static_cast<CCTouch*>(handler->touches.back());
    EXPECT_NEAR(touch->getLocation().x - touch->getPreviousLocation().x, 10, 1e-3);
    // The director is shared with other tests, so it gets back to fast frames, and then loses the
    // clock that refers to a local.
    for (int i = 0; i < 2; ++i) frame(1.0 / 60);
    director->setClock(nullptr);
}
