/*
 * Paints rounded boxes in memory, pixel by pixel, and turns the result into a sprite. The
 * constructor fixes the resolution, add blends one box after another over what is there, and
 * createSprite rounds the sums to bytes and uploads them. Colours come in with plain alpha and are
 * kept multiplied by it.
 */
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
    // Measured from the centre of the corner's circle. In a box of 100 by 100 with radius 20, the
    // middle of a side gives 20 - 20 = 0, and the square corner 28.3 - 20 = 8.3, outside.
    const float x = std::abs(point.x - box.getMidX()) - box.size.width / 2 + radius;
    const float y = std::abs(point.y - box.getMidY()) - box.size.height / 2 + radius;
    return CCPoint(std::max(x, 0.0f), std::max(y, 0.0f)).getLength() + std::min(std::max(x, y), 0.0f) - radius;
}

// The new colour has plain alpha and is multiplied here; the one below already is, so it is only
// weakened by the rest.
void blend(ccColor4F& below, const ccColor4F& color) {
    const float rest = 1 - color.a;
    below = {color.r * color.a + below.r * rest, color.g * color.a + below.g * rest, color.b * color.a + below.b * rest, color.a + below.a * rest};
}

GLubyte toByte(float channel) { return static_cast<GLubyte>(channel * 255 + 0.5f); }

}  // namespace

// Never more than one pixel per point: a larger window stretches the picture instead of costing
// more memory. The sizes use _pixelsPerPoint, so it has to be declared before them.
BoxPainting::BoxPainting(const CCSize& size)
    : _pixelsPerPoint(std::min(1.0f, CCEGLView::sharedOpenGLView()->getScaleY())),
      _width(static_cast<int>(std::ceil(size.width * _pixelsPerPoint))),
      _height(static_cast<int>(std::ceil(size.height * _pixelsPerPoint))),
      _pixels(static_cast<std::size_t>(_width) * _height) {}

void BoxPainting::add(const CCRect& box, float radius, const ccColor4B& top, const ccColor4B& bottom, float softness) {
    // Even a hard edge fades over one pixel, which smooths it. Half of the fade lies inside the
    // box, so bend is where the sides stop having any effect.
    const float edge = std::max(softness, 1 / _pixelsPerPoint), bend = std::max(radius, edge / 2);
    const auto getColumn = [this](float x) { return std::clamp(static_cast<int>(std::lround(x * _pixelsPerPoint)), 0, _width); };
    // Between these columns a row has a single colour, which is worked out once. A box narrower
    // than two bends has no such part: last becomes first, and each pixel is still painted exactly
    // once.
    const int first = getColumn(box.getMinX() + bend), last = std::max(first, getColumn(box.getMaxX() - bend));
    for (int row = 0; row < _height; ++row) {
        const float y = (row + 0.5f) / _pixelsPerPoint;
        const ccColor4F color = mix(top, bottom, std::clamp((y - box.getMinY()) / box.size.height, 0.0f, 1.0f));
        const auto getColor = [&](float x) {
            const float cover = std::clamp(0.5f - distanceTo(box, radius, {x, y}) / edge, 0.0f, 1.0f);
            return ccColor4F{color.r, color.g, color.b, color.a * cover};
        };
        ccColor4F* pixels = &_pixels[static_cast<std::size_t>(row) * _width];
        const auto paint = [&](int from, int to) {
            for (int column = from; column < to; ++column) blend(pixels[column], getColor((column + 0.5f) / _pixelsPerPoint));
        };
        paint(0, first);
        const ccColor4F middle = getColor(box.getMidX());  // all the way between the bends
        for (int column = first; column < last; ++column) blend(pixels[column], middle);
        paint(last, _width);
    }
}

CCSprite* BoxPainting::createSprite() const {
    std::vector<ccColor4B> data(_pixels.size());
    std::transform(_pixels.begin(), _pixels.end(), data.begin(), [](const ccColor4F& pixel) {
        return ccColor4B{toByte(pixel.r), toByte(pixel.g), toByte(pixel.b), toByte(pixel.a)};
    });
    const auto texture = RefPtr<CCTexture2D>::adopt(new CCTexture2D);
    texture->setPremultipliedAlpha(true);
    texture->initWithData(data.data(), kCCPixelFormatRGBA8888, _width, _height, CCSize(_width, _height));
    CCSprite* sprite = CCSprite::createWithTexture(texture);
    // Back to design points: at half a pixel per point, a picture 1460 wide has 730 pixels and is
    // shown at scale 2.
    sprite->setScale(1 / _pixelsPerPoint);
    return sprite;
}

}  // namespace os
