/*
 * Keeps a running action's target and, for timed actions, turns frame times into the 0 to 1 that
 * update() receives; follow() lets an outer action set both values directly.
 */
#include "cocos2d/actions/CCAction.h"

#include <algorithm>

#include "cocos2d/actions/CCActionList.h"
#include "cocos2d/nodes/CCNode.h"

namespace cocos2d {

void CCAction::startWithTarget(CCNode* target) { _target = target; }
void CCAction::stop() { _target = nullptr; }

bool CCAction::mayGoOn() const { return getTarget() && !CCActionList::isInterrupted(getTarget()); }

CCObject* CCAction::asCopy(CCAction* created) const {
    if (!created) return nullptr;
    created->_tag = _tag;
    created->retain();
    return created;
}

bool CCActionInterval::initWithDuration(float seconds) {
    duration = seconds > 0 ? seconds : 0;
    return true;
}

// With duration 1, elapsed 1.05 and given 0.1, 0.05 is left for whatever comes next.
float CCActionInterval::getTimeLeft(float given) const { return std::clamp(elapsed - duration, 0.0f, given); }

void CCActionInterval::startWithTarget(CCNode* target) {
    CCAction::startWithTarget(target);
    elapsed = 0;
    firstTick = true;
}

// The first tick drops dt, so the action shows its beginning first. A duration of 0 goes straight
// to update(1) without dividing.
void CCActionInterval::step(float dt) {
    elapsed = firstTick ? 0 : elapsed + dt;
    firstTick = false;
    update(elapsed < duration ? elapsed / duration : 1);
}

void CCActionInterval::follow(float t, float seconds) {
    elapsed = seconds;
    firstTick = false;
    update(t);
}

}  // namespace cocos2d
