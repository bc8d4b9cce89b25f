#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "cocos2d/touches/CCClickSeries.h"
#include "cocos2d/touches/CCTouch.h"

namespace cocos2d {

class CCTouchWheel;

// Hands touches to those who registered: targeted handlers first, by ascending priority number, then standard ones. At
// equal numbers the one registered last is asked first. Handlers are kept weakly and held during calls; they may register
// and unregister inside any call, also while a finger is down: a handler that comes back still has the touches it claimed.
class CCTouchDispatcher : public CCObject {
public:
    CCTouchDispatcher();
    ~CCTouchDispatcher() override;

    // Registering anew moves a handler in front of those with its number.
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
    // Turning the wheel drags or pinches with touches of its own; see CCWheelUse. Positive: to the right, and away from the user.
    void handleWheel(const CCPoint& point, const CCPoint& notches);
    void update(float dt) override;  // once a frame; ends the wheel's touches after its last notch
    void cancelAllTouches();         // when the window loses the focus

    CCClickSeries& getClicks() { return _clicks; }

private:
    friend class CCTouchWheel;
    struct Handler;
    struct DownTouch;
    using Handlers = std::vector<std::shared_ptr<Handler>>;
    using DownTouches = std::vector<std::shared_ptr<DownTouch>>;

    void _insert(std::shared_ptr<Handler> handler);
    std::shared_ptr<Handler> _handlerOf(CCTouchDelegate* delegate) const;
    Handlers _livingHandlers();
    void _lead(const std::vector<Finger>& fingers);
    void _handOut(Phase phase, const std::vector<Finger>& fingers, bool fromWheel);
    DownTouches _putDown(const std::vector<Finger>& fingers, bool fromWheel);
    DownTouches _move(const std::vector<Finger>& fingers);
    int _lowestFreeId() const;
    void _offer(DownTouch& touch, const Handlers& handlers, bool fromWheel);
    void _tellClaimers(DownTouch& touch, Phase phase);
    void _tellStandardHandlers(const DownTouches& touches, Phase phase, const Handlers& handlers, bool fromWheel);
    bool _isSwallowed(int64_t key) const;

    Handlers _handlers;  // in the order in which they are asked
    DownTouches _touches;
    CCClickSeries _clicks;
    RefPtr<CCEvent> _event;
    std::unique_ptr<CCTouchWheel> _wheel;
};

}  // namespace cocos2d
