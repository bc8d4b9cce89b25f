#pragma once

#include "cocos2d/base/CCGeometry.h"
#include "cocos2d/textures/CCTexture2D.h"

namespace cocos2d {

// A picture of a sheet: its place in the texture, and where that lies in the untrimmed picture.
class CCSpriteFrame : public CCObject {
public:
    // rect: in points from the top left of the texture, width and height as seen upright. offset: the centre of the trimmed
    // picture from that of the untrimmed one, y up.
    static CCSpriteFrame* create(CCTexture2D* texture, const CCRect& rect, bool rotated, const CCPoint& offset, const CCSize& originalSize);
    static CCSpriteFrame* createWithTexture(CCTexture2D* texture, const CCRect& rect);

    CCTexture2D* getTexture() const { return _texture; }
    const CCRect& getRect() const { return _rect; }
    bool isRotated() const { return _rotated; }  // stored turned a quarter to the right
    CCSize getOriginalSize() const { return _originalSize; }
    CCPoint getOffset() const { return _offset; }
    void setOffset(const CCPoint& offset) { _offset = offset; }

private:
    RefPtr<CCTexture2D> _texture;
    CCRect _rect;
    bool _rotated = false;
    CCPoint _offset;
    CCSize _originalSize;
};

}  // namespace cocos2d
