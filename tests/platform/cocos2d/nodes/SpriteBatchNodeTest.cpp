/*
 * Holds a batch node to the picture that a plain node gives for the same sprites, and to a single
 * draw call for it. Further tests check that a sprite with another program is still drawn in its
 * turn, and that the batch takes in nothing but sprites of its own texture.
 */
#include "cocos2d/nodes/CCSpriteBatchNode.h"

#include "cocos2d/gl/CCGLState.h"
#include "cocos2d/gl/CCShaderCache.h"
#include "cocos2d/nodes/CCSprite.h"
#include "support/Canvas.h"

using namespace cocos2d;

namespace {

using SpriteBatchNodeTest = Canvas;

CCSprite* addSprite(CCNode* parent, CCTexture2D* texture, const CCPoint& position, const ccColor3B& color, int z = 0) {
    CCSprite* sprite = CCSprite::createWithTexture(texture);
    sprite->setPosition(position);
    sprite->setColor(color);
    parent->addChild(sprite, z);
    return sprite;
}

// Overlapping sprites that differ in all that a sprite has, with children of their own before and behind them.
void addFamily(CCNode* parent, CCTexture2D* texture) {
    // Added first but drawn after its siblings because of its z of 1. Its scale passes on to its
    // children, whose positions count from its lower left corner.
    CCSprite* first = addSprite(parent, texture, {100, 100}, {255, 0, 0}, 1);
    first->setScale(2, 3);
    CCSprite* second = addSprite(parent, texture, {150, 70}, {0, 255, 0});
    second->setRotation(90);
    // Half clear, so the result also depends on what was drawn beneath it.
    second->setOpacity(100);
    addSprite(parent, texture, {90, 90}, {255, 255, 0})->setVisible(false);
    addSprite(first, texture, {0, 0}, {0, 0, 255}, -1);
    CCSprite* child = addSprite(first, texture, {50, 15}, {0, 255, 255});
    child->setFlipX(true);
    addSprite(child, texture, {50, 15}, {255, 0, 255});
}

TEST_F(SpriteBatchNodeTest, DrawsAFamilyAsAPlainNodeDoesButWithOneCall) {
    std::vector<ccColor4B> pixels(40 * 20, kWhite);
    // A grey band along the top rows shows whether a sprite stands upright.
    std::fill_n(pixels.begin(), 40 * 5, ccColor4B{100, 100, 100, 255});
    CCTexture2D* texture = makeTexture(40, 20, pixels);
    CCNode* plain = CCNode::create();
    // Room for one sprite, while the family has six: the batch has to grow.
    CCSpriteBatchNode* batch = CCSpriteBatchNode::createWithTexture(texture, 1);
    for (CCNode* parent : {plain, static_cast<CCNode*>(batch)}) {
        addFamily(parent, texture);
        parent->setPosition(40, 20);
        parent->setScale(3);
    }
    const Picture expected = draw(plain);
    // Draw the batch last, directly before the count is taken, or the count would speak of other
    // drawing.
    EXPECT_TRUE(draw(batch) == expected);
    EXPECT_EQ(ccTakeDrawCount(), 1);
}

TEST_F(SpriteBatchNodeTest, ASpriteWithItsOwnProgramKeepsItsPlace) {
    CCTexture2D* texture = makeTexture(20, 20, kWhite);
    CCSpriteBatchNode* batch = CCSpriteBatchNode::createWithTexture(texture, 29);
    addSprite(batch, texture, {10, 10}, {255, 0, 0});
    CCSprite* glowing = addSprite(batch, texture, {20, 10}, {0, 0, 255});
    addSprite(batch, texture, {30, 10}, {0, 255, 0});
    // The sprites span 0 to 20, 10 to 30 and 20 to 40. Drawn too early, the white one would lose
    // 10 to 20 to red; drawn too late, it would cover green from 20 to 30.
    glowing->setShaderProgram(CCShaderCache::sharedShaderCache()->programForKey(kCCShader_PositionTexture));  // without colour

    const Picture picture = draw(batch);
    EXPECT_TRUE(picture.shows(kRed, {0, 0, 10, 20}));
    EXPECT_TRUE(picture.shows(kWhite, {10, 0, 10, 20}));
    EXPECT_TRUE(picture.shows(kGreen, {20, 0, 20, 20}));
}

TEST_F(SpriteBatchNodeTest, RefusesOtherTextures) {
    CCSpriteBatchNode* batch = CCSpriteBatchNode::createWithTexture(makeTexture(2, 2, kWhite), 29);
    // Equal size is not enough: it must be the same texture.
    batch->addChild(CCSprite::createWithTexture(makeTexture(2, 2, kRed)));
    batch->addChild(CCNode::create());
    EXPECT_EQ(batch->getChildrenCount(), 0);
}

}  // namespace
