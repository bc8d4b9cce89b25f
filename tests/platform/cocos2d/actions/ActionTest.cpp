/*
 * Drives actions under a clock that the tests turn and checks what they leave behind: positions,
 * colours, counted calls and who still lives. A test hands an action to a node with runAction,
 * lets frame() or run() turn the director, and then reads the node, a log or the counter of the
 * fixture. EasingsBendTime alone steps its actions directly, without the director. The first step
 * of a fresh action counts as no time, so a test that needs an exact moment spends one frame()
 * before it measures. Frames last 1/64 of a second unless a test says otherwise, which adds up
 * without rounding.
 */
#include "cocos2d/actions/CCAction.h"

#include "../SceneTest.h"

using namespace cocos2d;

namespace {

// Logs each t that it gets, and "done" behind the one in which it is done.
class Probe : public CCActionInterval {
public:
    // The probe keeps only the address of the log, so the log has to outlive its last update.
    static Probe* create(float duration, std::vector<std::string>& log) {
        auto* probe = autoreleased(new Probe);
        probe->initWithDuration(duration);
        probe->_log = &log;
        return probe;
    }
    void update(float t) override {
        // Cuts to two decimals and doesn't round, so 0.996 reads "0.99", and a last update that
        // falls short can't easily pass for "1.00".
        std::string line = std::to_string(t).substr(0, 4);
        // Asked from within update, so the action has to count as done before its last update is
        // sent, not after it.
        if (isDone()) line += " done";
        _log->push_back(line);
    }

private:
    std::vector<std::string>* _log = nullptr;
};

class ActionTest : public SceneTest {
protected:
    // The call writes to this fixture, so it must not come after the test has ended.
    CCCallFunc* count() {
        return CCCallFunc::create([this](CCNode*) { ++counted; });
    }

