#pragma once

#include <vector>

#include "cocos2d/nodes/CCNode.h"
#include "cocos2d/textures/CCTexture2D.h"

namespace cocos2d {

class CCSprite;

// Draws all sprites below it with one call, in z order. They keep everything of their own; one with a program of its own
// is drawn by itself at its place in the order. All show the batch's texture.
class CCSpriteBatchNode : public CCNode, public CCTextureProtocol {
public:
    static CCSpriteBatchNode* create(const std::string& file, int capacity);
    static CCSpriteBatchNode* createWithTexture(CCTexture2D* texture, int capacity);
    CCSpriteBatchNode();
    ~CCSpriteBatchNode() override;
    virtual bool initWithFile(const std::string& file, int capacity);
    virtual bool initWithTexture(CCTexture2D* texture, int capacity);  // the capacity is only a start

    CCTexture2D* getTexture() const override { return _texture; }
    void setTexture(CCTexture2D* texture) override;
    ccBlendFunc getBlendFunc() const override { return _blend; }
    void setBlendFunc(ccBlendFunc blend) override { _blend = blend; }

    using CCNode::addChild;
    void addChild(CCNode* child, int z, int tag) override;  // refuses a sprite of another texture
    void visit() override;

private:
    // Each is given the transform from the node's parent, or from the sprite itself, to the batch.
    void _collect(CCSprite* sprite, const CCAffineTransform& parentToBatch);
    void _collectBelowSprite(CCNode* node, const CCAffineTransform& parentToBatch);
    void _add(CCSprite* sprite, const CCAffineTransform& toBatch);
    void _drawCollected();

    RefPtr<CCTexture2D> _texture;
    ccBlendFunc _blend{GL_ONE, GL_ONE_MINUS_SRC_ALPHA};
    std::vector<ccSpriteQuad> _quads;  // of the sprites since the last draw call, in the batch's space
};

}  // namespace cocos2d
