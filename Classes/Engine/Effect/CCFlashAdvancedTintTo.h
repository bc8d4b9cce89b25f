#pragma once

#include "cocos2d/actions/CCAction.h"
#include "cocos2d/base/CCGeometry.h"
#include "vorlane.h"

namespace vorlane {

// Tints a ShaderFlashTint node and all below it: their colours times a multiplier, plus an offset, both running to the given ones.
class CCFlashAdvancedTintTo : public CCActionInterval {
public:
    static CCFlashAdvancedTintTo* create(float duration, const ccColor4B& multiplier, const ccColor4B& offset, bool restoreWhenDone);
    CCObject* copyWithZone() const override;
    void startWithTarget(CCNode* target) override;
    void update(float t) override;

    static void restoreShader(CCNode* node);  // untinted and drawn plainly again

private:
    ccColor4B _multiplier, _offset, _startMultiplier, _startOffset;
    bool _restoresWhenDone = false;
};

}  // namespace vorlane
