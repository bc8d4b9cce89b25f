#pragma once

#include "cocos2d/nodes/CCNodeRGBA.h"
#include "cocos2d/textures/CCTexture2D.h"

namespace cocos2d {

class CCSpriteFrame;

// A picture: a whole image, a part of one, or a frame of a sheet, which is shown upright and at its place in its untrimmed
// size. Anchor (0.5, 0.5).
class CCSprite : public CCNodeRGBA, public CCTextureProtocol {
public:
    // Each gives null when the file or frame does not exist.
    static CCSprite* create();
    static CCSprite* create(const std::string& file);
    static CCSprite* createWithTexture(CCTexture2D* texture);
    static CCSprite* createWithTexture(CCTexture2D* texture, const CCRect& rect);
    static CCSprite* createWithSpriteFrame(CCSpriteFrame* frame);
    static CCSprite* createWithSpriteFrameName(const std::string& name);
    CCSprite();
    ~CCSprite() override;
    bool init() override;
    virtual bool initWithFile(const std::string& file);
    virtual bool initWithTexture(CCTexture2D* texture);
    virtual bool initWithTexture(CCTexture2D* texture, const CCRect& rect);
    virtual bool initWithSpriteFrame(CCSpriteFrame* frame);
    virtual bool initWithSpriteFrameName(const std::string& name);

    CCTexture2D* getTexture() const override { return _texture; }
    void setTexture(CCTexture2D* texture) override;
    ccBlendFunc getBlendFunc() const override { return _blend; }
    void setBlendFunc(ccBlendFunc blend) override { _blend = blend; }
    // In points from the top left corner of the image; gives the node its size. On a repeating texture it may be larger.
    void setTextureRect(const CCRect& rect);
    const CCRect& getTextureRect() const { return _rect; }
    void setDisplayFrame(CCSpriteFrame* frame);
    void setFlipX(bool flip);
    void setFlipY(bool flip);
    bool isFlipX() const { return _flipX; }
    bool isFlipY() const { return _flipY; }

    void draw() override;

protected:
    void onDisplayedColorChanged() override;

    ccSpriteQuad quad;  // drawn as it stands

private:
    friend class CCSpriteBatchNode;
    friend class CCProgressTimer;

    void _show(const CCRect& rect, bool rotated, const CCPoint& offset, const CCSize& originalSize);
    void _updateQuad();

    RefPtr<CCTexture2D> _texture;
    ccBlendFunc _blend{GL_ONE, GL_ONE_MINUS_SRC_ALPHA};
    CCRect _rect;  // these four as in CCSpriteFrame
    bool _rotated = false;
    CCPoint _offset;
    CCSize _originalSize;
    bool _flipX = false, _flipY = false;
};

}  // namespace cocos2d
