/*
 * Runs actions inside other actions and passes time among them. Each CCActionPart takes its action
 * from waiting through running to ended, and run() leaves in the time variable what the part did
 * not use. CCComposedAction feeds its own run() from step(), or from update() when an easing
 * drives it, where t is turned back into time. Parts ask whole.mayGoOn() before they step, so a
 * pause or removal from a callback holds up the rest.
 */
#include "cocos2d/actions/CCComposedActions.h"

#include <algorithm>

#include "cocos2d/base/CCArray.h"
#include "cocos2d/base/CCLog.h"
#include "cocos2d/nodes/CCNode.h"

namespace cocos2d {

void CCActionPart::_begin(const CCAction& whole) {
    _state = State::Running;
    _action->startWithTarget(whole.getTarget());
}

void CCActionPart::_endIfDone() {
    if (_state != State::Running || !_action->isDone()) return;
    _state = State::Ended;
    _action->stop();
}

// A part that has just begun first gets step(0), which uses up the tick whose time is dropped, so
// the time handed over counts in full. A 1 second part at 0.95 that gets 0.1 ends and leaves 0.05.
// A part that ended earlier leaves time untouched.
bool CCActionPart::run(const CCAction& whole, float& time) {
    if (_state == State::Waiting) {
        _begin(whole);
        if (whole.mayGoOn() && !_action->isDone()) _action->step(0);
    }
    if (_state == State::Running && time > 0 && whole.mayGoOn() && !_action->isDone()) {
        _action->step(time);
        time = _action->isDone() ? _action->getTimeLeft(time) : 0;
    }
    _endIfDone();
    return _state == State::Ended && whole.mayGoOn();
}

// Only an interval can follow t; any other action just begins here and ends once it is done.
void CCActionPart::follow(const CCAction& whole, float t, float seconds) {
    if (_state == State::Waiting) _begin(whole);
    auto* interval = dynamic_cast<CCActionInterval*>(_action.get());
    if (_state == State::Running && interval && whole.mayGoOn()) interval->follow(t, seconds);
    _endIfDone();
}

void CCActionPart::reset() {
    if (_state == State::Running) _action->stop();
    _state = State::Waiting;
}

// --- composed

std::vector<CCAction*> CCComposedAction::listOf(CCArray* actions) {
    std::vector<CCAction*> list;
    if (!actions) return list;
    for (CCAction* action : actions->as<CCAction>()) list.push_back(action);
    return list;
}

std::vector<CCAction*> CCComposedAction::copyParts() const {
    std::vector<CCAction*> copies;
    for (const CCActionPart& part : parts) {
        auto* copy = static_cast<CCAction*>(part.getAction()->copyWithZone());
        // copyWithZone() gives a reference that the caller owns; autorelease gives it up later,
        // when the new part holds its own.
        if (copy) copy->autorelease();
        copies.push_back(copy);
    }
    return copies;
}

void CCComposedAction::addPart(CCAction* action) {
    if (CCAssert(action, "A composed action takes no null part")) parts.emplace_back(action);
}

void CCComposedAction::startWithTarget(CCNode* target) {
    CCActionInterval::startWithTarget(target);
    for (CCActionPart& part : parts) part.reset();
    _given = 0;
    _ended = false;
}

void CCComposedAction::step(float dt) {
    float time = firstTick ? 0 : dt;
    firstTick = false;
    _ended = run(time);
    // Makes getTimeLeft(), which takes elapsed minus duration, answer with what the parts left
    // over.
    if (_ended) elapsed = duration + time;
}

void CCComposedAction::update(float t) {
    const bool isLast = elapsed >= duration;
    // With duration 2 and 0.6 given so far, t 0.5 means 1 second, so 0.4 is due. When t falls
    // back, nothing is due until it passes the old mark.
    float time = isLast ? 2 * duration : std::max(0.0f, t * duration - _given);  // more than enough at the end
    _given += time;
    _ended = run(time);
}

void CCComposedAction::stop() {
    for (CCActionPart& part : parts) part.reset();
    CCActionInterval::stop();
}

// --- one after the other

CCSequence* CCSequence::create(const std::vector<CCAction*>& actions) {
    auto* sequence = autoreleased(new CCSequence);
    for (CCAction* action : actions) {
        sequence->addPart(action);
        if (action) sequence->duration += action->getDuration();
    }
    return sequence;
}

CCObject* CCSequence::copyWithZone() const { return asCopy(create(copyParts())); }

bool CCSequence::run(float& time) {
    // all_of stops at the first part that has not ended, so later ones wait, and the shared time
    // carries over what each ended part left. Without parts the answer is true at once.
    return std::all_of(parts.begin(), parts.end(), [&](CCActionPart& part) { return part.run(*this, time); });
}

// --- side by side

CCSpawn* CCSpawn::create(const std::vector<CCAction*>& actions) {
    auto* spawn = autoreleased(new CCSpawn);
    for (CCAction* action : actions) {
        spawn->addPart(action);
        if (action) spawn->duration = std::max(spawn->duration, action->getDuration());
    }
    return spawn;
}

CCObject* CCSpawn::copyWithZone() const { return asCopy(create(copyParts())); }

bool CCSpawn::run(float& time) {
    const float given = time;
    bool ended = true;
    for (CCActionPart& part : parts) {
        float left = given;
        // Each part gets the full time, and the smallest rest counts, as the last part to end
        // decides: rests of 0.1 and 0.03 leave 0.03.
        if (part.run(*this, left)) time = std::min(time, left);
        else ended = false;
        if (!mayGoOn()) return false;
    }
    return ended;
}

void CCSpawn::update(float t) {
    for (CCActionPart& part : parts) {
        const float length = part.getAction()->getDuration();
        // Stretches t to the part's own length: a 1 second part in a 2 second spawn stands at 0.5
        // when t is 0.25, and from t 0.5 on it gets its full length in seconds.
        const float share = length > 0 ? t * duration / length : 1;
        if (length >= duration) part.follow(*this, t, elapsed);
        else part.follow(*this, std::min(share, 1.0f), share < 1 ? 0 : length);
        if (!mayGoOn()) return;
    }
}

// --- again and again

CCRepeat* CCRepeat::create(CCAction* action, int times) {
    if (!CCAssert(action, "There is nothing to repeat")) return nullptr;
    auto* repeat = autoreleased(new CCRepeat);
    repeat->addPart(action);
    repeat->_times = times;
    repeat->duration = action->getDuration() * static_cast<float>(std::max(0, times));
    return repeat;
}

CCObject* CCRepeat::copyWithZone() const { return asCopy(create(copyParts().front(), _times)); }

void CCRepeat::startWithTarget(CCNode* target) {
    CCComposedAction::startWithTarget(target);
    _rounds = 0;
}

// One long step may cover several rounds: 0.7 on a fresh 0.3 second action fills two and gives the
// third 0.1. With times at 0 or below, nothing runs and it ends at once.
bool CCRepeat::run(float& time) {
    while (_rounds < _times) {
        if (!parts.front().run(*this, time)) return false;
        parts.front().reset();
        ++_rounds;
    }
    return true;
}

CCRepeatForever* CCRepeatForever::create(CCAction* action) {
    if (!CCAssert(action, "There is nothing to repeat")) return nullptr;
    auto* repeat = autoreleased(new CCRepeatForever);
    repeat->addPart(action);
    repeat->duration = action->getDuration();
    return repeat;
}

CCObject* CCRepeatForever::copyWithZone() const { return asCopy(create(copyParts().front())); }

bool CCRepeatForever::run(float& time) {
    CCActionPart& part = parts.front();
    for (;;) {
        const bool isNewRound = part.isWaiting();
        const float given = time;
        if (!part.run(*this, time)) return false;
        part.reset();
        // A round that began here and used no time would repeat without end, so the next one waits
        // for another call. A round begun in an earlier call is exempt, as it may have used its
        // time then.
        if (isNewRound && time >= given) return false;
    }
}

CCDelayTime* CCDelayTime::create(float duration) {
    auto* delay = autoreleased(new CCDelayTime);
    delay->initWithDuration(duration);
    return delay;
}

CCObject* CCDelayTime::copyWithZone() const { return asCopy(create(duration)); }

}  // namespace cocos2d
