#pragma once

#include <climits>

#include "cocos2d/base/CCArray.h"
#include "cocos2d/base/CCGeometry.h"

namespace cocos2d {

// One finger from began to ended: the same object all the way, so it can be kept and compared.
class CCTouch : public CCObject {
public:
    int getID() const { return _id; }  // from 0, the lowest free one
    bool isFromWheel() const { return _isFromWheel; }
    bool wasAlone() const { return _wasAlone; }  // so far no other finger has been down with it
    // Which series of clicks it belongs to; see CCClickSeries. One that nobody counted was meant for whatever it meets.
    int getSeries() const { return _series; }
    CCPoint getLocation() const;  // design points, y up
    CCPoint getPreviousLocation() const;
    CCPoint getStartLocation() const;
    CCPoint getLocationInView() const { return _point; }  // y down
    CCPoint getPreviousLocationInView() const { return _previous; }
    void setTouchInfo(int id, float x, float y);  // in view coordinates
    void setFromWheel(bool fromWheel) { _isFromWheel = fromWheel; }
    void setSeries(int series) { _series = series; }
    void setAccompanied() { _wasAlone = false; }

private:
    int _id = 0;
    int _series = INT_MAX;
    bool _started = false, _isFromWheel = false, _wasAlone = true;
    CCPoint _start, _previous, _point;
};

// Passed along with touches and never read.
class CCEvent : public CCObject {};

// The mouse wheel drags and pinches with touches of its own. Only who scrolls or zooms hears of them; what lies above everything else
// may hold them back.
enum class CCWheelUse { None, Takes, HoldsBack };

// Told of touches after it has registered with the dispatcher. A targeted handler claims a touch by answering true to
// ccTouchBegan and gets its moves and its end; a standard handler gets sets of all touches that nobody swallowed.
class CCTouchDelegate {
public:
    virtual ~CCTouchDelegate() = default;
    virtual bool ccTouchBegan(CCTouch* touch, CCEvent* event) { return false; }
    virtual void ccTouchMoved(CCTouch* touch, CCEvent* event) {}
    virtual void ccTouchEnded(CCTouch* touch, CCEvent* event) {}
    virtual void ccTouchCancelled(CCTouch* touch, CCEvent* event) {}
    virtual void ccTouchesBegan(CCSet* touches, CCEvent* event) {}
    virtual void ccTouchesMoved(CCSet* touches, CCEvent* event) {}
    virtual void ccTouchesEnded(CCSet* touches, CCEvent* event) {}
    virtual void ccTouchesCancelled(CCSet* touches, CCEvent* event) {}
    virtual CCWheelUse getWheelUse() const { return CCWheelUse::None; }
};

class CCTargetedTouchDelegate : public CCTouchDelegate {};

}  // namespace cocos2d
