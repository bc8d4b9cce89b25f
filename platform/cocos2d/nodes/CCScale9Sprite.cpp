/*
 * Draws one sprite frame as nine quads, three by three, so that the middle parts stretch with the
 * content size while the corners keep theirs. A change of size, insets or hollowness ends in
 * _updateQuads, which cuts each axis into three parts with stretch() and combines the two results
 * into quads. Colour comes separately through onDisplayedColorChanged, and a rebuild carries it
 * over from the first quad. draw() hands over the finished array without computing geometry. Until
 * a frame is set, rebuilding, colouring and drawing do nothing.
 */
#include "cocos2d/nodes/CCScale9Sprite.h"

#include <algorithm>

#include "cocos2d/gl/CCShaderCache.h"
#include "cocos2d/nodes/CCQuads.h"
#include "cocos2d/textures/CCSpriteFrameCache.h"

namespace cocos2d {

namespace {

struct Range {
    float start, end;
};

// The four lines along one side that bound the three rows of parts.
struct Lines {
    float picture[4];  // as shares of the stored picture
    float place[4];    // in the stretched sprite
};

// Stretches a frame of the given length to size: what lies between the caps grows or shrinks, the corners only shrink when
// they don't fit. Of the frame only the stored range is there to be drawn.
Lines stretch(float length, Range caps, Range stored, float size) {
    // Clamping gives 0 <= start <= end <= length, so insets that reach beyond the frame can't
    // produce a part of negative width.
    caps.start = std::clamp(caps.start, 0.0f, length);
    caps.end = std::clamp(caps.end, caps.start, length);
    size = std::max(size, 0.0f);
    const float corners = caps.start + length - caps.end;
    // With length 30 and caps at 10 and 20 the corners take 20. Size 60 leaves them whole and puts
    // the middle at 10 to 50; size 10 halves them and the middle shrinks to nothing at 5. The
    // division is reached only when corners is above zero.
    const float squeeze = corners > size ? size / corners : 1;
    const Range middle{caps.start * squeeze, size - (length - caps.end) * squeeze};

    const auto before = [&](float line) { return line * squeeze; };
    const auto inside = [&](float line) { return middle.start + (line - caps.start) / (caps.end - caps.start) * (middle.end - middle.start); };
    const auto behind = [&](float line) { return size - (length - line) * squeeze; };
    // inside() divides by the width of the middle, so it is used strictly between the caps, where
    // that width is above zero.
    const auto place = [&](float line) { return line <= caps.start ? before(line) : line < caps.end ? inside(line) : behind(line); };

    // A cap line that falls into the trimmed border moves to the nearest stored edge, which leaves
    // the part beyond it without width. With 5 to 30 stored and caps at 10 and 20, the shares
    // become 0.2 and 0.6.
    const float first = std::clamp(caps.start, stored.start, stored.end), second = std::clamp(caps.end, stored.start, stored.end);
    const float width = std::max(stored.end - stored.start, 1e-6f);
    return {{0, (first - stored.start) / width, (second - stored.start) / width, 1},
            // A middle without width is one line in the frame and two in the sprite.
            {place(stored.start), place(first), second == caps.end ? middle.end : place(second), place(stored.end)}};
}

}  // namespace

CCScale9Sprite* CCScale9Sprite::createWithSpriteFrameName(const std::string& name, const CCRect& capInsets) {
    auto* sprite = autoreleased(new CCScale9Sprite);
    return sprite->initWithSpriteFrameName(name, capInsets) ? sprite : nullptr;
}

CCScale9Sprite* CCScale9Sprite::createWithSpriteFrame(CCSpriteFrame* frame, const CCRect& capInsets) {
    auto* sprite = autoreleased(new CCScale9Sprite);
    return sprite->initWithSpriteFrame(frame, capInsets) ? sprite : nullptr;
}

CCScale9Sprite::CCScale9Sprite() {
    setAnchorPoint({0.5f, 0.5f});
    CCNode::setShaderProgram(CCShaderCache::sharedShaderCache()->programForKey(kCCShader_PositionTextureColor));
}

CCScale9Sprite::~CCScale9Sprite() = default;

bool CCScale9Sprite::initWithSpriteFrameName(const std::string& name, const CCRect& capInsets) {
    return initWithSpriteFrame(CCSpriteFrameCache::sharedSpriteFrameCache()->spriteFrameByName(name), capInsets);
}

bool CCScale9Sprite::initWithSpriteFrame(CCSpriteFrame* frame, const CCRect& capInsets) {
    if (!frame || !frame->getTexture() || !init()) return false;
    _frame = frame;
    _capInsets = capInsets;
    // Needs _frame and _capInsets set before it, as it builds the quads from them. The colour
    // follows once the quads exist.
    setPreferredSize(frame->getOriginalSize());
    onDisplayedColorChanged();
    return true;
}

// The qualified call bypasses overrides, so a subclass whose setContentSize calls setPreferredSize
// does not recurse.
void CCScale9Sprite::setPreferredSize(const CCSize& size) { CCScale9Sprite::setContentSize(size); }

CCSize CCScale9Sprite::getPreferredSize() const { return getContentSize(); }

CCSize CCScale9Sprite::getOriginalSize() const { return _frame ? _frame->getOriginalSize() : CCSizeZero; }

void CCScale9Sprite::setCapInsets(const CCRect& insets) {
    _capInsets = insets;
    _updateQuads();
}

void CCScale9Sprite::setHollow(bool hollow) {
    _isHollow = hollow;
    _updateQuads();
}

void CCScale9Sprite::setContentSize(const CCSize& size) {
    // The new size must be stored first, because _updateQuads reads it back through
    // getContentSize().
    CCNodeRGBA::setContentSize(size);
    _updateQuads();
}

void CCScale9Sprite::draw() {
    if (!_frame) return;
    CCTexture2D* texture = _frame->getTexture();
    ccDrawQuads(_quads.data(), static_cast<int>(_quads.size()), getShaderProgram(), texture, ccGetBlendFuncOf(texture));
}

void CCScale9Sprite::onDisplayedColorChanged() {
    if (!_frame) return;
    const ccColor4B color = ccGetVertexColor(getDisplayedColor(), getDisplayedOpacity(), _frame->getTexture());
    for (ccSpriteQuad& quad : _quads) ccSetQuadColor(quad, color);
}

void CCScale9Sprite::_updateQuads() {
    if (!_frame) return;
    const CCSize whole = _frame->getOriginalSize(), stored = _frame->getRect().size, size = getContentSize();
    const CCRect thirds(whole.width / 3, whole.height / 3, whole.width / 3, whole.height / 3);
    const CCRect caps = _capInsets == CCRectZero ? thirds : _capInsets;
    // The offset runs from the centre of the untrimmed picture to that of the stored one. With 100
    // whole, 60 stored and offset 10, the stored part spans 30 to 90.
    const float left = (whole.width - stored.width) / 2 + _frame->getOffset().x;
    const float bottom = (whole.height - stored.height) / 2 + _frame->getOffset().y;
    const Lines x = stretch(whole.width, {caps.getMinX(), caps.getMaxX()}, {left, left + stored.width}, size.width);
    // Insets count from the top but places from the bottom, so the y caps are turned over: in a
    // height of 30, insets from 5 to 15 become lines at 15 and 25.
    const Lines y =
        stretch(whole.height, {whole.height - caps.getMaxY(), whole.height - caps.getMinY()}, {bottom, bottom + stored.height}, size.height);

    ccSpriteQuad picture;
    ccSetQuadPicture(picture, *_frame->getTexture(), _frame->getRect(), _frame->isRotated());
    // The loop overwrites the quads whole, so the current colour is saved in the picture first.
    // All nine share it.
    ccSetQuadColor(picture, _quads[0].tl.color);
    for (int part = 0; part < 9; ++part) {
        const int i = part % 3, j = part / 3;
        ccSpriteQuad& quad = _quads[static_cast<std::size_t>(part)];
        quad = ccGetPartOfQuad(picture, {x.picture[i], y.picture[j], x.picture[i + 1] - x.picture[i], y.picture[j + 1] - y.picture[j]});
        ccSetQuadPlace(quad, {x.place[i], y.place[j], x.place[i + 1] - x.place[i], y.place[j + 1] - y.place[j]});
    }
    // Part 4 is column 1, row 1. It stays in the array with no area, and the next rebuild without
    // hollow gives it back its place.
    if (_isHollow) ccSetQuadPlace(_quads[4], CCRectZero);
}

}  // namespace cocos2d
