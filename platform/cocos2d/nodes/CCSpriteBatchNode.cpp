/*
 * Draws a tree of sprites with as few draw calls as their order allows. visit() sorts the children
 * and walks down, multiplying transforms on the way, and _add stores each matching sprite's
 * corners in batch space in _quads. Whatever can't join, such as a node of another kind or a
 * sprite with another program or texture, first has the collected quads drawn and then draws
 * itself, so the order on screen holds. The batch's own matrix stays on the stack during the whole
 * walk, because the stored corners are relative to it.
 */
#include "cocos2d/nodes/CCSpriteBatchNode.h"

#include <algorithm>

#include "cocos2d/base/CCLog.h"
#include "cocos2d/gl/CCGLState.h"
#include "cocos2d/gl/CCShaderCache.h"
#include "cocos2d/nodes/CCQuads.h"
#include "cocos2d/nodes/CCSprite.h"
#include "cocos2d/textures/CCTextureCache.h"

namespace cocos2d {

namespace {

constexpr int kLargestStart = 8192;

// Works on a copy and moves only x and y; colour and texture coordinates pass through unchanged.
ccSpriteVertex transformed(ccSpriteVertex vertex, const CCAffineTransform& transform) {
    const CCPoint place = transform.apply(CCPoint(vertex.x, vertex.y));
    vertex.x = place.x;
    vertex.y = place.y;
    return vertex;
}

}  // namespace

CCSpriteBatchNode* CCSpriteBatchNode::create(const std::string& file, int capacity) {
    auto* batch = autoreleased(new CCSpriteBatchNode);
    return batch->initWithFile(file, capacity) ? batch : nullptr;
}

CCSpriteBatchNode* CCSpriteBatchNode::createWithTexture(CCTexture2D* texture, int capacity) {
    auto* batch = autoreleased(new CCSpriteBatchNode);
    return batch->initWithTexture(texture, capacity) ? batch : nullptr;
}

CCSpriteBatchNode::CCSpriteBatchNode() {
    CCNode::setShaderProgram(CCShaderCache::sharedShaderCache()->programForKey(kCCShader_PositionTextureColor));
}

CCSpriteBatchNode::~CCSpriteBatchNode() = default;

bool CCSpriteBatchNode::initWithFile(const std::string& file, int capacity) {
    return initWithTexture(CCTextureCache::sharedTextureCache()->addImage(file), capacity);
}

bool CCSpriteBatchNode::initWithTexture(CCTexture2D* texture, int capacity) {
    if (!texture || !init()) return false;
    setTexture(texture);
    // A capacity of -1 would become an enormous number when cast, so it is limited to 0 to 8192
    // before. The vector still grows beyond that when more sprites come.
    _quads.reserve(static_cast<std::size_t>(std::clamp(capacity, 0, kLargestStart)));
    return true;
}

void CCSpriteBatchNode::setTexture(CCTexture2D* texture) {
    _texture = texture;
    _blend = ccGetBlendFuncOf(texture);
}

void CCSpriteBatchNode::addChild(CCNode* child, int z, int tag) {
    auto* sprite = dynamic_cast<CCSprite*>(child);
    // A null child fails the cast and is refused as well. visit() relies on this test when it
    // casts direct children to CCSprite without checking.
    const bool fits = sprite && sprite->getTexture() == _texture;
    if (CCAssert(fits, "A batch takes only sprites that show its texture")) CCNode::addChild(child, z, tag);
}

void CCSpriteBatchNode::visit() {
    if (!isVisible()) return;
    ccGLPushMatrix();
    transform();
    sortAllChildren();
    for (int i = 0; i < getChildrenCount(); ++i) _collect(static_cast<CCSprite*>(getChildren()->objectAtIndex(i)), CCAffineTransform());
    // Must come before the matrix is popped, as the remaining quads still need the batch's
    // transform.
    _drawCollected();
    ccGLPopMatrix();
}

// Children with a negative z lie behind the sprite's own picture.
void CCSpriteBatchNode::_collect(CCSprite* sprite, const CCAffineTransform& parentToBatch) {
    // A hidden sprite hides everything below it too.
    if (!sprite->isVisible()) return;
    // The sprite's own transform applies first, then that of its parents.
    const CCAffineTransform toBatch = sprite->nodeToParentTransform().concat(parentToBatch);
    if (sprite->getChildrenCount() == 0) return _add(sprite, toBatch);

    sprite->sortAllChildren();
    const auto childAt = [sprite](int index) { return static_cast<CCNode*>(sprite->getChildren()->objectAtIndex(index)); };
    int next = 0;
    // Relies on the sorting above: with z orders -2, -1, 0 and 3, the first two are collected
    // here, then the sprite's own picture, then the rest.
    for (; next < sprite->getChildrenCount() && childAt(next)->getZOrder() < 0; ++next) _collectBelowSprite(childAt(next), toBatch);
    _add(sprite, toBatch);
    for (; next < sprite->getChildrenCount(); ++next) _collectBelowSprite(childAt(next), toBatch);
}

// Unlike the batch, its sprites take children of every kind. Those that are no sprites draw themselves.
void CCSpriteBatchNode::_collectBelowSprite(CCNode* node, const CCAffineTransform& parentToBatch) {
    if (auto* sprite = dynamic_cast<CCSprite*>(node)) return _collect(sprite, parentToBatch);
    // What was collected so far lies behind this node, so it has to reach the screen first.
    _drawCollected();
    ccGLPushMatrix();
    // Only the parent's transform is added, because visit() applies the node's own. In _add the
    // sprite's own is included, since draw() applies none.
    ccGLMultMatrix(parentToBatch);
    node->visit();
    ccGLPopMatrix();
}

void CCSpriteBatchNode::_add(CCSprite* sprite, const CCAffineTransform& toBatch) {
    // addChild tests the texture of direct children at that moment only. Sprites deeper down, or
    // ones that changed texture later, are sorted out here.
    if (sprite->getShaderProgram() == getShaderProgram() && sprite->getTexture() == _texture) {
        const ccSpriteQuad& quad = sprite->quad;
        _quads.push_back(
            {transformed(quad.tl, toBatch), transformed(quad.bl, toBatch), transformed(quad.tr, toBatch), transformed(quad.br, toBatch)});
        return;
    }
    _drawCollected();
    ccGLPushMatrix();
    ccGLMultMatrix(toBatch);
    sprite->draw();
    ccGLPopMatrix();
}

void CCSpriteBatchNode::_drawCollected() {
    ccDrawQuads(_quads.data(), static_cast<int>(_quads.size()), getShaderProgram(), _texture, _blend);
    // Clearing keeps the vector's memory, so later rounds can refill it without allocating.
    _quads.clear();
}

}  // namespace cocos2d
