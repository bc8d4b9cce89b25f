#pragma once

#include "cocos2d/nodes/CCSprite.h"
#include "vorlane.h"

namespace vorlane {

// A sprite of a freshly rendered texture. Draws as any sprite; the class tells where the picture came from.
class RTSprite : public CCSprite {
public:
    static RTSprite* create(CCTexture2D* texture);
};

}  // namespace vorlane
