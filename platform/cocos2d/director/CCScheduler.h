#pragma once

#include <climits>
#include <mutex>
#include <unordered_map>
#include <vector>

#include "cocos2d/base/CCSelector.h"

namespace cocos2d {

constexpr unsigned kCCRepeatForever = UINT_MAX;

// Calls member functions of objects every frame or at intervals. It holds an object while something of it is scheduled here;
// only what a node schedules with its own members ends with the node instead.
// A longer interval keeps its pace: the time left over counts.
// pauseTarget and resumeTarget may be called on any thread; a wake-up that arrives while the target runs is never lost.
class CCScheduler : public CCObject {
public:
    CCScheduler();
    ~CCScheduler() override;

    void scheduleSelector(CCTimeSelector selector, CCObject* target, float interval, bool paused);  // for ever; 0: every frame
    // First after the delay (without one, after an interval), then as often again as repeat says.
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

private:
    friend class CCNode;
    class Target;
    class Timer;
    using Timers = std::vector<RefPtr<Timer>>;

    void _addTimer(CCTimeSelector selector, CCObject* target, float interval, unsigned repeat, float delay, bool paused, bool holds);
    void _addUpdate(CCObject* target, int priority, bool paused, bool holds);
    void _pause(CCObject* target, bool evenIfWoken);
    Target* _findTarget(CCObject* object) const;
    Target* _makeTarget(CCObject* object, bool paused, bool holds);
    void _remove(Timers& timers, Timer* timer);
    void _removeAll(Timers& timers, Target* target);
    void _step(Timers& timers, Timer* timer, float dt);
    void _call(Timers& timers, Timer* timer, float dt);
    void _setCalled(Target* target, bool called);

    Timers _updates;  // by priority
    Timers _timers;
    std::unordered_map<CCObject*, RefPtr<Target>> _targets;
    mutable std::mutex _mutex;  // guards _targets and what a target says about being paused
};

}  // namespace cocos2d
