/*
 * Draws a sprite once into an offscreen canvas, reads the pixels back and keeps one bit for each:
 * whether its alpha reaches 25 of 255. Both queries answer from these bits, so later changes of
 * the sprite don't show in them. Without a canvas the mask stays empty and nothing counts as
 * opaque.
 */
#include "Effect/AlphaMask.h"

#include <algorithm>
#include <cmath>

#include "cocos2d/nodes/CCRenderTexture.h"
#include "cocos2d/nodes/CCSprite.h"

namespace vorlane {

AlphaMask::AlphaMask(CCSprite* sprite)
    : _width(static_cast<int>(std::ceil(sprite->getContentSize().width))), _height(static_cast<int>(std::ceil(sprite->getContentSize().height))) {
    constexpr unsigned char kFaintest = 25;
    CCRenderTexture* canvas = _width > 0 && _height > 0 ? CCRenderTexture::create(_width, _height) : nullptr;
    if (!canvas) return;
    canvas->begin();
    sprite->draw();  // without its place and scale
    canvas->end();
    std::vector<unsigned char> pixels(static_cast<std::size_t>(_width * _height * 4));
    canvas->readPixels(0, 0, _width, _height, pixels.data());
    for (std::size_t i = 3; i < pixels.size(); i += 4) _opaque.push_back(pixels[i] >= kFaintest);
}

bool AlphaMask::isOpaqueAt(const CCPoint& point) const {
    const int x = static_cast<int>(std::floor(point.x)), y = static_cast<int>(std::floor(point.y));
    const bool isInside = x >= 0 && x < _width && y >= 0 && y < _height && !_opaque.empty();
    return isInside && _opaque[static_cast<std::size_t>(y * _width + x)];
}

float AlphaMask::getTop() const {
    const auto highest = std::find(_opaque.rbegin(), _opaque.rend(), true);
    // The last opaque index plus one, in rows: with a width of 4 and index 9, 10 / 4 rounds up to
    // 3, the upper edge of the third row.
    return std::ceil(static_cast<float>(_opaque.rend() - highest) / static_cast<float>(_width));
}

}  // namespace vorlane
