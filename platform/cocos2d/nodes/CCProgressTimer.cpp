/*
 * Shows a share of a sprite by cutting its quad instead of scaling it. draw() works out the
 * visible range of each side from the percentage, maps it onto the stored picture, cuts that part
 * out and tints it with this node's colour. The sprite is held but not added as a child; it only
 * lends its picture.
 */
#include "cocos2d/nodes/CCProgressTimer.h"

#include <algorithm>

#include "cocos2d/gl/CCShaderCache.h"
#include "cocos2d/nodes/CCQuads.h"
#include "cocos2d/nodes/CCSprite.h"

namespace cocos2d {

namespace {

struct Range {
    float start, end;
};

// The visible shares of one side: around the midpoint, yet inside the picture.
Range visibleRange(float rate, float percentage, float midpoint) {
    // At 25 percent, rate 1 gives 0.25 and rate 0 gives 1, a side that always shows whole.
    const float share = std::clamp(1 - rate + rate * percentage / 100, 0.0f, 1.0f);
    // Share 0.25 around midpoint 0.5 spans 0.375 to 0.625; around midpoint 0 it is pushed inside
    // to 0 to 0.25.
    const float start = std::clamp(midpoint - share / 2, 0.0f, 1 - share);
    return {start, start + share};
}

// The same range as shares of the stored picture, which covers only a part of a trimmed one.
Range withinStored(Range visible, float length, float storedStart, float storedEnd) {
    const auto share = [&](float line) { return std::clamp((line * length - storedStart) / (storedEnd - storedStart), 0.0f, 1.0f); };
    return {share(visible.start), share(visible.end)};
}

ccColor4B multiplied(const ccColor4B& a, const ccColor4B& b) {
    const auto channel = [](GLubyte x, GLubyte y) { return static_cast<GLubyte>(x * y / 255); };
    return {channel(a.r, b.r), channel(a.g, b.g), channel(a.b, b.b), channel(a.a, b.a)};
}

}  // namespace

CCProgressTimer* CCProgressTimer::create(CCSprite* sprite) {
    auto* timer = autoreleased(new CCProgressTimer);
    return timer->initWithSprite(sprite) ? timer : nullptr;
}

CCProgressTimer::CCProgressTimer() {
    setAnchorPoint({0.5f, 0.5f});
    CCNode::setShaderProgram(CCShaderCache::sharedShaderCache()->programForKey(kCCShader_PositionTextureColor));
}

CCProgressTimer::~CCProgressTimer() = default;

bool CCProgressTimer::initWithSprite(CCSprite* sprite) {
    if (!sprite || !init()) return false;
    _sprite = sprite;
    setContentSize(sprite->getContentSize());
    return true;
}

void CCProgressTimer::draw() {
    if (!_sprite) return;
    const ccSpriteQuad& whole = _sprite->quad;
    const CCSize size = _sprite->getContentSize();
    const Range x = withinStored(visibleRange(_barChangeRate.x, _percentage, _midpoint.x), size.width, whole.bl.x, whole.br.x);
    const Range y = withinStored(visibleRange(_barChangeRate.y, _percentage, _midpoint.y), size.height, whole.bl.y, whole.tl.y);
    ccSpriteQuad part = ccGetPartOfQuad(whole, {x.start, y.start, x.end - x.start, y.end - y.start});
    const ccColor4B color = ccGetVertexColor(getDisplayedColor(), getDisplayedOpacity(), _sprite->getTexture());
    // Keeps the sprite's own tint, taken from one corner for the whole part.
    ccSetQuadColor(part, multiplied(whole.tl.color, color));
    ccDrawQuads(&part, 1, getShaderProgram(), _sprite->getTexture(), _sprite->getBlendFunc());
}

}  // namespace cocos2d
