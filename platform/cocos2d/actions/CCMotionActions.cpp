/*
 * Changes a node's position, scale, rotation and skew, mostly over time. startWithTarget() reads
 * the node's present state, and update() sets the state for t from it. Actions that take a goal
 * work out the way there at the start. Given values are kept apart from worked-out ones, so a copy
 * or another round computes the latter afresh. The updates use getTarget() directly, so they need
 * a started action whose node still exists.
 */
#include "cocos2d/actions/CCMotionActions.h"

#include <cmath>

#include "cocos2d/nodes/CCNode.h"

namespace cocos2d {

namespace {

// Every create of this file: a new action of that length, with its values set.
template <class Action, class Fill>
Action* make(Action* action, float duration, Fill fill) {
    // fill is a lambda written inside the create function, so it may set fields that are closed to
    // this helper.
    autoreleased(action)->initWithDuration(duration);
    fill();
    return action;
}

// t is not limited, so an easing that overshoots shows: 10 to 20 at t 1.1 is 21.
float between(float start, float end, float t) { return start + (end - start) * t; }

// The shorter way from one angle to another.
float turnBetween(float from, float to) { return std::remainder(to - from, 360.0f); }

}  // namespace

// --- place

void CCPathAction::startWithTarget(CCNode* target) {
    CCActionInterval::startWithTarget(target);
    _start = _last = target->getPosition();
}

// Adds to the moves of others instead of undoing them. On a straight path from 0,0 by 100,0 the
// node is at 25,0 when t is 0.25; if something then lifts it to 25,10, the start becomes 0,10 and
// t 0.5 gives 50,10.
void CCPathAction::update(float t) {
    CCNode* node = getTarget();
    _start += node->getPosition() - _last;  // what others have moved since
    node->setPosition(_start + offsetAt(t));
    // Read back from the node, so that a position which setPosition() alters would not be taken
    // for a move by others.
    _last = node->getPosition();
}

CCMoveBy* CCMoveBy::create(float duration, const CCPoint& delta) {
    auto* action = new CCMoveBy;
    return make(action, duration, [&] { action->delta = delta; });
}

CCObject* CCMoveBy::copyWithZone() const { return asCopy(create(duration, delta)); }

CCMoveTo* CCMoveTo::create(float duration, const CCPoint& to) {
    auto* action = new CCMoveTo;
    return make(action, duration, [&] { action->_to = to; });
}

CCObject* CCMoveTo::copyWithZone() const { return asCopy(create(duration, _to)); }

void CCMoveTo::startWithTarget(CCNode* target) {
    CCMoveBy::startWithTarget(target);
    // The way depends on where the node stands now, so it is known only here and replaces the
    // delta of an earlier run.
    delta = _to - target->getPosition();
}

CCPlace* CCPlace::create(const CCPoint& position) {
    auto* action = autoreleased(new CCPlace);
    action->_position = position;
    return action;
}

CCObject* CCPlace::copyWithZone() const { return asCopy(create(_position)); }

void CCPlace::startWithTarget(CCNode* target) {
    CCAction::startWithTarget(target);
    target->setPosition(_position);
}

CCJumpBy* CCJumpBy::create(float duration, const CCPoint& delta, float height, int jumps) {
    auto* action = new CCJumpBy;
    return make(action, duration, [&] {
        action->delta = delta;
        action->height = height;
        action->jumps = jumps;
    });
}

CCObject* CCJumpBy::copyWithZone() const { return asCopy(create(duration, delta, height, jumps)); }

// Each jump is a parabola that peaks at height: with 2 jumps, t 0.25 is halfway through the first,
// where 4 * 0.5 * 0.5 is 1. At t 1 the remainder is 0, so the node lands exactly at delta.
CCPoint CCJumpBy::offsetAt(float t) const {
    const float jump = std::fmod(t * static_cast<float>(jumps), 1.0f);
    return delta * t + CCPoint(0, height * 4 * jump * (1 - jump));
}

CCJumpTo* CCJumpTo::create(float duration, const CCPoint& to, float height, int jumps) {
    auto* action = new CCJumpTo;
    return make(action, duration, [&] {
        action->_to = to;
        action->height = height;
        action->jumps = jumps;
    });
}

CCObject* CCJumpTo::copyWithZone() const { return asCopy(create(duration, _to, height, jumps)); }

void CCJumpTo::startWithTarget(CCNode* target) {
    CCJumpBy::startWithTarget(target);
    delta = _to - target->getPosition();
}

CCBezierBy* CCBezierBy::create(float duration, const CCPoint& control1, const CCPoint& control2, const CCPoint& end) {
    auto* action = new CCBezierBy;
    return make(action, duration, [&] {
        action->control1 = control1;
        action->control2 = control2;
        action->end = end;
    });
}

CCObject* CCBezierBy::copyWithZone() const { return asCopy(create(duration, control1, control2, end)); }

// A cubic curve whose first point is the start, at offset 0, so its term drops out. At t 0.5 the
// controls weigh 0.375 each and the end 0.125.
CCPoint CCBezierBy::offsetAt(float t) const {
    const float u = 1 - t;
    return control1 * (3 * t * u * u) + control2 * (3 * t * t * u) + end * (t * t * t);
}

CCBezierTo* CCBezierTo::create(float duration, const CCPoint& control1, const CCPoint& control2, const CCPoint& end) {
    auto* action = new CCBezierTo;
    return make(action, duration, [&] {
        action->_control1 = control1;
        action->_control2 = control2;
        action->_end = end;
    });
}

CCObject* CCBezierTo::copyWithZone() const { return asCopy(create(duration, _control1, _control2, _end)); }

void CCBezierTo::startWithTarget(CCNode* target) {
    CCBezierBy::startWithTarget(target);
    const CCPoint start = target->getPosition();
    // offsetAt() works relative to the start, so the start position is taken off each absolute
    // point.
    control1 = _control1 - start;
    control2 = _control2 - start;
    end = _end - start;
}

// --- scale

CCScaleTo* CCScaleTo::create(float duration, float scale) { return create(duration, scale, scale); }

CCScaleTo* CCScaleTo::create(float duration, float x, float y) {
    auto* action = new CCScaleTo;
    return make(action, duration, [&] {
        action->endX = x;
        action->endY = y;
    });
}

CCObject* CCScaleTo::copyWithZone() const { return asCopy(create(duration, endX, endY)); }

void CCScaleTo::startWithTarget(CCNode* target) {
    CCActionInterval::startWithTarget(target);
    _startX = target->getScaleX();
    _startY = target->getScaleY();
}

void CCScaleTo::update(float t) {
    const float x = between(_startX, endX, t), y = between(_startY, endY, t);
    if (x == y) getTarget()->setScale(x);
    else getTarget()->setScale(x, y);
}

CCScaleBy* CCScaleBy::create(float duration, float factor) { return create(duration, factor, factor); }

CCScaleBy* CCScaleBy::create(float duration, float x, float y) {
    auto* action = new CCScaleBy;
    return make(action, duration, [&] {
        action->_factorX = x;
        action->_factorY = y;
    });
}

// Copies the factors, not endX and endY, which hold only for the node and round they were worked
// out for.
CCObject* CCScaleBy::copyWithZone() const { return asCopy(create(duration, _factorX, _factorY)); }

void CCScaleBy::startWithTarget(CCNode* target) {
    CCScaleTo::startWithTarget(target);
    // A factor of 2 takes scale 1 to 2, and a second round takes 2 to 4, since the present scale
    // is read each time.
    endX = target->getScaleX() * _factorX;
    endY = target->getScaleY() * _factorY;
}

// --- turn

CCRotateTo* CCRotateTo::create(float duration, float degrees) {
    auto* action = new CCRotateTo;
    return make(action, duration, [&] { action->degrees = degrees; });
}

CCObject* CCRotateTo::copyWithZone() const { return asCopy(create(duration, degrees)); }

void CCRotateTo::start(CCNode* target, float deltaX, float deltaY) {
    CCActionInterval::startWithTarget(target);
    _startX = target->getRotationX();
    _startY = target->getRotationY();
    _deltaX = deltaX;
    _deltaY = deltaY;
}

// Turns the shorter way: from 350 to 10, remainder(-340, 360) is 20, so the last value set is 370
// and not 10. The axes are worked out apart, as they may stand at different angles.
void CCRotateTo::startWithTarget(CCNode* target) {
    start(target, turnBetween(target->getRotationX(), degrees), turnBetween(target->getRotationY(), degrees));
}

void CCRotateTo::update(float t) {
    const float x = _startX + _deltaX * t, y = _startY + _deltaY * t;
    if (x == y) {
        getTarget()->setRotation(x);
    } else {
        getTarget()->setRotationX(x);
        getTarget()->setRotationY(y);
    }
}

CCRotateBy* CCRotateBy::create(float duration, float degrees) {
    auto* action = new CCRotateBy;
    return make(action, duration, [&] { action->degrees = degrees; });
}

CCObject* CCRotateBy::copyWithZone() const { return asCopy(create(duration, degrees)); }
// Takes the degrees as they are, without looking for a shorter way: 720 makes two full turns.
void CCRotateBy::startWithTarget(CCNode* target) { start(target, degrees, degrees); }

// --- skew

CCSkewTo* CCSkewTo::create(float duration, float x, float y) {
    auto* action = new CCSkewTo;
    return make(action, duration, [&] {
        action->endX = x;
        action->endY = y;
    });
}

CCObject* CCSkewTo::copyWithZone() const { return asCopy(create(duration, endX, endY)); }

void CCSkewTo::startWithTarget(CCNode* target) {
    CCActionInterval::startWithTarget(target);
    _startX = target->getSkewX();
    _startY = target->getSkewY();
}

void CCSkewTo::update(float t) {
    getTarget()->setSkewX(between(_startX, endX, t));
    getTarget()->setSkewY(between(_startY, endY, t));
}

CCSkewBy* CCSkewBy::create(float duration, float x, float y) {
    auto* action = new CCSkewBy;
    return make(action, duration, [&] {
        action->_deltaX = x;
        action->_deltaY = y;
    });
}

CCObject* CCSkewBy::copyWithZone() const { return asCopy(create(duration, _deltaX, _deltaY)); }

void CCSkewBy::startWithTarget(CCNode* target) {
    CCSkewTo::startWithTarget(target);
    // The goal of this run: skew 10 with a delta of 5 gives 15, and another round goes on to 20.
    endX = target->getSkewX() + _deltaX;
    endY = target->getSkewY() + _deltaY;
}

}  // namespace cocos2d
