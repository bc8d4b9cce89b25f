/*
 * Redirects GL drawing into a texture and shows the result through a sprite. begin() saves the
 * framebuffer, viewport, scissor switch, stencil state and projection, and end() puts them back,
 * so the two must come in pairs; nesting works because each object keeps its own copy. clear() and
 * readPixels() open and close the texture themselves when needed, by way of _inside(). The stencil
 * buffer is made only once something clips.
 */
#include "cocos2d/nodes/CCRenderTexture.h"

#include <algorithm>
#include <utility>
#include <vector>

#include "cocos2d/base/CCLog.h"
#include "cocos2d/nodes/CCSprite.h"
#include "cocos2d/textures/CCImage.h"

namespace cocos2d {

namespace {

// Asks about the framebuffer bound now, so the caller must bind its own first.
bool canDrawInto(const CCTexture2D* texture) {
    if (glCheckFramebufferStatus(GL_FRAMEBUFFER) == GL_FRAMEBUFFER_COMPLETE) return true;
    CCLog("Cocos2d: this GL cannot draw into a texture of %d x %d", texture->getPixelsWide(), texture->getPixelsHigh());
    return false;
}

}  // namespace

CCRenderTexture* CCRenderTexture::create(int width, int height, int pixelFormat, GLenum depthStencil) {
    auto* texture = autoreleased(new CCRenderTexture);
    return texture->initWithSize(width, height, pixelFormat, depthStencil) ? texture : nullptr;
}

CCRenderTexture::CCRenderTexture() = default;

CCRenderTexture::~CCRenderTexture() {
    if (_framebuffer) glDeleteFramebuffers(1, &_framebuffer);
    if (_depthStencil) glDeleteRenderbuffers(1, &_depthStencil);
}

// Every pixel format becomes one with alpha, which GL can always draw into.
bool CCRenderTexture::initWithSize(int width, int height, int pixelFormat, GLenum depthStencil) {
    if (!init()) return false;
    _texture = RefPtr<CCTexture2D>::adopt(new CCTexture2D);
    // Blending onto a transparent ground leaves colours already scaled by alpha.
    _texture->setPremultipliedAlpha(true);
    const CCSize size(static_cast<float>(width), static_cast<float>(height));
    if (!_texture->initWithData(nullptr, kCCPixelFormatRGBA8888, width, height, size)) return false;
    // Must precede clear(), whose begin() reads the format.
    _depthStencilFormat = depthStencil;
    if (!_makeFramebuffer()) return false;
    // Without data the texture starts with undefined contents.
    clear(0, 0, 0, 0);

    setSprite(CCSprite::createWithTexture(_texture));
    if (!_sprite) return false;  // a subclass may have made none
    // GL fills rows from the bottom, while a sprite expects the top row first.
    _sprite->setScaleY(-1);
    _sprite->setBlendFunc({GL_ONE, GL_ONE_MINUS_SRC_ALPHA});
    addChild(_sprite);
    return true;
}

bool CCRenderTexture::_makeFramebuffer() {
    // The former binding is put back, as creation may happen while another texture is open, and
    // the screen's framebuffer isn't 0 on every platform.
    GLint outside = 0;
    glGetIntegerv(GL_FRAMEBUFFER_BINDING, &outside);
    glGenFramebuffers(1, &_framebuffer);
    glBindFramebuffer(GL_FRAMEBUFFER, _framebuffer);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, _texture->getName(), 0);
    const bool complete = canDrawInto(_texture);
    glBindFramebuffer(GL_FRAMEBUFFER, static_cast<GLuint>(outside));
    return complete;
}

// It is as large as the picture, and most pictures clip nothing. Runs while this one is drawn into.
void CCRenderTexture::_makeStencil() {
    glGenRenderbuffers(1, &_depthStencil);
    glBindRenderbuffer(GL_RENDERBUFFER, _depthStencil);
    glRenderbufferStorage(GL_RENDERBUFFER, _depthStencilFormat, _texture->getPixelsWide(), _texture->getPixelsHigh());
    glBindRenderbuffer(GL_RENDERBUFFER, 0);
    for (const GLenum use : {GL_DEPTH_ATTACHMENT, GL_STENCIL_ATTACHMENT}) {
        glFramebufferRenderbuffer(GL_FRAMEBUFFER, use, GL_RENDERBUFFER, _depthStencil);
    }
    // _depthStencil stays set, so later begin() calls don't try again.
    if (!canDrawInto(_texture)) return;
    const GLboolean scissors = glIsEnabled(GL_SCISSOR_TEST);
    // glClear respects the scissor, yet the new buffer's contents are undefined and must be
    // cleared whole.
    glDisable(GL_SCISSOR_TEST);
    glClear(GL_STENCIL_BUFFER_BIT);
    if (scissors) glEnable(GL_SCISSOR_TEST);
}

