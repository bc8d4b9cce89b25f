/*
 * Shows a picture as a single quad that is kept ready between frames. Loading by file, texture or
 * frame name leads to setTexture, for texture and blending, and to _show, which stores the
 * rectangle, rotation, trim offset and untrimmed size. Both run _updateQuad, which derives corner
 * places and texture coordinates from those fields and the flips. Colour has its own path,
 * onDisplayedColorChanged, and is computed again when the texture changes, since it depends on
 * that too. draw() then passes the quad on as it stands.
 */
#include "cocos2d/nodes/CCSprite.h"

#include <utility>

#include "cocos2d/base/CCLog.h"
#include "cocos2d/gl/CCShaderCache.h"
#include "cocos2d/nodes/CCQuads.h"
#include "cocos2d/textures/CCSpriteFrameCache.h"
#include "cocos2d/textures/CCTextureCache.h"

namespace cocos2d {

namespace {

// A new sprite, or null when its initialisation fails.
template <class Initialise>
CCSprite* make(const Initialise& initialise) {
    auto* sprite = autoreleased(new CCSprite);
    // On failure the sprite is left to the autorelease pool, so nothing is deleted here.
    return initialise(*sprite) ? sprite : nullptr;
}

}  // namespace

CCSprite* CCSprite::create() {
    return make([](CCSprite& sprite) { return sprite.init(); });
}

CCSprite* CCSprite::create(const std::string& file) {
    return make([&](CCSprite& sprite) { return sprite.initWithFile(file); });
}

CCSprite* CCSprite::createWithTexture(CCTexture2D* texture) {
    return make([&](CCSprite& sprite) { return sprite.initWithTexture(texture); });
}

CCSprite* CCSprite::createWithTexture(CCTexture2D* texture, const CCRect& rect) {
    return make([&](CCSprite& sprite) { return sprite.initWithTexture(texture, rect); });
}

CCSprite* CCSprite::createWithSpriteFrame(CCSpriteFrame* frame) {
    return make([&](CCSprite& sprite) { return sprite.initWithSpriteFrame(frame); });
}

CCSprite* CCSprite::createWithSpriteFrameName(const std::string& name) {
    return make([&](CCSprite& sprite) { return sprite.initWithSpriteFrameName(name); });
}

CCSprite::CCSprite() {
    setAnchorPoint({0.5f, 0.5f});
    CCNode::setShaderProgram(CCShaderCache::sharedShaderCache()->programForKey(kCCShader_PositionTextureColor));
    // Opaque white, so the quad has a defined colour before the first texture or colour change
    // sets one.
    ccSetQuadColor(quad, {255, 255, 255, 255});
}

CCSprite::~CCSprite() = default;

bool CCSprite::init() { return CCNodeRGBA::init(); }

bool CCSprite::initWithFile(const std::string& file) { return initWithTexture(CCTextureCache::sharedTextureCache()->addImage(file)); }

// The null test must come first, as the size is read from the texture.
bool CCSprite::initWithTexture(CCTexture2D* texture) { return texture && initWithTexture(texture, CCRect(CCPointZero, texture->getContentSize())); }

bool CCSprite::initWithTexture(CCTexture2D* texture, const CCRect& rect) {
    if (!texture || !init()) return false;
    setTexture(texture);
    setTextureRect(rect);
    return true;
}

bool CCSprite::initWithSpriteFrame(CCSpriteFrame* frame) {
    if (!frame || !init()) return false;
    setDisplayFrame(frame);
    return true;
}

bool CCSprite::initWithSpriteFrameName(const std::string& name) {
    return initWithSpriteFrame(CCSpriteFrameCache::sharedSpriteFrameCache()->spriteFrameByName(name));
}

void CCSprite::setTexture(CCTexture2D* texture) {
    // Setting the same texture again changes nothing, which also keeps a blend function given
    // through setBlendFunc. Another texture replaces that function with its own, so a special one
    // must be set afterwards.
    if (_texture == texture) return;
    _texture = texture;
    _blend = ccGetBlendFuncOf(texture);
    // The rectangle stays the old one here. Callers that switch to a texture with another layout
    // follow up with a new rectangle, as setDisplayFrame does.
    _updateQuad();
    onDisplayedColorChanged();
}

// A plain rectangle counts as untrimmed: the original size equals the rectangle and the offset is
// zero, so the quad starts at the node's origin.
void CCSprite::setTextureRect(const CCRect& rect) { _show(rect, false, CCPointZero, rect.size); }

void CCSprite::setDisplayFrame(CCSpriteFrame* frame) {
    // The result of CCAssert guards the code below, so a null frame leaves the sprite as it was.
    if (!CCAssert(frame, "A sprite shows no null frame")) return;
    setTexture(frame->getTexture());
    _show(frame->getRect(), frame->isRotated(), frame->getOffset(), frame->getOriginalSize());
}

void CCSprite::setFlipX(bool flip) {
    _flipX = flip;
    _updateQuad();
}

void CCSprite::setFlipY(bool flip) {
    _flipY = flip;
    _updateQuad();
}

void CCSprite::draw() { ccDrawQuads(&quad, 1, getShaderProgram(), _texture, _blend); }

void CCSprite::onDisplayedColorChanged() { ccSetQuadColor(quad, ccGetVertexColor(getDisplayedColor(), getDisplayedOpacity(), _texture)); }

void CCSprite::_show(const CCRect& rect, bool rotated, const CCPoint& offset, const CCSize& originalSize) {
    _rect = rect;
    _rotated = rotated;
    _offset = offset;
    _originalSize = originalSize;
    setContentSize(originalSize);
    _updateQuad();
}

// A flip mirrors the untrimmed picture, so the trimmed one changes sides in it.
void CCSprite::_updateQuad() {
    // With an original width of 100, a stored width of 60 and offset 10, the picture spans 30 to
    // 90. Flipped, the offset is -10 and it spans 10 to 70, the exact mirror image.
    const CCPoint offset(_flipX ? -_offset.x : _offset.x, _flipY ? -_offset.y : _offset.y);
    const CCSize size = _rect.size;
    ccSetQuadPlace(quad,
                   {(_originalSize.width - size.width) / 2 + offset.x, (_originalSize.height - size.height) / 2 + offset.y, size.width, size.height});
    // Without a texture the quad gets its place only; setTexture calls this again and fills in the
    // coordinates.
    if (!_texture) return;
    // Sets the coordinates afresh, so the exchanges below start from the unflipped picture each
    // time instead of undoing the last flip.
    ccSetQuadPicture(quad, *_texture, _rect, _rotated);
    // Only texture coordinates change corners; places and colours stay. With both flips each
    // corner ends up with the coordinates of the one diagonally opposite.
    const auto exchange = [](ccSpriteVertex& a, ccSpriteVertex& b) {
        std::swap(a.u, b.u);
        std::swap(a.v, b.v);
    };
    if (_flipX) {
        exchange(quad.tl, quad.tr);
        exchange(quad.bl, quad.br);
    }
    if (_flipY) {
        exchange(quad.tl, quad.bl);
        exchange(quad.tr, quad.br);
    }
}

}  // namespace cocos2d
