/*
 * Holds two actions that move a node around the position it had when they started. The shake picks
 * random goals within a strength that runs from the start to the end value, and smooths the node's
 * present position toward them. The floating puts the node on a sine wave and goes on past its
 * duration, which is just the length of one wave.
 */
#include "Effect/CCShake.h"

#include <cfloat>
#include <cmath>

#include "Util/utilsMath.h"
#include "cocos2d/nodes/CCNode.h"

namespace vorlane {

CCShake* CCShake::create(float duration, const CCPoint& startStrength, const CCPoint& endStrength, float smoothing, float interval) {
    auto* shake = autoreleased(new CCShake);
    shake->initWithDuration(duration);
    shake->_startStrength = startStrength;
    shake->_endStrength = endStrength;
    shake->_smoothing = smoothing;
    shake->_interval = interval;
    return shake;
}

CCObject* CCShake::copyWithZone() const {
    CCShake* copy = create(getDuration(), _startStrength, _endStrength, _smoothing, _interval);
    copy->retain();
    return copy;
}

void CCShake::startWithTarget(CCNode* target) {
    CCActionInterval::startWithTarget(target);
    _startPosition = target->getPosition();
    _lastUpdate = 0;
}

void CCShake::update(float t) {
    // t runs from 0 to 1, so an interval of 0.1 allows at most ten moves over the whole shake,
    // whatever its duration.
    if (t - _lastUpdate < _interval) return;
    _lastUpdate = t;
    const CCPoint strength = _startStrength + (_endStrength - _startStrength) * t;
    const CCPoint goal = _startPosition + CCPoint(utils::randomFloat(-strength.x, strength.x), utils::randomFloat(-strength.y, strength.y));
    CCPoint position = getTarget()->getPosition();
    utils::smoothTowardF(position.x, goal.x, _smoothing, 0.05f);
    utils::smoothTowardF(position.y, goal.y, _smoothing, 0.05f);
    getTarget()->setPosition(position);
}

CCFloating* CCFloating::create(float period, float amplitude, float phase) {
    auto* floating = autoreleased(new CCFloating);
    floating->initWithDuration(period);
    floating->_amplitude = amplitude;
    floating->_phase = phase;
    return floating;
}

CCObject* CCFloating::copyWithZone() const {
    CCFloating* copy = create(getDuration(), _amplitude, _phase);
    copy->retain();
    return copy;
}

void CCFloating::startWithTarget(CCNode* target) {
    CCActionInterval::startWithTarget(target);
    _startPosition = target->getPosition();
}

void CCFloating::step(float dt) {
    // The first tick takes the phase in place of the time: with a period of 2 and a phase of 0.5,
    // t is 0.25 and the node starts at the crest of the wave.
    elapsed = firstTick ? _phase : elapsed + dt;
    firstTick = false;
    update(std::max(0.0f, elapsed / std::max(duration, FLT_EPSILON)));
}

void CCFloating::update(float t) {
    if (duration == 0) return;
    // Rounded to whole units, so a small amplitude moves in steps. t may exceed 1, since the sine
    // repeats.
    const float height = std::round(_amplitude * std::sin(2 * static_cast<float>(M_PI) * t));
    getTarget()->setPosition(_startPosition + CCPoint(0, height));
}

}  // namespace vorlane
