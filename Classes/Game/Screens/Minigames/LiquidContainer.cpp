/*
 * Draws the container's children into a texture and shows it as a grid of quads whose inner
 * corners sway, like a picture seen through liquid. On each frame update() moves the phase on and
 * rebuilds the grid, and visit() renders the children and then the surface. A blur takes two
 * passes: AcrossSprite blurs sideways into a second texture, and LiquidSprite blurs upright while
 * it draws that one. MicroscopeBlurTo changes the amount over time.
 */
#include "Screens/Minigames/LiquidContainer.h"

#include <algorithm>
#include <cmath>

#include "Shader/ShaderPrograms.h"
#include "cocos2d/cocos2d.h"
#include "cocos2d/gl/CCGLState.h"
#include "cocos2d/gl/CCShaderCache.h"
#include "cocos2d/nodes/CCQuads.h"

namespace vorlane {

namespace {

constexpr int kCells = 10;  // each way
constexpr float kWaves = 10, kCycle = 15, kAmplitude = 8;
constexpr float kBlurStep = 0.00107f;  // of the picture's width, between the points that are read

void setBlurStep(float x, float y) {
    CCGLProgram* program = getShaderBlurAlong();
    // A uniform is set on the program in use, and both passes share this program, so each sets its
    // own step right before drawing.
    program->use();
    program->setUniformLocationWith2f(program->getUniformLocationForName("blurStep"), x, y);
}

// The first pass. As the container's texture, it has its rows from the bottom.
class AcrossSprite : public CCSprite {
public:
    static AcrossSprite* create(CCTexture2D* texture) {
        auto* sprite = autoreleased(new AcrossSprite);
        return sprite->initWithTexture(texture) ? sprite : nullptr;
    }
    void setBlur(float amount) { _blur = amount; }
    void draw() override {
        setBlurStep(_blur * kBlurStep, 0);
        CCSprite::draw();
    }

private:
    float _blur = 0;
};

}  // namespace

// Draws its texture as a grid, whose inner points sway.
class LiquidSprite : public CCSprite {
public:
    static LiquidSprite* create(CCTexture2D* texture) {
        auto* sprite = autoreleased(new LiquidSprite);
        return sprite->initWithTexture(texture) ? sprite : nullptr;
    }

    // The phase goes from 0 to 1 in a cycle.
    void sway(float phase) {
        const CCSize size = getContentSize() * getScaleX();
        _cells.clear();
        for (int i = 0; i < kCells * kCells; ++i) {
            const int x = i % kCells, y = i / kCells;
            ccSpriteQuad cell;
            _setCorner(cell.bl, x, y, phase, size);
            _setCorner(cell.br, x + 1, y, phase, size);
            _setCorner(cell.tl, x, y + 1, phase, size);
            _setCorner(cell.tr, x + 1, y + 1, phase, size);
            _cells.push_back(cell);
        }
    }
    void setBlur(float amount) {
        _blur = amount;
        // Without blur the surface goes back to the plain shader and needs no second texture.
        setShaderProgram(amount > 0 ? getShaderBlurAlong() : CCShaderCache::sharedShaderCache()->programForKey(kCCShader_PositionTextureColor));
    }

    void draw() override {
        const CCSize size = getContentSize();
        CCGLProgram* program = getShaderProgram();
        program->use();
        // The step is a share of the width, so upright it is scaled by width / height to cover the
        // same distance: for 400 by 200 it doubles to 0.00214, and both come to 0.428 pixels.
        if (_blur > 0) setBlurStep(0, _blur * kBlurStep * size.width / size.height);
        // Replaces what lies behind instead of blending with it.
        ccDrawQuads(_cells.data(), static_cast<int>(_cells.size()), program, getTexture(), {GL_ONE, GL_ZERO});
    }

private:
    // The edge stays where it is.
    void _setCorner(ccSpriteVertex& corner, int column, int row, float phase, const CCSize& size) const {
        const float u = static_cast<float>(column) / kCells, v = static_cast<float>(row) / kCells;
        const bool isInside = column > 0 && column < kCells && row > 0 && row < kCells;
        const auto swing = [&](float place) {
            // Ten full waves fit in a cycle of 15 seconds, one each 1.5 seconds, so phase 1 meets
            // phase 0 without a jump. The place shifts the wave, so neighbouring points do not
            // move in step.
            return isInside ? std::sin(2 * kWaves * static_cast<float>(M_PI) * phase + place * 0.01f) * kAmplitude : 0;
        };
        // The swing is added in displayed units and then divided by the scale, so it stays 8 on
        // screen at any resolution of the texture.
        corner.x = (u * size.width + swing(u * size.width)) / getScaleX();
        corner.y = (v * size.height + swing(v * size.height)) / getScaleX();
        corner.u = u;
        corner.v = 1 - v;  // the container turns it
        corner.color = {255, 255, 255, 255};
    }