void CCRenderTexture::begin() {
    // A second begin would overwrite _outside and lose the way back.
    if (!CCAssert(!_isOpen, "A render texture can't begin twice")) return;
    _isOpen = true;
    glGetIntegerv(GL_FRAMEBUFFER_BINDING, &_outside.framebuffer);
    glGetIntegerv(GL_VIEWPORT, _outside.viewport);
    _outside.scissors = glIsEnabled(GL_SCISSOR_TEST);
    _outside.stencil = ccGLGetStencil();
    _outside.projection = ccGLGetProjection();

    glBindFramebuffer(GL_FRAMEBUFFER, _framebuffer);
    glViewport(0, 0, _texture->getPixelsWide(), _texture->getPixelsHigh());
    // A scissor meant for the screen would cut the texture at unrelated places.
    if (!_isDrawnAnew) glDisable(GL_SCISSOR_TEST);
    ccGLSetStencil({});
    const bool lacksStencil = _depthStencilFormat && !_depthStencil;
    // Takes the place of the outer maker, which end() restores. The lambda holds this, so the
    // object must outlive the pair.
    _outside.stencilMaker = ccGLSetStencilMaker(lacksStencil ? std::function<void()>([this] { _makeStencil(); }) : nullptr);
    // Starts from identity, so the lower left corner is (0, 0) whatever node transforms surround
    // the call.
    ccGLPushMatrix();
    ccGLLoadIdentity();
    ccGLSetProjection(_texture->getContentSize().width, _texture->getContentSize().height);
}

void CCRenderTexture::beginWithClear(float r, float g, float b, float a) {
    begin();
    clear(r, g, b, a);
}

void CCRenderTexture::end() {
    if (!CCAssert(_isOpen, "A render texture ends only after it began")) return;
    _isOpen = false;
    glBindFramebuffer(GL_FRAMEBUFFER, static_cast<GLuint>(_outside.framebuffer));
    glViewport(_outside.viewport[0], _outside.viewport[1], _outside.viewport[2], _outside.viewport[3]);
    if (_outside.scissors) glEnable(GL_SCISSOR_TEST);
    else glDisable(GL_SCISSOR_TEST);
    ccGLSetStencilMaker(std::move(_outside.stencilMaker));
    ccGLSetStencil(_outside.stencil);
    ccGLPopMatrix();
    ccGLSetProjection(_outside.projection.width, _outside.projection.height);
}

void CCRenderTexture::clear(float r, float g, float b, float a) {
    // Values count as premultiplied: half-transparent white is (0.5, 0.5, 0.5, 0.5).
    _inside([=] {
        glClearColor(r, g, b, a);
        glClear(GL_COLOR_BUFFER_BIT | GL_STENCIL_BUFFER_BIT);
    });
}

void CCRenderTexture::setSprite(CCSprite* sprite) { _sprite = sprite; }

CCImage* CCRenderTexture::newCCImage(bool topRowFirst) {
    const int width = _texture->getPixelsWide(), height = _texture->getPixelsHigh();
    const std::size_t row = static_cast<std::size_t>(width) * 4;
    std::vector<unsigned char> pixels(row * static_cast<std::size_t>(height));
    readPixels(0, 0, width, height, pixels.data());
    if (topRowFirst) {
        // Swaps outer rows towards the middle; with 3 rows, 0 and 2 change places and 1 stays.
        for (auto low = pixels.begin(), high = pixels.end() - static_cast<std::ptrdiff_t>(row); low < high; low += row, high -= row) {
            std::swap_ranges(low, low + row, high);
        }
    }
    auto* image = new CCImage;
    image->initWithImageData(pixels.data(), static_cast<int>(pixels.size()), CCImage::kFmtRawData, width, height);
    image->setPremultipliedAlpha(true);
    return image;
}

void CCRenderTexture::readPixels(int x, int y, int width, int height, unsigned char* rgba) {
    // rgba must hold width x height x 4 bytes. Reading waits until GL has finished its drawing.
    _inside([=] { glReadPixels(x, y, width, height, GL_RGBA, GL_UNSIGNED_BYTE, rgba); });
}

void CCRenderTexture::visit() {
    if (!isVisible()) return;
    ccGLPushMatrix();
    transform();
    if (_sprite) _sprite->visit();
    draw();
    ccGLPopMatrix();
}

template <class Call>
void CCRenderTexture::_inside(const Call& call) {
    // Only the call that opened the texture closes it, so clear() between begin() and end() leaves
    // it open.
    const bool wasOpen = _isOpen;
    if (!wasOpen) begin();
    call();
    if (!wasOpen) end();
}

}  // namespace cocos2d
