#pragma once

#include <vector>

#include "cocos2d/touches/CCTouchDispatcher.h"

namespace cocos2d {

// Turns the mouse wheel into touches: one that drags the list below the pointer, or, where nobody swallows it, two that
// pinch around the pointer. They end as cancelled, so they never click.
//
// Two fingers on a touch pad turn it, too. The system makes many notches of each little way of theirs, and most of them are left out;
// sideways they drag what lies below them.
class CCTouchWheel {
public:
    explicit CCTouchWheel(CCTouchDispatcher& dispatcher) : _dispatcher(dispatcher) {}

    void turn(const CCPoint& point, const CCPoint& notches);
    void update(float dt);
    void stop();
    int getTouchCount() const { return static_cast<int>(_points.size()); }

private:
    float _take(float notches);
    void _drag(float distance);
    void _startPinch();
    void _pinch(float notches);
    void _send(CCTouchDispatcher::Phase phase, int firstTouch, int count);

    CCTouchDispatcher& _dispatcher;
    CCPoint _centre;
    std::vector<CCPoint> _points;  // where its touches are
    bool _isSideways = false;
    float _ready = 2;           // how many notches may come at once
    float _waitingNotches = 0;  // fine wheels turn by fractions
    float _radius = 0;          // of the pinch, towards the middle of the window
    float _rest = 0;            // seconds since the last notch
};

}  // namespace cocos2d
