#include "system/BoxPainting.h"

#include <algorithm>
#include <cmath>

#include "cocos2d/director/CCEGLView.h"
#include "cocos2d/nodes/CCSprite.h"

using namespace cocos2d;

namespace os {

namespace {

ccColor4F mix(const ccColor4B& top, const ccColor4B& bottom, float share) {
    const auto channel = [share](GLubyte a, GLubyte b) { return (a + (b - a) * share) / 255; };
    return {channel(top.r, bottom.r), channel(top.g, bottom.g), channel(top.b, bottom.b), channel(top.a, bottom.a)};
}

// How far a point lies outside the box; negative inside.
float distanceTo(const CCRect& box, float radius, const CCPoint& point) {
    const float x = std::abs(point.x - box.getMidX()) - box.size.width / 2 + radius;
    const float y = std::abs(point.y - box.getMidY()) - box.size.height / 2 + radius;
    return std::hypot(std::max(x, 0.0f), std::max(y, 0.0f)) + std::min(std::max(x, y), 0.0f) - radius;
}

}  // namespace

BoxPainting::BoxPainting(const CCSize& size)
    : _pixelsPerPoint(std::min(1.0f, CCEGLView::sharedOpenGLView()->getScaleY())),
      _width(static_cast<int>(std::ceil(size.width * _pixelsPerPoint))),
      _height(static_cast<int>(std::ceil(size.height * _pixelsPerPoint))),
      _pixels(static_cast<std::size_t>(_width) * _height) {}

void BoxPainting::add(const CCRect& box, float radius, const ccColor4B& top, const ccColor4B& bottom, float softness) {
    const float edge = std::max(softness, 1 / _pixelsPerPoint);
    for (int row = 0; row < _height; ++row) {
        const float y = (row + 0.5f) / _pixelsPerPoint;
        const ccColor4F color = mix(top, bottom, std::clamp((y - box.getMinY()) / box.size.height, 0.0f, 1.0f));
        for (int column = 0; column < _width; ++column) {
            const CCPoint point((column + 0.5f) / _pixelsPerPoint, y);
            const float cover = std::clamp(0.5f - distanceTo(box, radius, point) / edge, 0.0f, 1.0f);
            if (cover > 0) _blend(static_cast<std::size_t>(row) * _width + column, {color.r, color.g, color.b, color.a * cover});
        }
    }
}

void BoxPainting::_blend(std::size_t pixel, const ccColor4F& color) {
    ccColor4F& below = _pixels[pixel];
    const float rest = 1 - color.a;
    below = {color.r * color.a + below.r * rest, color.g * color.a + below.g * rest, color.b * color.a + below.b * rest, color.a + below.a * rest};
}

CCSprite* BoxPainting::createSprite() const {
    std::vector<GLubyte> data;
    data.reserve(_pixels.size() * 4);
    for (const ccColor4F& pixel : _pixels) {
        for (const float channel : {pixel.r, pixel.g, pixel.b, pixel.a}) data.push_back(static_cast<GLubyte>(std::lround(channel * 255)));
    }
    const auto texture = RefPtr<CCTexture2D>::adopt(new CCTexture2D);
    texture->setPremultipliedAlpha(true);
    texture->initWithData(data.data(), kCCPixelFormatRGBA8888, _width, _height, CCSize(_width, _height));
    CCSprite* sprite = CCSprite::createWithTexture(texture);
    sprite->setScale(1 / _pixelsPerPoint);
    return sprite;
}

}  // namespace os