    std::vector<ccSpriteQuad> _cells;
    float _blur = 0;
};

// --- LiquidContainer

LiquidContainer::LiquidContainer() : _resolution(std::min(1.0f, CCEGLView::sharedOpenGLView()->getScaleY())) { setDrawnAnew(true); }

LiquidContainer* LiquidContainer::create(const CCSize& size) {
    auto* container = autoreleased(new LiquidContainer);
    // At a resolution of 0.5, a container 400 wide gets a texture of 200, and the surface is
    // scaled up by 2 to make up for it.
    const int width = static_cast<int>(size.width * container->_resolution), height = static_cast<int>(size.height * container->_resolution);
    if (!container->initWithSize(width, height, kCCPixelFormatRGBA8888, GL_DEPTH24_STENCIL8_OES)) return nullptr;
    CCSprite* surface = container->getSprite();
    surface->setScale(surface->getScaleX() / container->_resolution, surface->getScaleY() / container->_resolution);
    container->scheduleUpdate();
    return container;
}

void LiquidContainer::setSprite(CCSprite* sprite) {
    _surface = LiquidSprite::create(sprite->getTexture());
    // Fills the grid at once, so that there is something to draw before the first update().
    if (_surface) _surface->sway(0);
    CCRenderTexture::setSprite(_surface);
}

void LiquidContainer::setBlur(float amount) {
    _blur = amount;
    _surface->setBlur(amount);
}

// The second pass is that of the surface.
void LiquidContainer::_blurAcross() {
    const CCSize size = _surface->getContentSize();
    // Built on the first blur and then kept. By then the surface must hold the sharp texture,
    // which visit() makes sure of.
    if (!_across) {
        _across = CCRenderTexture::create(static_cast<int>(size.width), static_cast<int>(size.height), kCCPixelFormatRGBA8888, 0);
        _across->setDrawnAnew(true);
        _content = AcrossSprite::create(_surface->getTexture());
        _content->setFlipY(true);
        _content->setPosition(size.width / 2, size.height / 2);
        _content->setShaderProgram(getShaderBlurAlong());
    }
    static_cast<AcrossSprite*>(_content.get())->setBlur(_blur);
    _across->begin();
    _content->visit();
    _across->end();
}

void LiquidContainer::update(float dt) {
    _elapsed = std::fmod(_elapsed + dt, kCycle);
    _surface->sway(_elapsed / kCycle);
}

void LiquidContainer::visit() {
    if (!isVisible()) return;
    const CCSize size = _surface->getContentSize();
    beginWithClear(0, 0, 0, 1);
    // Puts the children's origin in the middle of the texture: with a resolution of 0.5 and a
    // texture of 200 by 100, a child at (100, 0) lands at (150, 50).
    ccGLMultMatrix({_resolution, 0, 0, _resolution, size.width / 2, size.height / 2});
    for (CCNode* child : getChildren()->as<CCNode>()) {
        // The surface shows the very texture being drawn into, so it must not be drawn here.
        if (child != getSprite()) child->visit();
    }
    end();
    if (_blur <= 0) return CCRenderTexture::visit();
    _blurAcross();
    const RefPtr<CCTexture2D> sharp = _surface->getTexture();
    _surface->setTexture(_across->getSprite()->getTexture());
    CCRenderTexture::visit();
    // Put back for the next frame, as the surface borrows the blurred texture only for this one
    // drawing.
    _surface->setTexture(sharp);
}

// --- MicroscopeBlurTo

MicroscopeBlurTo* MicroscopeBlurTo::create(float duration, float blur) {
    auto* action = autoreleased(new MicroscopeBlurTo);
    action->initWithDuration(duration);
    action->_end = blur;
    return action;
}

CCObject* MicroscopeBlurTo::copyWithZone() const {
    CCObject* copy = create(getDuration(), _end);
    // create() returns an autoreleased object, while a copy belongs to the caller. The start value
    // need not be copied, since it is read when the action starts.
    copy->retain();
    return copy;
}

void MicroscopeBlurTo::startWithTarget(CCNode* target) {
    CCActionInterval::startWithTarget(target);
    if (const auto* container = dynamic_cast<LiquidContainer*>(target)) _start = container->getBlur();
}

void MicroscopeBlurTo::update(float t) {
    // From 2 to 0, a quarter of the way gives 1.5. On a target that is no LiquidContainer the
    // action does nothing.
    if (auto* container = dynamic_cast<LiquidContainer*>(getTarget())) container->setBlur(_start + t * (_end - _start));
}

}  // namespace vorlane
