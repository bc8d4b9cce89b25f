/*
 * Plays an inner interval with bent time. CCEase::update() puts t through the curve and hands the
 * result to the inner action's follow() with the unbent elapsed seconds, so a plain interval ends
 * by the clock even when the curve overshoots. The curves are functions of t and one extra value,
 * and the create functions at the end pair each class with its curve.
 */
#include "cocos2d/actions/CCEaseActions.h"

#include <cmath>

#include "cocos2d/base/CCLog.h"
#include "cocos2d/nodes/CCNode.h"

namespace cocos2d {

namespace {

constexpr float kPi = static_cast<float>(M_PI);

// A curve and its mirror image, each over half of the time.
template <CCEase::Curve in>
float inOut(float t, float value) {
    // With powerIn at rate 2, t 0.25 gives 0.125 and t 0.75 gives 0.875.
    return t < 0.5f ? in(2 * t, value) / 2 : 1 - in(2 - 2 * t, value) / 2;
}

float sineIn(float t, float) { return 1 - std::cos(kPi * t / 2); }
float sineOut(float t, float) { return std::sin(kPi * t / 2); }
float sineInOut(float t, float) { return (1 - std::cos(kPi * t)) / 2; }
// Without the case for t 0 the curve would begin at 2 to the power of -10, about 0.001, and not at
// 0.
float exponentialIn(float t, float) { return t <= 0 ? 0 : std::exp2(10 * (t - 1)); }
float exponentialOut(float t, float) { return t >= 1 ? 1 : 1 - std::exp2(-10 * t); }
float powerIn(float t, float rate) { return t > 0 ? std::pow(t, rate) : 0; }  // an easing around this one may go below 0
float powerOut(float t, float rate) { return powerIn(t, 1 / rate); }
// Stays below 0 until t reaches s / (s + 1): with s 1.70158, t 0.5 gives about -0.088.
float backIn(float t, float s) { return t * t * ((s + 1) * t - s); }
float backOut(float t, float s) { return 1 - backIn(1 - t, s); }

float elasticOut(float t, float period) {
    if (t <= 0 || t >= 1) return t;
    return std::exp2(-10 * t) * std::sin((t - period / 4) * 2 * kPi / period) + 1;
}

}  // namespace

bool CCEase::_init(CCActionInterval* inner, Curve curve, float value) {
    if (!CCAssert(inner, "There is nothing to ease")) return false;
    _inner = inner;
    _curve = curve;
    _value = value;
    return initWithDuration(inner->getDuration());
}

CCObject* CCEase::copyWithZone() const {
    const auto inner = RefPtr<CCActionInterval>::adopt(static_cast<CCActionInterval*>(_inner->copyWithZone()));
    // A plain CCEase is enough for every easing, as the curve and its value hold all that the
    // named classes differ in.
    return asCopy(make<CCEase>(inner, _curve, _value));
}

void CCEase::startWithTarget(CCNode* target) {
    CCActionInterval::startWithTarget(target);
    _inner->startWithTarget(target);
}

void CCEase::update(float t) { _inner->follow(_curve(t, _value), elapsed); }

void CCEase::stop() {
    _inner->stop();
    CCActionInterval::stop();
}

#define CC_DEFINE_EASE(Name, curve) \
    Name* Name::create(CCActionInterval* inner) { return make<Name>(inner, curve); }
#define CC_DEFINE_EASE_WITH(Name, curve) \
    Name* Name::create(CCActionInterval* inner, float value) { return make<Name>(inner, curve, value); }

CC_DEFINE_EASE(CCEaseSineIn, sineIn)
CC_DEFINE_EASE(CCEaseSineOut, sineOut)
CC_DEFINE_EASE(CCEaseSineInOut, sineInOut)
CC_DEFINE_EASE(CCEaseExponentialIn, exponentialIn)
CC_DEFINE_EASE(CCEaseExponentialOut, exponentialOut)
CC_DEFINE_EASE(CCEaseExponentialInOut, inOut<exponentialIn>)
CC_DEFINE_EASE_WITH(CCEaseIn, powerIn)
CC_DEFINE_EASE_WITH(CCEaseOut, powerOut)
CC_DEFINE_EASE_WITH(CCEaseInOut, inOut<powerIn>)
CC_DEFINE_EASE_WITH(CCEaseBackIn, backIn)
CC_DEFINE_EASE_WITH(CCEaseBackOut, backOut)
CC_DEFINE_EASE_WITH(CCEaseElasticOut, elasticOut)

CCEaseBackInOut* CCEaseBackInOut::create(CCActionInterval* inner, float overshoot) {
    // Stored already scaled; a copy takes the stored value, so it is not scaled twice.
    return make<CCEaseBackInOut>(inner, inOut<backIn>, overshoot * 1.525f);
}

}  // namespace cocos2d
