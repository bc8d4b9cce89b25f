#pragma once

#include <string>

#include "cocos2d/nodes/CCNode.h"
#include "vorlane.h"

namespace vorlane {

class ControlButton;

// A large button in a corner of the map. A press draws its ground into the corner, and what stands on it moves along.
class MapAnimatedButton : public CCNode {
public:
    void setInteractionBlocked(bool blocked);
    bool containsTouch(CCTouch* touch) const;
    void bounce(float delay);  // the popup that came from it has closed

protected:
    // The ground stands off its corner by the rest offset until it is pressed.
    MapAnimatedButton(const std::string& frame, const CCPoint& restOffset, CCObject* target, CCControlSelector action);

    virtual void onPressed() {}
    virtual void onReleased() {}
    ControlButton* getButton() const { return _button; }

private:
    void _onTouchDown(CCObject* sender, unsigned event);
    void _onTouchUp(CCObject* sender, unsigned event);
    void _moveGround(const CCPoint& place);

    const CCPoint _restOffset;
    ControlButton* _button = nullptr;
};

// Leads to other cities: a plane over a cloud, in the lower right corner.
class MapBtnAirport : public MapAnimatedButton {
public:
    static MapBtnAirport* create(CCObject* target, CCControlSelector action);

protected:
    void onPressed() override { _movePlane({40, -5}, 0.75f); }
    void onReleased() override { _movePlane({43, -8}, 0.7f); }

private:
    MapBtnAirport(CCObject* target, CCControlSelector action);
    void _movePlane(const CCPoint& offset, float scale);

    CCPoint _corner;
    CCSprite* _plane = nullptr;
};

}  // namespace vorlane
