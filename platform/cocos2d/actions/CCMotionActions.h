/*
 * Declares the timed and immediate actions that change a node's position, scale, rotation or skew.
 * The path actions share one base: a subclass only tells through offsetAt how far from the start
 * the node is at progress t, while the base keeps the start and the last step. "To" and "By"
 * variants derive from one another and mostly differ in startWithTarget, because a goal and a
 * difference can only be turned into each other once the node's state at the start is known.
 */
#pragma once

#include "cocos2d/actions/CCAction.h"
#include "cocos2d/base/CCGeometry.h"

// Actions that place, scale and turn a node. "To" actions read their start values when they start. Moves add up: each
// applies only its difference to the last step.
namespace cocos2d {

// Moves a node along a path that begins where the node is.
class CCPathAction : public CCActionInterval {
public:
    void startWithTarget(CCNode* target) override;
    void update(float t) override;

protected:
    virtual CCPoint offsetAt(float t) const = 0;  // from the start

private:
    // Private, so that a subclass shapes the path through offsetAt alone and cannot disturb the
    // sums that let several moves add up.
    CCPoint _start, _last;
};

class CCMoveBy : public CCPathAction {
public:
    static CCMoveBy* create(float duration, const CCPoint& delta);
    CCObject* copyWithZone() const override;

protected:
    // A straight line: a delta of (100, 40) gives (25, 10) at t = 0.25. Nothing is clamped here,
    // so a t above 1 leads beyond the end.
    CCPoint offsetAt(float t) const override { return delta * t; }

    // CCMoveTo inherits offsetAt, so whatever this holds is the way it goes.
    CCPoint delta;
};

class CCMoveTo : public CCMoveBy {
public:
    static CCMoveTo* create(float duration, const CCPoint& to);
    CCObject* copyWithZone() const override;
    void startWithTarget(CCNode* target) override;

private:
    // Kept apart from delta because the same goal means another difference from each start: to
    // reach x = 100 from x = 30, delta.x has to be 70.
    CCPoint _to;
};

// Has no duration and no update: all its work belongs to startWithTarget.
class CCPlace : public CCAction {
public:
    static CCPlace* create(const CCPoint& position);
    CCObject* copyWithZone() const override;
    void startWithTarget(CCNode* target) override;

private:
    CCPoint _position;
};

class CCJumpBy : public CCPathAction {
public:
    static CCJumpBy* create(float duration, const CCPoint& delta, float height, int jumps);
    CCObject* copyWithZone() const override;

protected:
    CCPoint offsetAt(float t) const override;

    CCPoint delta;
    float height = 0;
    int jumps = 1;
};

// Does not override offsetAt, so it follows the same arc as CCJumpBy and differs only in how it
// starts.
class CCJumpTo : public CCJumpBy {
public:
    static CCJumpTo* create(float duration, const CCPoint& to, float height, int jumps);
    CCObject* copyWithZone() const override;
    void startWithTarget(CCNode* target) override;

private:
    CCPoint _to;
};

// A cubic curve; all points are relative to the start.
class CCBezierBy : public CCPathAction {
public:
    static CCBezierBy* create(float duration, const CCPoint& control1, const CCPoint& control2, const CCPoint& end);
    CCObject* copyWithZone() const override;

protected:
    CCPoint offsetAt(float t) const override;

    CCPoint control1, control2, end;
};

// The same with points in the parent's space.
class CCBezierTo : public CCBezierBy {
public:
    static CCBezierTo* create(float duration, const CCPoint& control1, const CCPoint& control2, const CCPoint& end);
    CCObject* copyWithZone() const override;
    void startWithTarget(CCNode* target) override;

private:
    // The goal in the parent's space. The inherited control1, control2 and end are the ones
    // relative to the start, so the two sets must not be mixed up.
    CCPoint _control1, _control2, _end;
};

// Calls setScale(s) when both factors are equal, else setScale(x, y).
class CCScaleTo : public CCActionInterval {
public:
    static CCScaleTo* create(float duration, float scale);
    static CCScaleTo* create(float duration, float x, float y);
    CCObject* copyWithZone() const override;
    void startWithTarget(CCNode* target) override;
    void update(float t) override;

protected:
    // CCScaleBy has no update of its own and its factors are private to it, so they can take
    // effect only through these ends.
    float endX = 1, endY = 1;

private:
    float _startX = 1, _startY = 1;
};

class CCScaleBy : public CCScaleTo {
public:
    static CCScaleBy* create(float duration, float factor);
    static CCScaleBy* create(float duration, float x, float y);
    CCObject* copyWithZone() const override;
    void startWithTarget(CCNode* target) override;

private:
    float _factorX = 1, _factorY = 1;
};

// Turns the shorter way round.
class CCRotateTo : public CCActionInterval {
public:
    static CCRotateTo* create(float duration, float degrees);
    CCObject* copyWithZone() const override;
    void startWithTarget(CCNode* target) override;
    void update(float t) override;

protected:
    // Takes finished differences for both axes, so the choice of direction is made before this
    // call.
    void start(CCNode* target, float deltaX, float deltaY);

    float degrees = 0;

private:
    float _startX = 0, _startY = 0, _deltaX = 0, _deltaY = 0;
};

// Adds no field: the inherited degrees is here the amount to turn, not the angle to reach.
class CCRotateBy : public CCRotateTo {
public:
    static CCRotateBy* create(float duration, float degrees);
    CCObject* copyWithZone() const override;
    void startWithTarget(CCNode* target) override;
};

class CCSkewTo : public CCActionInterval {
public:
    static CCSkewTo* create(float duration, float x, float y);
    CCObject* copyWithZone() const override;
    void startWithTarget(CCNode* target) override;
    void update(float t) override;

protected:
    float endX = 0, endY = 0;

private:
    float _startX = 0, _startY = 0;
};

class CCSkewBy : public CCSkewTo {
public:
    static CCSkewBy* create(float duration, float x, float y);
    CCObject* copyWithZone() const override;
    void startWithTarget(CCNode* target) override;

private:
    // The inherited update cannot see these; they have to reach it through endX and endY.
    float _deltaX = 0, _deltaY = 0;
};

}  // namespace cocos2d
