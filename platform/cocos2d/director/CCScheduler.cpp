/*
 * Calls scheduled member functions once a frame or at intervals. A Timer is one such function; the
 * timers of an object share a Target, which counts them over both lists, knows whether the object
 * is paused and may keep it alive. Scheduling goes through _makeTarget and ending through _remove,
 * which drops the Target with its last timer. _call marks the Target as running, so that a wake-up
 * during the call outweighs a pause that follows it.
 */
#include "cocos2d/director/CCScheduler.h"

#include <algorithm>
#include <atomic>

#include "cocos2d/base/CCLog.h"
#include "cocos2d/base/CCWalk.h"

namespace cocos2d {

// An object that something is scheduled for.
class CCScheduler::Target : public CCObject {
public:
    Target(CCObject* object, bool paused) : address(object), object(object), paused(paused) {}

    CCObject* const address;
    const WeakPtr<CCObject> object;
    RefPtr<CCObject> held;
    int timers = 0;
    // Atomic because isDue reads it without the lock while other threads may change it.
    std::atomic<bool> paused;
    bool isCalled = false;  // now
    bool wasWoken = false;  // since that call began
};

// One member function that is called again and again.
class CCScheduler::Timer : public CCObject {
public:
    bool isDue() const { return !ended && target->object && !target->paused; }
    double nextPeriod() const { return calls == 0 && delay > 0 ? delay : interval; }

