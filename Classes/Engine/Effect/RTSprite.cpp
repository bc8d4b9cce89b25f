/*
 * Wraps a texture in an autoreleased sprite, null when that fails.
 */
#include "Effect/RTSprite.h"

namespace vorlane {

RTSprite* RTSprite::create(CCTexture2D* texture) {
    auto* sprite = autoreleased(new RTSprite);
    return sprite->initWithTexture(texture) ? sprite : nullptr;
}

}  // namespace vorlane
