/*
 * Turns nodes into pictures, works out the scales that fit them into boxes, and applies opacity,
 * actions and delayed calls to them. The picture functions share one path: make a canvas, place
 * the node on it, draw it, and wrap the canvas texture in a new sprite. The recursive functions
 * start with the children and leave the given node itself alone. Delayed calls run as actions of
 * the target, so whatever stops its actions cancels them too.
 */
#include "Util/utilsNodes.h"

#include <algorithm>
#include <cmath>
#include <memory>

#include "Effect/RTSprite.h"
#include "Util/FileUtils.h"
#include "cocos2d/actions/CCComposedActions.h"
#include "cocos2d/actions/CCInstantActions.h"
#include "cocos2d/base/CCArray.h"
#include "cocos2d/director/CCApplication.h"
#include "cocos2d/director/CCEGLView.h"
#include "cocos2d/nodes/CCLayer.h"
#include "cocos2d/nodes/CCRenderTexture.h"
#include "cocos2d/nodes/CCSprite.h"
#include "cocos2d/textures/CCImage.h"
#include "gaf/GAFAnimatedObject.h"
#include "system/Threads.h"
#include "system/Workers.h"

namespace vorlane::utils {

namespace {

CCRenderTexture* createCanvas(float width, float height) {
    // Sizes lose their sign and fraction and are at least one pixel: -20.7 gives 20, and 0.4 gives
    // 1.
    const auto pixels = [](float length) { return std::max(1, static_cast<int>(std::abs(length))); };
    return CCRenderTexture::create(pixels(width), pixels(height));
}

CCTexture2D* takePicture(CCRenderTexture* canvas) {
    CCTexture2D* texture = canvas->getSprite()->getTexture();
    texture->setAntiAliasTexParameters();
    return texture;
}

// Draws a node as if it stood somewhere else.
void drawAt(CCRenderTexture* canvas, CCNode* node, const CCPoint& position) {
    const CCPoint place = node->getPosition();
    canvas->begin();
    node->setPosition(position);
    node->visit();
    node->setPosition(place);
    canvas->end();
}

}  // namespace

CCSprite* renderNodeToSprite(CCNode* node, bool useRenderSprite, const CCPoint& anchor, float width, float height) {
    const CCSize content = node->getContentSize();
    // The node is drawn with its own scale, so the canvas has to grow with it: content of 100 x 50
    // at scale 2 needs 200 x 100. The new sprite thus has the scale in its pixels and takes over
    // only the position.
    const float w = std::abs((width < 1 ? content.width : width) * node->getScaleX());
    const float h = std::abs((height < 1 ? content.height : height) * node->getScaleY());
    CCRenderTexture* canvas = createCanvas(w, h);
    if (!canvas) return nullptr;
    drawAt(canvas, node, CCPoint(w * anchor.x, h * anchor.y));
    CCTexture2D* picture = takePicture(canvas);
    CCSprite* sprite = useRenderSprite ? RTSprite::create(picture) : CCSprite::createWithTexture(picture);
    if (sprite) sprite->setPosition(node->getPosition());
    return sprite;
}

CCSprite* renderNodeRectToSprite(CCNode* node, const CCRect& rect) {
    CCRenderTexture* canvas = createCanvas(rect.size.width, rect.size.height);
    if (!canvas) return nullptr;
    // Shifts the node so that the lower left corner of the rect falls on the corner of the canvas.
    node->setPosition(-rect.origin);
    canvas->begin();
    node->visit();
    canvas->end();
    return RTSprite::create(takePicture(canvas));
}

CCSprite* createSilhouette(CCSprite* sprite, const ccColor3B& color, int width, int height) {
    CCRenderTexture* canvas = createCanvas(static_cast<float>(width), static_cast<float>(height));
    if (!canvas) return nullptr;
    const bool flipX = sprite->isFlipX(), flipY = sprite->isFlipY();
    // The flips are taken off for the drawing and set on the silhouette instead. This comes after
    // the check of the canvas, so an early return leaves the sprite as it was.
    sprite->setFlipX(false);
    sprite->setFlipY(false);
    CCLayerColor* paint = CCLayerColor::create({color.r, color.g, color.b, 255}, static_cast<float>(width), static_cast<float>(height));
    // The paint is multiplied by the alpha already on the canvas and replaces the colour there.
    // The shape and its soft edges stay, the sprite's own colours go. The sprite must therefore be
    // drawn first.
    paint->setBlendFunc({GL_DST_ALPHA, GL_ZERO});  // only where the sprite has drawn
    drawAt(canvas, sprite, CCPoint(static_cast<float>(width) * sprite->getAnchorPoint().x, static_cast<float>(height) * sprite->getAnchorPoint().y));
    canvas->begin();
    paint->visit();
    canvas->end();
    sprite->setFlipX(flipX);
    sprite->setFlipY(flipY);
    RTSprite* silhouette = RTSprite::create(takePicture(canvas));
    if (!silhouette) return nullptr;
    silhouette->setPosition(sprite->getPosition());
    silhouette->setAnchorPoint(sprite->getAnchorPoint());
    silhouette->setFlipX(flipX);
    // Turned against the sprite's own flip, because the rows of the picture lie bottom up.
    silhouette->setFlipY(!flipY);
    return silhouette;
}

CCSprite* createGlowSprite(CCSprite* sprite, const ccColor4B& glowColor, float glowSize) {
    return gafCreateGlow(sprite, glowColor, CCSize(glowSize, glowSize));
}

// True means that the job was handed over, not that the file exists yet. The old file is removed
// before the job is added, so the removal can't hit the new picture.
bool saveRenderTexture(CCRenderTexture* texture, const std::string& path, int format, bool flipped) {
    if (!texture) return false;
    static os::Workers writer("picture files", 1);
    FileUtils::removeFile(path);
    // The capture is evaluated here, on the calling thread, so the pixels are read out before the
    // writer starts; the thread touches only the finished image.
    writer.add([=, image = RefPtr<CCImage>::adopt(texture->newCCImage(flipped)), work = std::make_shared<os::BackgroundWork>()] {
        image->saveToFile(path, format == CCImage::kFmtJpg);
    });
    return true;
}

// --- everything below a node

void setOpacityRecursive(CCNode* node, GLubyte opacity) {
    for (CCNode* child : node->getChildren()->as<CCNode>()) {
        // The walk ends at a child that takes an opacity; only children without one are searched
        // further down.
        if (auto* colored = dynamic_cast<CCRGBAProtocol*>(child)) colored->setOpacity(opacity);
        else setOpacityRecursive(child, opacity);
    }
}

void runActionRecursive(CCNode* node, CCAction* action) {
    for (CCNode* child : node->getChildren()->as<CCNode>()) {
        // An action serves one target at a time, so every node gets a copy. The copy comes with a
        // reference of its own, which the autorelease gives back once the node holds it. The given
        // action itself is never started.
        auto* copy = static_cast<CCAction*>(action->copyWithZone());
        copy->autorelease();
        child->runAction(copy);
        runActionRecursive(child, action);
    }
}

void stopAllActionsRecursive(CCNode* node) {
    for (CCNode* child : node->getChildren()->as<CCNode>()) {
        child->stopAllActions();
        stopAllActionsRecursive(child);
    }
}

// --- sizes

namespace {

// Catches division by a width or height of 0, which gives infinity or, for 0 / 0, no number at
// all.
float finiteOrOne(float scale) { return std::isfinite(scale) ? scale : 1; }

}  // namespace

void scaleToWidth(CCNode* node, float width, bool keepRatio) {
    if (!node) return;
    node->setScaleX(1);
    const float scale = finiteOrOne(width / node->getContentSize().width);
    node->setScaleX(scale);
    // Keeping the ratio means the same scale both ways; a different vertical scale from before is
    // overwritten.
    if (keepRatio) node->setScaleY(scale);
}

void scaleToHeight(CCNode* node, float height, bool keepRatio) {
    if (!node) return;
    node->setScaleY(1);
    const float scale = finiteOrOne(height / node->getContentSize().height);
    node->setScaleY(scale);
    if (keepRatio) node->setScaleX(scale);
}

void scaleToSize(CCNode* node, float width, float height) {
    // Both calls leave the ratio free, otherwise the second would undo the first.
    scaleToWidth(node, width, false);
    scaleToHeight(node, height, false);
}

// For 200 x 50 in a box of 100 x 100 the ratios are 0.5 and 2: fitting takes 0.5, filling takes 2.
float getFitScale(const CCSize& size, float w, float h) { return finiteOrOne(std::min(size.width / w, size.height / h)); }
float getFillScale(const CCSize& size, float w, float h) { return finiteOrOne(std::max(size.width / w, size.height / h)); }
float getFitScaleCapped(const CCSize& size, float w, float h, float cap) { return std::min(getFitScale(size, w, h), cap); }

float getNodeFitScale(CCNode* node, const CCSize& size) {
    // The bounding box includes the present scale, so the result is a factor on top of it. A node
    // 100 wide at scale 0.5 gets 2 for a box of 100, meaning a final scale of 1.
    const CCSize box = node->boundingBox().size;
    return getFitScale(size, box.width, box.height);
}

float getNodeFillScale(CCNode* node, const CCSize& size) {
    const CCSize box = node->boundingBox().size;
    return getFillScale(size, box.width, box.height);
}

float getNodeFitScaleCapped(CCNode* node, const CCSize& size, float cap) { return std::min(getNodeFitScale(node, size), cap); }

bool fillsArea(const CCNode* node, const CCRect& area) {
    constexpr float kTolerance = 0.25f;  // less than half a pixel
    // Content size is in the node's own units, so it is carried through all parents into the space
    // of the window before it is compared with the area.
    const CCRect box = node->nodeToWorldTransform().apply(CCRect(CCPointZero, node->getContentSize()));
    return box.getMinX() <= area.getMinX() + kTolerance && box.getMaxX() >= area.getMaxX() - kTolerance &&
           box.getMinY() <= area.getMinY() + kTolerance && box.getMaxY() >= area.getMaxY() - kTolerance;
}

float getScreenHeightInches() { return CCEGLView::sharedOpenGLView()->getFrameSize().height / static_cast<float>(CCDevice::getDPI()); }

// --- calls

void callAfterDelay(CCNode* target, CCSelector selector, float delay) {
    if (!target) return;
    // Here the selector runs before this function returns, so the caller must have finished its
    // own setup by then.
    if (delay <= 0) selector(target);
    else target->runAction(CCSequence::create(CCDelayTime::create(delay), CCCallFunc::create(target, selector)));
}

void callAfterDelayWithData(CCNode* target, CCDataSelector selector, void* data, float delay) {
    if (!target) return;
    // The target is passed twice, as receiver and as the node argument, to match what the delayed
    // action hands over. The data is a bare pointer and has to stay valid until the call.
    if (delay <= 0) selector(target, target, data);
    else target->runAction(CCSequence::create(CCDelayTime::create(delay), CCCallFuncND::create(target, selector, data)));
}

void stopActionByTag(CCNode* node, int tag) {
    if (node) node->stopActionByTag(tag);
}

}  // namespace vorlane::utils
