/*
 * Makes sprites from a frame or from the name of one in the shared frame cache. An unknown name
 * trips an assertion that shows at most its first 255 characters.
 */
#include "Effect/QBDeformableSprite.h"

#include "cocos2d/base/CCLog.h"
#include "cocos2d/textures/CCSpriteFrameCache.h"

namespace vorlane {

QBDeformableSprite* QBDeformableSprite::createWithSpriteFrame(CCSpriteFrame* frame) {
    auto* sprite = autoreleased(new QBDeformableSprite);
    return sprite->initWithSpriteFrame(frame) ? sprite : nullptr;
}

QBDeformableSprite* QBDeformableSprite::createWithSpriteFrameName(const std::string& name) {
    CCSpriteFrame* frame = CCSpriteFrameCache::sharedSpriteFrameCache()->spriteFrameByName(name);
    if (!frame) CCAssert(false, "Invalid spriteFrameName: " + name.substr(0, 255));
    return createWithSpriteFrame(frame);
}

}  // namespace vorlane
