#pragma once

#include <climits>

#include "cocos2d/base/CCSelector.h"

namespace cocos2d {

constexpr unsigned kCCRepeatForever = UINT_MAX;

// Calls member functions of objects every frame or at intervals. It holds a plain object while something of it is
// scheduled. A longer interval keeps its pace: the time left over counts.
// pauseTarget and resumeTarget may be called on any thread; a wake-up that arrives while the target runs is never lost.
class CCScheduler : public CCObject {
public:
    void scheduleSelector(CCTimeSelector selector, CCObject* target, float interval, bool paused);  // for ever; 0: every frame
    void scheduleSelector(CCTimeSelector selector, CCObject* target, float interval, unsigned repeat, float delay, bool paused);
    void unscheduleSelector(CCTimeSelector selector, CCObject* target);
    void unscheduleAllForTarget(CCObject* target);
    void scheduleUpdateForTarget(CCObject* target, int priority, bool paused);
    void unscheduleUpdateForTarget(CCObject* target);

    // Act on everything scheduled for the target; nothing for an unknown one.
    void pauseTarget(CCObject* target);
    void resumeTarget(CCObject* target);
    bool isTargetPaused(CCObject* target) const;

    // One frame, called by the director: per-frame updates by priority, then timers.
    void update(float dt) override;
};

}  // namespace cocos2d
