/*
 * Provides the window-sized layer that takes touches, the one-coloured rectangle and the scene. A
 * layer is registered with the touch dispatcher while it is both enabled and running: the setters
 * act at once on a running layer and otherwise just store their value, which onEnter then uses.
 * The rectangle draws itself from arrays built anew for each draw.
 */
#include "cocos2d/nodes/CCLayer.h"

#include "cocos2d/director/CCDirector.h"
#include "cocos2d/gl/CCGLProgram.h"
#include "cocos2d/gl/CCGLState.h"
#include "cocos2d/gl/CCShaderCache.h"
#include "cocos2d/touches/CCTouchDispatcher.h"

namespace cocos2d {

namespace {

CCTouchDispatcher* dispatcher() { return CCDirector::sharedDirector()->getTouchDispatcher(); }

}  // namespace

CCLayer* CCLayer::create() {
    auto* layer = autoreleased(new CCLayer);
    return layer->init() ? layer : nullptr;
}

CCLayer::CCLayer() {
    ignoreAnchorPointForPosition(true);
    setAnchorPoint(CCPoint(0.5f, 0.5f));
    CCNode::setContentSize(CCDirector::sharedDirector()->getWinSize());
}

// The other methods register through this virtual one, so an override changes the kind of handler
// for all of them.
void CCLayer::registerWithTouchDispatcher() { dispatcher()->addStandardDelegate(this, _touchPriority); }

void CCLayer::setTouchEnabled(bool on) {
    if (_touchEnabled == on) return;
    _touchEnabled = on;
    if (!isRunning()) return;
    if (on) registerWithTouchDispatcher();
    else dispatcher()->removeDelegate(this);
}

void CCLayer::setTouchPriority(int priority) {
    if (_touchPriority == priority) return;
    _touchPriority = priority;
    if (!_touchEnabled || !isRunning()) return;
    // The dispatcher gets the priority with the registration, so a new one takes a new
    // registration.
    dispatcher()->removeDelegate(this);
    registerWithTouchDispatcher();
}

void CCLayer::onEnter() {
    if (_touchEnabled) registerWithTouchDispatcher();  // first, so that what lies on the layer is asked before it
    CCNode::onEnter();
}

void CCLayer::onExit() {
    // The flag stays set, so the layer registers again when it next enters.
    if (_touchEnabled) dispatcher()->removeDelegate(this);
    CCNode::onExit();
}

// --- one colour

CCLayerColor* CCLayerColor::create(const ccColor4B& color) {
    const CCSize window = CCDirector::sharedDirector()->getWinSize();
    return create(color, window.width, window.height);
}

CCLayerColor* CCLayerColor::create(const ccColor4B& color, float width, float height) {
    auto* layer = autoreleased(new CCLayerColor);
    // The colour's alpha becomes the opacity, since the two cascade separately.
    layer->setColor({color.r, color.g, color.b});
    layer->setOpacity(color.a);
    layer->setContentSize(CCSize(width, height));
    return layer->init() ? layer : nullptr;
}

void CCLayerColor::draw() {
    // Not the node's: programs that are handed down a tree, to grey or to tint it, need a texture.
    CCGLProgram* program = CCShaderCache::sharedShaderCache()->programForKey(kCCShader_PositionColor);
    const CCSize size = getContentSize();
    // Lower left, lower right, upper left, upper right: in this order a strip of four corners
    // makes two triangles that fill the rectangle.
    const float corners[] = {0, 0, size.width, 0, 0, size.height, size.width, size.height};
    const ccColor3B rgb = getDisplayedColor();
    const ccColor4B color{rgb.r, rgb.g, rgb.b, getDisplayedOpacity()};
    const ccColor4B colors[] = {color, color, color, color};

    program->use();
    program->setUniformsForBuiltins();
    ccGLBlendFunc(_blend.src, _blend.dst);
    ccGLEnableVertexAttribs(kCCVertexAttribFlagPosition | kCCVertexAttribFlagColor);
    // GL reads both arrays in glDrawArrays, so they must live until then.
    glVertexAttribPointer(kCCVertexAttribPosition, 2, GL_FLOAT, GL_FALSE, 0, corners);
    // GL_TRUE maps the bytes 0 to 255 to 0 to 1 for the shader.
    glVertexAttribPointer(kCCVertexAttribColor, 4, GL_UNSIGNED_BYTE, GL_TRUE, 0, colors);
    glDrawArrays(GL_TRIANGLE_STRIP, 0, 4);
    ccCountDraws(1);
    CC_CHECK_GL_ERROR();
}

CCScene* CCScene::create() {
    auto* scene = autoreleased(new CCScene);
    return scene->init() ? scene : nullptr;
}

CCScene::CCScene() {
    // The position is the lower left corner, while scale and turn go around the centre.
    ignoreAnchorPointForPosition(true);
    setAnchorPoint(CCPoint(0.5f, 0.5f));
    setContentSize(CCDirector::sharedDirector()->getWinSize());
}

}  // namespace cocos2d
