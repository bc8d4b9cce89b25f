#include "Effect/RTSprite.h"

namespace vorlane {

RTSprite* RTSprite::create(CCTexture2D* texture) {
    auto* sprite = new RTSprite;
    sprite->autorelease();
    return sprite->initWithTexture(texture) ? sprite : nullptr;
}

}  // namespace vorlane
