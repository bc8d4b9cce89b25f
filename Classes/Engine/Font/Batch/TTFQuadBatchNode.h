#pragma once

#include "Font/Batch/TTFTextureAtlas.h"
#include "cocos2d/nodes/CCNode.h"

namespace vorlane {

// A page of letters as a node. Text fields and their batches own one for each page of their font, and draw its letters with a program
// of their own.
class TTFQuadBatchNode : public CCNode, public CCTextureProtocol {
public:
    static TTFQuadBatchNode* create(CCTexture2D* texture);

    TTFTextureAtlas* getAtlas() const { return _atlas; }
    CCTexture2D* getTexture() const override { return _atlas->getTexture(); }
    void setTexture(CCTexture2D* texture) override { _atlas->setTexture(texture); }
    ccBlendFunc getBlendFunc() const override { return _blend; }
    void setBlendFunc(ccBlendFunc blend) override { _blend = blend; }

    void draw() override;

private:
    RefPtr<TTFTextureAtlas> _atlas;
    ccBlendFunc _blend{GL_SRC_ALPHA, GL_ONE_MINUS_SRC_ALPHA};
};

}  // namespace vorlane
