#include "cocos2d/touches/CCTouchWheel.h"

#include <algorithm>
#include <cmath>

#include "cocos2d/director/CCDirector.h"

namespace cocos2d {

namespace {

using Phase = CCTouchDispatcher::Phase;

constexpr int64_t kFirstKey = INT64_MIN;  // no finger of the system has it
constexpr float kDragPerNotch = 250;      // design points
constexpr float kLongestStep = 100;
constexpr float kLeastDrag = 40;  // lists take less for a tap
constexpr float kPinchPerNotch = 1.1f;
constexpr float kPinchStart = 81;        // what moves by 80 points or less is no pinch yet
constexpr float kRestBeforeEnd = 0.25f;  // seconds
constexpr float kMostNotches = 2, kNotchesPerSecond = 10;

}  // namespace

void CCTouchWheel::turn(const CCPoint& point, const CCPoint& notches) {
    const bool isSideways = std::abs(notches.x) > std::abs(notches.y);
    if (getTouchCount() > 0 && isSideways != _isSideways) return;  // no stroke is quite straight
    _isSideways = isSideways;
    _rest = 0;
    const float taken = _take(isSideways ? notches.x : notches.y);
    if (getTouchCount() == 2) return _pinch(taken);
    _waitingNotches += taken;
    if (std::abs(_waitingNotches) * kDragPerNotch < kLeastDrag) return;
    const float turned = _waitingNotches;
    stop();  // every turn takes hold at the pointer again, which may have moved to another list
    _centre = point;
    _points = {point};
    _send(Phase::Began, 0, 1);
    if (_isSideways || _dispatcher._isSwallowed(kFirstKey)) return _drag(turned * kDragPerNotch);
    _startPinch();
    _pinch(turned);
}

float CCTouchWheel::_take(float notches) {
    const float taken = std::clamp(notches, -_ready, _ready);
    _ready -= std::abs(taken);
    return taken;
}

void CCTouchWheel::update(float dt) {
    _ready = std::min(_ready + kNotchesPerSecond * dt, kMostNotches);
    _rest += dt;
    if (_rest >= kRestBeforeEnd) stop();
}

void CCTouchWheel::stop() {
    _waitingNotches = 0;
    _send(Phase::Cancelled, 0, getTouchCount());
    _points.clear();
}

// Away from the user is down and to the right, so that lists of both directions follow; by steps, as a list that is pulled far beyond its end doesn't move at all.
// The finger then rests, or the list would coast on.
void CCTouchWheel::_drag(float distance) {
    const CCPoint direction = _isSideways ? CCPoint(-1, 0) : CCPoint(1, 1);
    const int steps = static_cast<int>(std::ceil(std::abs(distance) / kLongestStep));
    for (int i = 1; i <= steps; ++i) {
        const float way = distance * static_cast<float>(i) / static_cast<float>(steps);
        _points = {_centre + direction * way};
        _send(Phase::Moved, 0, 1);
    }
    _send(Phase::Moved, 0, 1);
}

void CCTouchWheel::_startPinch() {
    _radius = _centre.x < CCDirector::sharedDirector()->getWinSize().width / 2 ? kPinchStart : -kPinchStart;
    _points.push_back(_centre + CCPoint(_radius, 0));
    _send(Phase::Began, 1, 1);
    _pinch(0);
}

void CCTouchWheel::_pinch(float notches) {
    _radius *= std::pow(kPinchPerNotch, notches);
    _points = {_centre - CCPoint(_radius, 0), _centre + CCPoint(_radius, 0)};
    _send(Phase::Moved, 0, 2);
}

void CCTouchWheel::_send(Phase phase, int firstTouch, int count) {
    std::vector<CCTouchDispatcher::Finger> fingers;
    for (int i = firstTouch; i < firstTouch + count; ++i) fingers.push_back({kFirstKey + i, _points[static_cast<std::size_t>(i)]});
    if (count > 0) _dispatcher._handOut(phase, fingers, true);
}

}  // namespace cocos2d
