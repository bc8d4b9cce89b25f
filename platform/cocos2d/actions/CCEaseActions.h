/*
 * Declares the common easing class and, by macro, a thin class for each curve that adds only
 * create(). An easing holds its inner action, starts and stops it along with itself and takes over
 * its duration, so the inner action must not be given to a node as well. The macros serve this
 * header alone and are undefined at its end.
 */
#pragma once

#include "cocos2d/actions/CCAction.h"

// Easings: they bend the time that an inner action gets. They may be nested.
namespace cocos2d {

class CCEase : public CCActionInterval {
public:
    using Curve = float (*)(float t, float value);

    CCObject* copyWithZone() const override;
    void startWithTarget(CCNode* target) override;
    void update(float t) override;
    void stop() override;

protected:
    // Gives null when _init() refuses a null inner action; the unused easing is then left to the
    // autorelease pool.
    template <class Ease>
    static Ease* make(CCActionInterval* inner, Curve curve, float value = 0) {
        auto* ease = autoreleased(new Ease);
        return ease->_init(inner, curve, value) ? ease : nullptr;
    }

private:
    bool _init(CCActionInterval* inner, Curve curve, float value);

    RefPtr<CCActionInterval> _inner;
    Curve _curve = nullptr;
    // Handed to the curve on every call; curves without a setting ignore it.
    float _value = 0;
};

// create(inner): a fixed curve.
#define CC_DECLARE_EASE(Name)                         \
    class Name : public CCEase {                      \
    public:                                           \
        static Name* create(CCActionInterval* inner); \
    }

// create(inner, value): a curve with a rate, an overshoot or a period.
#define CC_DECLARE_EASE_WITH(Name, Value)                          \
    class Name : public CCEase {                                   \
    public:                                                        \
        static Name* create(CCActionInterval* inner, float Value); \
    }

CC_DECLARE_EASE(CCEaseSineIn);
CC_DECLARE_EASE(CCEaseSineOut);
CC_DECLARE_EASE(CCEaseSineInOut);
CC_DECLARE_EASE(CCEaseExponentialIn);
CC_DECLARE_EASE(CCEaseExponentialOut);
CC_DECLARE_EASE(CCEaseExponentialInOut);
CC_DECLARE_EASE_WITH(CCEaseIn, rate);
CC_DECLARE_EASE_WITH(CCEaseOut, rate);
CC_DECLARE_EASE_WITH(CCEaseInOut, rate);
CC_DECLARE_EASE_WITH(CCEaseBackIn, overshoot = 1.70158f);
CC_DECLARE_EASE_WITH(CCEaseBackOut, overshoot = 1.70158f);
CC_DECLARE_EASE_WITH(CCEaseBackInOut, overshoot = 1.70158f);
CC_DECLARE_EASE_WITH(CCEaseElasticOut, period = 0.3f);

#undef CC_DECLARE_EASE
#undef CC_DECLARE_EASE_WITH

}  // namespace cocos2d
