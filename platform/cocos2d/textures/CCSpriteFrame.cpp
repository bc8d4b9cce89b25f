/*
 * Makes autoreleased frames that hold on to their texture and take the measurements unchecked. The
 * short form passes through the long one as an upright picture with nothing trimmed off.
 */
#include "cocos2d/textures/CCSpriteFrame.h"

namespace cocos2d {

CCSpriteFrame* CCSpriteFrame::create(CCTexture2D* texture, const CCRect& rect, bool rotated, const CCPoint& offset, const CCSize& originalSize) {
    auto* frame = autoreleased(new CCSpriteFrame);
    frame->_texture = texture;
    frame->_rect = rect;
    frame->_rotated = rotated;
    frame->_offset = offset;
    frame->_originalSize = originalSize;
    return frame;
}

CCSpriteFrame* CCSpriteFrame::createWithTexture(CCTexture2D* texture, const CCRect& rect) {
    return create(texture, rect, false, CCPointZero, rect.size);
}

}  // namespace cocos2d
