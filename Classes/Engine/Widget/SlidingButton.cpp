/*
 * A switch whose knob slides between two places beside a base position. A drag moves the knob with
 * the finger and release picks the nearer side, while a tap changes sides. The state changes
 * before the knob is placed, since its resting place follows from it.
 */
#include "Widget/SlidingButton.h"

#include <algorithm>
#include <cmath>

#include "cocos2d/touches/CCTouch.h"

namespace vorlane {

namespace {

const CCSize kEverywhere(100000, 100000);
constexpr float kUnsteadyTap = 25;  // a finger that moves less has tapped

}  // namespace

SlidingButton* SlidingButton::create(const std::string& frame, CCObject* target, CCControlSelector selector) {
    auto* button = autoreleased(new SlidingButton);
    if (!button->initWithFrame(frame, target, selector, CCRectZero)) return nullptr;
    button->setTouchAreaExtension(CCSizeZero, kEverywhere);  // a mouse may even leave the window with it
    return button;
}

void SlidingButton::setBasePosition(const CCPoint& position) {
    _base = position;
    setPositionY(position.y);
    _placeKnob();
}

// Both are offsets from the base position, and first must not exceed second, or the clamping in
// ccTouchMoved() would give first throughout.
void SlidingButton::setSlideRange(float first, float second) {
    _first = first;
    _second = second;
    _placeKnob();
}

void SlidingButton::setOn(bool on) {
    _isOn = on;
    _placeKnob();
}

float SlidingButton::_getRestingPlace() const { return _isOn == _isInverted ? _first : _second; }

void SlidingButton::_placeKnob() { setPositionX(_base.x + _getRestingPlace()); }

void SlidingButton::ccTouchMoved(CCTouch* touch, CCEvent* event) {
    const float way = touch->getLocation().x - touch->getStartLocation().x;
    if (std::abs(way) >= kUnsteadyTap) _isDragging = true;
    // Measured from the start of the touch: in a range of 0 to 60, from rest at 0, a way of 45
    // gives 45 and 80 gives 60.
    if (_isDragging && isEnabled()) setPositionX(_base.x + std::max(std::min(_getRestingPlace() + way, _second), _first));
    ControlButton::ccTouchMoved(touch, event);
}

void SlidingButton::ccTouchEnded(CCTouch* touch, CCEvent* event) {
    const float offset = getPositionX() - _base.x;
    // Read before _endDrag() moves the knob. At 45 of 60 it is nearer the second place, which
    // means on unless inverted; the exact middle counts as second.
    const bool isNearFirst = offset - _first < _second - offset;
    if (isEnabled() && pushed) _isOn = _isDragging ? _isInverted == isNearFirst : !_isOn;
    _endDrag();
    ControlButton::ccTouchEnded(touch, event);
}

void SlidingButton::ccTouchCancelled(CCTouch* touch, CCEvent* event) {
    _endDrag();
    ControlButton::ccTouchCancelled(touch, event);
}

void SlidingButton::_endDrag() {
    _isDragging = false;
    _placeKnob();
}

}  // namespace vorlane
