/*
 * Blends a node's tint multiplier and offset from the values it has at the start to the given
 * ones, while the flash tint program is set on the node and those below it. It then either leaves
 * the final tint in place or resets tint and program through restoreShader. On a target that isn't
 * a tint node it runs its time without any change.
 */
#include "Effect/CCFlashAdvancedTintTo.h"

#include "Shader/ShaderNodes.h"
#include "cocos2d/gl/CCShaderCache.h"
#include "cocos2d/nodes/CCNodeRGBA.h"

namespace vorlane {

namespace {

using TintNode = ShaderFlashTint<CCNodeRGBA>;

ccColor4B mix(const ccColor4B& a, const ccColor4B& b, float t) {
    // The difference is an int and may be negative: from 200 to 100 at t = 0.5 gives 150.
    const auto channel = [t](GLubyte from, GLubyte to) { return static_cast<GLubyte>(from + static_cast<float>(to - from) * t); };
    return {channel(a.r, b.r), channel(a.g, b.g), channel(a.b, b.b), channel(a.a, b.a)};
}

}  // namespace

CCFlashAdvancedTintTo* CCFlashAdvancedTintTo::create(float duration, const ccColor4B& multiplier, const ccColor4B& offset, bool restoreWhenDone) {
    auto* tint = autoreleased(new CCFlashAdvancedTintTo);
    tint->initWithDuration(duration);
    tint->_multiplier = multiplier;
    tint->_offset = offset;
    tint->_restoresWhenDone = restoreWhenDone;
    return tint;
}

CCObject* CCFlashAdvancedTintTo::copyWithZone() const {
    CCFlashAdvancedTintTo* copy = create(getDuration(), _multiplier, _offset, _restoresWhenDone);
    // create hands out an autoreleased action; whoever asks for a copy gets a reference of its own
    // to release.
    copy->retain();
    return copy;
}

void CCFlashAdvancedTintTo::startWithTarget(CCNode* target) {
    CCActionInterval::startWithTarget(target);
    const auto* node = dynamic_cast<TintNode*>(target);
    if (!node) return;
    // Read anew at each start, so a tint that follows another goes on from where that one stopped.
    _startMultiplier = node->getTintMultiplier();
    _startOffset = node->getTintOffset();
    setShaderProgramRecursive(target, getShaderFlashTint());
}

void CCFlashAdvancedTintTo::update(float t) {
    auto* node = dynamic_cast<TintNode*>(getTarget());
    if (!node) return;
    if (_restoresWhenDone && isDone()) {
        restoreShader(node);
        return;
    }
    node->setTintMultiplier(mix(_startMultiplier, _multiplier, t));
    node->setTintOffset(mix(_startOffset, _offset, t));
}

void CCFlashAdvancedTintTo::restoreShader(CCNode* node) {
    if (auto* tinted = dynamic_cast<TintNode*>(node)) {
        tinted->setTintMultiplier({255, 255, 255, 255});
        tinted->setTintOffset({0, 0, 0, 0});
    }
    setShaderProgramRecursive(node, CCShaderCache::sharedShaderCache()->programForKey(kCCShader_PositionTexture));
}

}  // namespace vorlane
