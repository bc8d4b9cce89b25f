#pragma once

#include <cstdint>
#include <vector>

#include "cocos2d/touches/CCTouch.h"

namespace cocos2d {

// Hands touches to those who registered: targeted handlers first, by ascending priority number, then standard ones. At
// equal numbers the one registered last is asked first. Handlers are kept weakly and held during calls; they may register
// and unregister inside any call, also while a finger is down.
class CCTouchDispatcher : public CCObject {
public:
    CCTouchDispatcher();
    ~CCTouchDispatcher() override;

    void addTargetedDelegate(CCTouchDelegate* delegate, int priority, bool swallows);
    void addStandardDelegate(CCTouchDelegate* delegate, int priority);
    void removeDelegate(CCTouchDelegate* delegate);
    void setPriority(CCTouchDelegate* delegate, int priority);  // harmless when unknown

    // --- from the window and from the driver of the tests: what happened to fingers, in view coordinates
    enum class Phase { Began, Moved, Ended, Cancelled };
    struct Finger {
        int64_t key;  // the system's name for it while it is down
        CCPoint point;
    };
    void handleFingers(Phase phase, const std::vector<Finger>& fingers);
    // Turning the wheel drags or pinches with touches of its own, which skip controls. Positive: away from the user.
    void handleWheel(const CCPoint& point, float notches);
    void update(float dt) override;  // ends the wheel's touches after its last notch
    void cancelAllTouches();         // when the window loses the focus

private:
    struct State;
    State* _state;
};

}  // namespace cocos2d
