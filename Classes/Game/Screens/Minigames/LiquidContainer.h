#pragma once

#include <vector>

#include "cocos2d/actions/CCAction.h"
#include "cocos2d/nodes/CCRenderTexture.h"
#include "vorlane.h"

namespace vorlane {

class LiquidSprite;

// Shows its children as if they lay below a thin layer of moving liquid, and out of focus where that is asked for. Its
// middle is its origin.
class LiquidContainer : public CCRenderTexture {
public:
    static LiquidContainer* create(const CCSize& size);

    void setBlur(float amount);  // 0: sharp, 1: about a hundredth of the picture
    float getBlur() const { return _blur; }
    void setSprite(CCSprite* sprite) override;
    void update(float dt) override;
    void visit() override;

private:
    LiquidContainer();
    void _blurAcross();

    const float _resolution;           // its texture is no finer than the window
    LiquidSprite* _surface = nullptr;  // a child
    RefPtr<CCRenderTexture> _across;   // what it shows, blurred in one direction
    RefPtr<CCSprite> _content;         // the same, sharp
    float _elapsed = 0, _blur = 0;
};

// Brings what a liquid container shows into focus, or out of it.
class MicroscopeBlurTo : public CCActionInterval {
public:
    static MicroscopeBlurTo* create(float duration, float blur);
    CCObject* copyWithZone() const override;
    void startWithTarget(CCNode* target) override;
    void update(float t) override;

private:
    float _start = 0, _end = 0;
};

}  // namespace vorlane
