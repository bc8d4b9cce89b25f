#pragma once

#include "Widget/ControlButton.h"

namespace vorlane {

// A switch whose knob is tapped or dragged between two places. The owner asks isOn() when it is told of a tap.
class SlidingButton : public ControlButton {
public:
    static SlidingButton* create(const std::string& frame, CCObject* target, CCControlSelector selector);

    void setBasePosition(const CCPoint& position);
    void setSlideRange(float first, float second);  // from the base position; the first is not the larger one
    void setInverted(bool inverted) { _isInverted = inverted; }
    void setOn(bool on);  // at the second place, or at the first when inverted
    bool isOn() const { return _isOn; }

    void ccTouchMoved(CCTouch* touch, CCEvent* event) override;
    void ccTouchEnded(CCTouch* touch, CCEvent* event) override;
    void ccTouchCancelled(CCTouch* touch, CCEvent* event) override;

private:
    float _getRestingPlace() const;
    void _placeKnob();
    void _endDrag();

    float _first = 0, _second = 0;
    CCPoint _base;
    bool _isDragging = false;
    bool _isOn = false;
    bool _isInverted = false;
};

}  // namespace vorlane
