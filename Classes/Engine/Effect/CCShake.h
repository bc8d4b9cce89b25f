#pragma once

#include "cocos2d/actions/CCAction.h"
#include "cocos2d/base/CCGeometry.h"
#include "vorlane.h"

namespace vorlane {

// Shakes a node around its place, with a strength that changes over the duration.
class CCShake : public CCActionInterval {
public:
    // smoothing: how slowly it follows its random goals; interval: the share of the duration between two of them.
    static CCShake* create(float duration, const CCPoint& startStrength, const CCPoint& endStrength, float smoothing, float interval);
    CCObject* copyWithZone() const override;
    void startWithTarget(CCNode* target) override;
    void update(float t) override;

private:
    CCPoint _startStrength, _endStrength, _startPosition;
    float _smoothing = 1, _interval = 0, _lastUpdate = 0;
};

// Lets a node hover up and down around its place until it is stopped.
class CCFloating : public CCActionInterval {
public:
    static CCFloating* create(float period, float amplitude, float phase);  // phase: seconds
    CCObject* copyWithZone() const override;
    void startWithTarget(CCNode* target) override;
    void step(float dt) override;
    void update(float t) override;
    bool isDone() const override { return false; }

private:
    CCPoint _startPosition;
    float _amplitude = 0, _phase = 0;
};

}  // namespace vorlane
