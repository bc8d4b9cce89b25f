#pragma once

#include <vector>

#include "cocos2d/base/CCGeometry.h"

namespace cocos2d {
class CCSprite;
}

namespace os {

// A picture made of rounded boxes, one over the other: panels and buttons that need no files. Lengths are design points, y
// runs down.
class BoxPainting {
public:
    explicit BoxPainting(const cocos2d::CCSize& size);

    // The colour runs from the upper edge to the lower one. A soft box fades out over that length around its edge.
    void add(const cocos2d::CCRect& box, float radius, const cocos2d::ccColor4B& top, const cocos2d::ccColor4B& bottom, float softness = 0);
    cocos2d::CCSprite* createSprite() const;

private:
    float _pixelsPerPoint;
    int _width, _height;
    std::vector<cocos2d::ccColor4F> _pixels;  // premultiplied
};

}  // namespace os
