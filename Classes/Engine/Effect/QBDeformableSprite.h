#pragma once

#include "cocos2d/nodes/CCSprite.h"
#include "vorlane.h"

namespace vorlane {

// A sprite whose four corners are set freely: the light rays of the pack opening. Whatever changes the sprite's picture, colour,
// opacity or flips writes its part of the corners again, so set them last.
class QBDeformableSprite : public CCSprite {
public:
    static QBDeformableSprite* createWithSpriteFrame(CCSpriteFrame* frame);
    static QBDeformableSprite* createWithSpriteFrameName(const std::string& name);

    void setQuad(const ccSpriteQuad& corners) { quad = corners; }
};

}  // namespace vorlane