    int counted = 0;
};

// Each row lists every update that the probe gets. Eased twice, the outer rate 1 leaves 0.5 as it
// is and the inner rate 2 squares it to 0.25. In the sequence the delay ends between two frames,
// so after two frames the probe is half a frame in, 0.5 / 2 = 0.25, and then 1.5 / 2 = 0.75. The
// eased spawn passes 1 on its way (1.08) and must not be done there. In the eased sequence the
// probe ends at half of the whole, and the delay behind it must not update it again.
TEST_F(ActionTest, UpdatesEndWithExactlyOneAndAreDoneThen) {
    using Log = std::vector<std::string>;
    // A power of two, so that sums of frames are exact and 1.00 comes in the frame where it is
    // expected.
    constexpr float kFrame = 1.0f / 64;
    const struct {
        const char* what;
        std::function<CCAction*(Log&)> make;
        Log expected;
    } cases[] = {
        {"alone", [](Log& log) { return Probe::create(2 * kFrame, log); }, {"0.00", "0.50", "1.00 done"}},
        {"no time", [](Log& log) { return Probe::create(0, log); }, {"1.00 done"}},
        {"eased twice",
         [](Log& log) { return CCEaseIn::create(CCEaseIn::create(Probe::create(2 * kFrame, log), 2), 1); },
         {"0.00", "0.25", "1.00 done"}},
        {"in a sequence",
         [](Log& log) { return CCSequence::create(CCDelayTime::create(1.5f * kFrame), Probe::create(2 * kFrame, log)); },
         {"0.00", "0.25", "0.75", "1.00 done"}},
        {"in a spawn", [](Log& log) { return CCSpawn::create(CCDelayTime::create(2), Probe::create(kFrame, log)); }, {"0.00", "1.00 done"}},
        {"in an eased spawn",
         [](Log& log) { return CCEaseBackOut::create(CCSpawn::create(Probe::create(2 * kFrame, log), CCShow::create())); },
         {"0.00", "1.08", "1.00 done"}},
        {"in an eased sequence",
         [](Log& log) { return CCEaseIn::create(CCSequence::create(Probe::create(kFrame, log), CCDelayTime::create(kFrame)), 1); },
         {"0.00", "1.00 done"}},
    };
    for (const auto& one : cases) {
        SCOPED_TRACE(one.what);
        Log log;
        add()->runAction(one.make(log));
        // The longest row takes five frames, one without time and four for its 3.5 frames of
        // duration; the sixth would show an update that comes after the end.
        for (int i = 0; i < 6; ++i) frame(kFrame);
        EXPECT_EQ(log, one.expected);
    }
}

// Each row prepares a fresh node, starts its actions and tells how the node must look a second
// later. The comparisons are exact, so an action has to land on its end value and not merely near
// it.
TEST_F(ActionTest, LeavesNodesWhereItSays) {
    const struct {
        const char* what;
        std::function<void(CCNodeRGBA*)> start;
        std::function<bool(CCNodeRGBA*)> ended;
    } cases[] = {
        {"two moves add up",
         [](CCNode* node) {
             // Both run at the same time on one property. Each may add only its own change, (10,
             // 0) and (0, 10); if either wrote an absolute position, the other's part would be
             // lost.
             node->runAction(CCMoveBy::create(0.5f, {10, 0}));
             node->runAction(CCMoveTo::create(0.25f, {0, 10}));
         },
         [](CCNode* node) { return node->getPosition() == CCPoint(10, 10); }},
        {"a jump ends on the ground",
         [](CCNode* node) {
             // Three jumps of height 100 must add no height at the end, or y would not be exactly
             // 5.
             node->runAction(CCJumpTo::create(0.5f, {30, 5}, 100, 3));
         },
         [](CCNode* node) { return node->getPosition() == CCPoint(30, 5); }},
        {"a curve ends at its end",
         [](CCNode* node) {
             // The first two points only bend the path; the node must stop at the third.
             node->runAction(CCBezierTo::create(0.5f, {0, 50}, {50, 50}, {50, 0}));
         },
         [](CCNode* node) { return node->getPosition() == CCPoint(50, 0); }},
        {"scales by factors",
         [](CCNode* node) {
             // The factors multiply what the node has at the start: 2 * 2 = 4 and 3 * 0.5 = 1.5.
             node->setScale(2, 3);
             node->runAction(CCScaleBy::create(0.5f, 2, 0.5f));
         },
         [](CCNode* node) { return node->getScaleX() == 4 && node->getScaleY() == 1.5f; }},
        {"turns the shorter way",
         [](CCNode* node) {
             // From 350 to 10 the short way is 20 degrees forward, not 340 back. The result stays
             // at 350 + 20 = 370 and isn't brought back below 360.
             node->setRotation(350);
             node->runAction(CCRotateTo::create(0.5f, 10));
         },
         [](CCNode* node) { return node->getRotation() == 370; }},
        {"skews on",
         [](CCNode* node) {
             // Adds to the skew that is there, 5 + 10 = 15, while y starts from 0.
             node->setSkewX(5);
             node->runAction(CCSkewBy::create(0.5f, 10, 20));
         },
         [](CCNode* node) { return node->getSkewX() == 15 && node->getSkewY() == 20; }},
        {"fades at once", [](CCNode* node) { node->runAction(CCFadeTo::create(0, 77)); }, [](CCNodeRGBA* node) { return node->getOpacity() == 77; }},
        {"fades in from nothing", [](CCNodeRGBA* node) { node->runAction(CCFadeIn::create(100)); },
         [](CCNodeRGBA* node) { return node->getOpacity() < 5; }},
        {"tints", [](CCNode* node) { node->runAction(CCTintTo::create(0.5f, 1, 2, 3)); },
         [](CCNodeRGBA* node) {
             return node->getColor() == ccColor3B{1, 2, 3};
         }},
        {"an empty sequence ends at once",
         [](CCNode* node) { node->runAction(CCSequence::create(CCSequence::create(CCArray::create()), CCHide::create())); },
         [](CCNode* node) { return !node->isVisible(); }},
    };
    for (const auto& one : cases) {
        CCNodeRGBA* node = add<CCNodeRGBA>();
        one.start(node);
        // Outlasts every action but the fade of 100 seconds. That one has come to about 255 / 100
        // by now, which is below 5 only if it began at zero and not at the opacity of the node.
        run(1);
        EXPECT_TRUE(one.ended(node)) << one.what;
    }
}

TEST_F(ActionTest, EasingsBendTime) {
    // Goes from 0 to 1 in one second, so the x of the node is the eased time itself and can be
    // compared with the table.
    CCMoveBy* move = CCMoveBy::create(1, {1, 0});
    const struct {
        CCActionInterval* action;
        float quarter, half;
    } cases[] = {
        {CCEaseSineIn::create(move), 0.0761f, 0.2929f},
        {CCEaseSineOut::create(move), 0.3827f, 0.7071f},
        {CCEaseSineInOut::create(move), 0.1464f, 0.5f},
        {CCEaseExponentialIn::create(move), 0.0055f, 0.03125f},
        {CCEaseExponentialOut::create(move), 0.8232f, 0.96875f},
        {CCEaseExponentialInOut::create(move), 0.015625f, 0.5f},
        {CCEaseIn::create(move, 2), 0.0625f, 0.25f},
        {CCEaseOut::create(move, 2), 0.5f, 0.7071f},
        {CCEaseInOut::create(move, 2), 0.125f, 0.5f},
        {CCEaseBackIn::create(move), -0.0641f, -0.0877f},
        {CCEaseBackOut::create(move), 0.8174f, 1.0877f},
        {CCEaseBackInOut::create(move), -0.0997f, 0.5f},
        {CCEaseElasticOut::create(move), 0.9116f, 1.0156f},
    };
    for (std::size_t i = 0; i < std::size(cases); ++i) {
        SCOPED_TRACE(i);
        CCNode* node = CCNode::create();
        // The rows all wrap the same move, so each runs as a copy with a move of its own. The copy
        // comes with a reference that the caller owns, hence adopt.
        const auto copy = RefPtr<CCActionInterval>::adopt(static_cast<CCActionInterval*>(cases[i].action->copyWithZone()));
        copy->startWithTarget(node);
        // Takes up the first step, which counts as no time; the next one then really reaches a
        // quarter.
        copy->step(0);
        EXPECT_EQ(node->getPositionX(), 0);
        copy->step(0.25f);
        EXPECT_NEAR(node->getPositionX(), cases[i].quarter, 1e-4);
        copy->step(0.25f);
        EXPECT_NEAR(node->getPositionX(), cases[i].half, 1e-4);
        // Comes to 1.25 seconds in all, more than the duration. Even curves that swing below 0 or
        // above 1 on their way have to end at 1.
        copy->step(0.75f);
        EXPECT_NEAR(node->getPositionX(), 1, 1e-6);
    }
}

// Delays of zero must not cost a frame each: both calls come in the first frame, though not yet in
// runAction, and the second of run() brings no more.
TEST_F(ActionTest, CallsOfASequenceComeOnceAndInOneFrameWhenNoTimeLiesBetween) {
    add()->runAction(CCSequence::create(CCDelayTime::create(0), count(), CCDelayTime::create(0), count()));
    EXPECT_EQ(counted, 0);
    frame();
    EXPECT_EQ(counted, 2);
    run(1);
    EXPECT_EQ(counted, 2);
}

// A frame seldom ends together with a round, so what is left over has to count for the next round.
// After 0.011 + 0.04 = 0.051 seconds one round of 0.05 is over and 0.001 is carried on; dropping
// it each time would let the count fall behind.
TEST_F(ActionTest, RoundsKeepTheirPaceWhateverTheFramesDo) {
    CCNode* node = add();
    node->runAction(CCRepeatForever::create(CCSequence::create(CCDelayTime::create(0.05f), count())));
    frame();
    double time = 0;
    for (int i = 0; time < 60; ++i) {
        // The longest step holds more than two whole rounds, so one frame has to make several
        // calls.
        const double step = i % 3 == 0 ? 0.011 : i % 3 == 1 ? 0.04 : 0.13;
        frame(step);
        time += step;
    }
    // The round that is still under way allows a difference of one.
    EXPECT_NEAR(counted, time / 0.05, 1);

    counted = 0;
    node->stopAllActions();
    // Without time there is nothing that would end the rounds within a frame, so it may go round
    // only once in each. Two frames give 2 calls, and the repeat beside it gives 5, together 7.
    node->runAction(CCRepeatForever::create(count()));  // a round without time
    node->runAction(CCRepeat::create(count(), 5));
    frame();
    frame();
    EXPECT_EQ(counted - 5, 2);
}

TEST_F(ActionTest, WaitsUntilItsNodeRunsAndGoesOnWhereItStopped) {
    const RefPtr<CCNode> node = CCNode::create();
    const RefPtr<CCNode> elsewhere = CCNode::create();
    // The node isn't in the scene yet, so the two seconds that follow, twice the duration, must
    // not move it.
    node->runAction(CCMoveTo::create(1, {100, 0}));
    run(2);
    EXPECT_EQ(node->getPositionX(), 0);
    scene->addChild(node);
    frame();
    run(0.5);
    EXPECT_EQ(node->getPositionX(), 50);
    // Passing false skips the cleanup, so the action stays with the node and only pauses.
    scene->removeChild(node, false);
    run(2);
    EXPECT_EQ(node->getPositionX(), 50);
    elsewhere->addChild(node);
    // This parent belongs to no scene, so the test enters and leaves it by hand. The move goes on
    // from 50 at once, without another first step, and needs just the half second that is left.
    elsewhere->onEnter();
    run(0.5);
    EXPECT_EQ(node->getPositionX(), 100);
    elsewhere->onExit();
}

TEST_F(ActionTest, EndsWithRemovalAndWithItsNode) {
    const RefPtr<CCNode> parent = add();
    const RefPtr<CCNode> child = CCNode::create();
    // Held by the test, so that its target can still be asked for after the node has dropped it.
    const RefPtr<CCAction> action = child->runAction(CCMoveBy::create(1, {100, 0}));
    parent->addChild(child);
    frame();
    // Here the cleanup does happen, and it reaches down to the child: the action loses its target
    // and doesn't come back when the parent returns to the scene.
    parent->removeFromParent();
    EXPECT_EQ(action->getTarget(), nullptr);
    scene->addChild(parent);
    run(2);
    EXPECT_EQ(child->getPositionX(), 0);

    // Made with new and adopted, so that the test has the only reference and no autorelease pool
    // delays the end.
    auto unseen = RefPtr<CCNode>::adopt(new CCNode);
    const WeakPtr<CCNode> weak = unseen.get();
    unseen->runAction(count());
    unseen->scheduleUpdate();
    unseen.reset();
    // Neither the action nor the scheduled update may keep the node alive.
    EXPECT_FALSE(weak);
    run(1);
    EXPECT_EQ(counted, 0);
}

// Each of them happens in a call of the node's own sequence, which may then not go on.
TEST_F(ActionTest, SequencesStopWhenACallEndsThem) {
    // Stands before the table because its calls reach the node through this variable, which is
    // filled anew for each row.
    RefPtr<CCNode> node;
    const struct {
        const char* what;
        std::function<void()> call;
        bool goesOnLater;
    } cases[] = {
        {"let go of the node", [&] { node.reset(); }, false},
        {"stopped", [&] { node->stopAllActions(); }, false},
        {"cleaned up", [&] { node->cleanup(); }, false},
        {"paused", [&] { node->onExit(); }, true},
    };
    for (const auto& one : cases) {
        SCOPED_TRACE(one.what);
        counted = 0;
        node = RefPtr<CCNode>::adopt(new CCNode);
        node->onEnter();
        const WeakPtr<CCNode> weak = node.get();
        bool livedThroughTheCall = false;
        CCCallFunc* call = CCCallFunc::create([&](CCNode*) {
            one.call();
            // When the call lets go of the last reference, whatever runs the action has to hold
            // the node until the call has returned.
            livedThroughTheCall = weak.get() != nullptr;
        });
        // One count stands beside the call in the spawn and one behind it in the sequence. Neither
        // may come once the call has ended or paused the action.
        node->runAction(CCRepeatForever::create(CCSequence::create(CCSpawn::create(call, count()), count())));
        frame();
        EXPECT_TRUE(livedThroughTheCall);
        EXPECT_EQ(counted, 0);
        if (!one.goesOnLater) continue;
        node->onEnter();
        frame();
        // The paused action goes on behind the call, so the two counts that were held back come
        // now.
        EXPECT_GE(counted, 2);
    }
}

TEST_F(ActionTest, CallsReachOnlyTheLiving) {
    class Target : public CCObject {
    public:
        void onCall() { ++calls; }
        // The calls add 1, 10 and 100, so the sum of 111 shows that each came once and with its
        // own argument.
        void onNode(CCNode* node) { calls += node->getTag(); }
        void onData(CCNode*, void* data) { calls += *static_cast<int*>(data); }
        int calls = 0;
    };
    auto target = RefPtr<Target>::adopt(new Target);
    int hundred = 100;
    const auto start = [&] {
        CCNode* node = add();
        node->setTag(10);
        node->runAction(CCCallFunc::create(target, &Target::onCall));
        node->runAction(CCCallFuncN::create(target, &Target::onNode));
        node->runAction(CCCallFuncND::create(target, &Target::onData, &hundred));
    };
    start();
    frame();
    EXPECT_EQ(target->calls, 111);
    start();
    // The reference goes between runAction and the frame in which the calls are due. Nothing can
    // be read from the target afterwards, so getting through that frame is the whole check.
    target.reset();
    frame();
}

TEST_F(ActionTest, CopiesRunOnTheirOwn) {
    const RefPtr<CCAction> original = CCSequence::create(CCEaseIn::create(CCMoveBy::create(1, {10, 0}), 2),
                                                         CCRepeat::create(CCSpawn::create(CCMoveBy::create(0.5f, {0, 5}), CCHide::create()), 2));
    CCNode* first = add();
    CCNode* second = add();
    first->runAction(original);
    second->runAction(original);  // refused: it belongs to the first
    run(0.5);
    // Copied while the original is halfway through its first move. The copy still starts from the
    // beginning, since the second node ends with the full way.
    const auto copy = RefPtr<CCAction>::adopt(static_cast<CCAction*>(original->copyWithZone()));
    EXPECT_EQ(second->getPosition(), CCPointZero);
    second->runAction(copy);
    // Long enough for the two seconds of the copy, one for the eased move and two rounds of half a
    // second, each of which adds 5 to y.
    run(3);
    for (CCNode* node : {first, second}) {
        EXPECT_EQ(node->getPosition(), CCPoint(10, 10));
        EXPECT_FALSE(node->isVisible());
    }
}

TEST_F(ActionTest, IsFoundByItsTagUntilItEnds) {
    CCNode* node = add();
    node->runAction(CCDelayTime::create(0.5f))->setTag(3);
    node->runAction(CCDelayTime::create(5))->setTag(4);
    frame();
    EXPECT_NE(node->getActionByTag(3), nullptr);
    run(0.5);
    EXPECT_EQ(node->getActionByTag(3), nullptr);
    node->stopActionByTag(4);
    EXPECT_EQ(node->getActionByTag(4), nullptr);
}

// Nodes keep what they show in more than the stored value, so actions go through the setters that they override.
TEST_F(ActionTest, ScalesThroughTheOverriddenSetter) {
    class Field : public CCNode {
    public:
        using CCNode::setScale;
        // Keeps the scale only as a size, 10 * 3 = 30. An action that wrote the stored scale
        // directly would leave the size at 0.
        void setScale(float scale) override { size = 10 * scale; }
        float size = 0;
    };
    // Field has no create of its own, so the default argument of add would make a plain CCNode.
    Field* field = add<Field>([] { return autoreleased(new Field); }());
    field->runAction(CCScaleTo::create(0, 3));
    frame();
    EXPECT_EQ(field->size, 30);
}

}  // namespace