    RefPtr<Target> target;
    CCTimeSelector selector;
    int priority = 0;
    double interval = 0, delay = 0, elapsed = 0;
    unsigned repeat = kCCRepeatForever, calls = 0;
    bool ended = false;
};

CCScheduler::CCScheduler() = default;
CCScheduler::~CCScheduler() = default;

// --- targets

CCScheduler::Target* CCScheduler::_findTarget(CCObject* object) const {
    // Takes no lock itself: callers such as resumeTarget already hold the mutex, which must not be
    // locked twice.
    const auto found = _targets.find(object);
    // Another object may have lived at this address before.
    return found != _targets.end() && found->second->object.get() == object ? found->second.get() : nullptr;
}

CCScheduler::Target* CCScheduler::_makeTarget(CCObject* object, bool paused, bool holds) {
    const std::lock_guard<std::mutex> lock(_mutex);
    Target* target = _findTarget(object);
    if (!target) {
        // The wish to start paused counts only for a new Target; a known one keeps its state. An
        // entry left by a dead object at this address is replaced, and the old Target lives on in
        // its timers until they are removed.
        target = new Target(object, paused);
        _targets[object] = RefPtr<Target>::adopt(target);
    }
    // Stays held until the last timer ends, even if later ones are added without holding.
    if (holds) target->held = object;
    return target;
}

void CCScheduler::pauseTarget(CCObject* target) { _pause(target, false); }

void CCScheduler::_pause(CCObject* object, bool evenIfWoken) {
    const std::lock_guard<std::mutex> lock(_mutex);
    Target* target = _findTarget(object);
    // If another thread resumes the object just before the running function pauses it, the pause
    // is dropped. Otherwise the object would sleep through its wake-up.
    if (target && (evenIfWoken || !target->wasWoken)) target->paused = true;
}

void CCScheduler::resumeTarget(CCObject* object) {
    const std::lock_guard<std::mutex> lock(_mutex);
    Target* target = _findTarget(object);
    if (!target) return;
    target->paused = false;
    target->wasWoken = target->isCalled;
}

bool CCScheduler::isTargetPaused(CCObject* object) const {
    const std::lock_guard<std::mutex> lock(_mutex);
    const Target* target = _findTarget(object);
    return target && target->paused;
}

// --- timers

void CCScheduler::scheduleSelector(CCTimeSelector selector, CCObject* target, float interval, bool paused) {
    _addTimer(selector, target, interval, kCCRepeatForever, 0, paused, true);
}

void CCScheduler::scheduleSelector(CCTimeSelector selector, CCObject* target, float interval, unsigned repeat, float delay, bool paused) {
    _addTimer(selector, target, interval, repeat, delay, paused, true);
}

void CCScheduler::scheduleUpdateForTarget(CCObject* target, int priority, bool paused) { _addUpdate(target, priority, paused, true); }

void CCScheduler::_addTimer(CCTimeSelector selector, CCObject* object, float interval, unsigned repeat, float delay, bool paused, bool holds) {
    if (!CCAssert(object && selector, "A timer needs a target and a selector")) return;
    Target* target = _makeTarget(object, paused, holds);
    // The same function is not scheduled twice for a target: only the interval changes, while
    // elapsed time, delay and repeat stay.
    for (Timer* timer : _timers) {
        if (timer->target != target || timer->selector != selector) continue;
        timer->interval = interval;  // it runs already
        return;
    }
    auto timer = RefPtr<Timer>::adopt(new Timer);
    timer->target = target;
    timer->selector = selector;
    timer->interval = interval;
    timer->delay = delay;
    timer->repeat = repeat;
    ++target->timers;
    _timers.push_back(std::move(timer));
}

void CCScheduler::_addUpdate(CCObject* object, int priority, bool paused, bool holds) {
    if (!CCAssert(object, "An update needs a target")) return;
    Target* target = _makeTarget(object, paused, holds);
    for (Timer* timer : _updates) {
        if (timer->target == target) return;  // it runs already
    }
    auto timer = RefPtr<Timer>::adopt(new Timer);
    timer->target = target;
    // The interval stays 0, so _step calls it once a frame.
    timer->selector = &CCObject::update;
    timer->priority = priority;
    ++target->timers;
    // Lower priorities run first, equal ones in the order in which they were scheduled.
    const auto place =
        std::upper_bound(_updates.begin(), _updates.end(), priority, [](int wanted, const RefPtr<Timer>& other) { return wanted < other->priority; });
    _updates.insert(place, std::move(timer));
}

void CCScheduler::unscheduleSelector(CCTimeSelector selector, CCObject* object) {
    const Target* target = _findTarget(object);
    if (!target) return;
    for (Timer* timer : _timers) {
        // Returns at once, since erasing makes the iterators of this loop invalid.
        if (timer->target == target && timer->selector == selector) return _remove(_timers, timer);
    }
}

void CCScheduler::unscheduleUpdateForTarget(CCObject* object) {
    if (Target* target = _findTarget(object)) _removeAll(_updates, target);
}

void CCScheduler::unscheduleAllForTarget(CCObject* object) {
    // Held because the first pass may remove the last timer and with it the entry in _targets.
    const RefPtr<Target> target = _findTarget(object);
    if (!target) return;
    _removeAll(_updates, target);
    _removeAll(_timers, target);
}

void CCScheduler::_removeAll(Timers& timers, Target* target) {
    const RefPtr<CCObject> held = target->held;  // its end may unschedule others
    // Goes backwards, so that erasing shifts only entries already looked at.
    for (std::size_t i = timers.size(); i > 0; --i) {
        if (timers[i - 1]->target == target) _remove(timers, timers[i - 1]);
    }
}

void CCScheduler::_remove(Timers& timers, Timer* timer) {
    timer->ended = true;
    // Copied first, since erasing may free the timer.
    const RefPtr<Target> target = timer->target;
    timers.erase(std::find(timers.begin(), timers.end(), timer));
    if (--target->timers > 0) return;
    const RefPtr<CCObject> released = std::move(target->held);  // after the lock: its end may come back here
    const std::lock_guard<std::mutex> lock(_mutex);
    const auto entry = _targets.find(target->address);
    // The address may belong to a newer Target by now, and that one must stay.
    if (entry != _targets.end() && entry->second == target) _targets.erase(entry);
}

// --- a frame

void CCScheduler::update(float dt) {
    const CCWalk<Timer> updates(_updates), timers(_timers);
    for (Timer* timer : updates) _step(_updates, timer, dt);
    for (Timer* timer : timers) _step(_timers, timer, dt);
}

void CCScheduler::_step(Timers& timers, Timer* timer, float dt) {
    // An object that is not held may have died without unscheduling its timers.
    if (!timer->ended && !timer->target->object) _remove(timers, timer);
    if (!timer->isDue()) return;
    timer->elapsed += dt;
    // With an interval of 0.25 and frames of 0.1, the third frame reaches 0.3, calls with 0.25 and
    // keeps 0.05. A first frame of 0.6 calls twice. isDue is asked again because the call may
    // pause or unschedule.
    while (timer->isDue() && timer->elapsed >= timer->nextPeriod()) {
        const double period = timer->nextPeriod();
        const double step = period > 0 ? period : timer->elapsed;
        timer->elapsed -= step;
        _call(timers, timer, static_cast<float>(step));
        // An interval of 0 means once a frame. Without this the loop would not end, as an elapsed
        // time of 0 reaches a period of 0.
        if (timer->interval <= 0) return;
    }
}

void CCScheduler::_call(Timers& timers, Timer* timer, float dt) {
    // Keeps the object alive through the call even if _remove lets go of it.
    const CCHold<CCObject> object(timer->target->object.get());
    // A repeat of 2 makes three calls, the third of which ends the timer. No count can exceed
    // kCCRepeatForever, the largest unsigned value.
    if (++timer->calls > timer->repeat) _remove(timers, timer);  // before the call, which may schedule it anew
    _setCalled(timer->target, true);
    timer->selector(object, dt);
    _setCalled(timer->target, false);
}

void CCScheduler::_setCalled(Target* target, bool called) {
    const std::lock_guard<std::mutex> lock(_mutex);
    target->isCalled = called;
    // Cleared at both ends of a call, so a wake-up only cancels pauses within the same call.
    target->wasWoken = false;
}

}  // namespace cocos2d
