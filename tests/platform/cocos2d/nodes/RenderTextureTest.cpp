/*
 * Draws a small two-coloured flag into render textures and checks what arrives there, how its rows
 * are ordered and what the drawing leaves untouched outside. What is visited between begin() and
 * end() lands in the texture, and these pairs may nest as long as the inner one ends first.
 * Results are read back either by drawing the texture on the canvas or with readPixels(), whose
 * rows start at the bottom.
 */
#include "cocos2d/nodes/CCRenderTexture.h"

#include "cocos2d/nodes/CCClippingNode.h"
#include "cocos2d/nodes/CCSprite.h"
#include "cocos2d/textures/CCImage.h"
#include "support/Canvas.h"

using namespace cocos2d;

namespace {

using RenderTextureTest = Canvas;

// 20 x 20, red above green.
CCSprite* makeFlag() {
    CCSprite* sprite = CCSprite::createWithTexture(Canvas::makeTexture(1, 2, {Canvas::kRed, Canvas::kGreen}));
    sprite->setAnchorPoint({0, 0});
    sprite->setScale(20, 10);
    return sprite;
}

// Fills the left half of 40 x 20 with the flag and leaves the right half clear, so tests can check
// both.
CCRenderTexture* renderFlag() {
    CCRenderTexture* texture = CCRenderTexture::create(40, 20);
    texture->begin();
    makeFlag()->visit();
    texture->end();
    return texture;
}

TEST_F(RenderTextureTest, ShowsUprightWhatWasDrawnAndStaysClearElsewhere) {
    CCRenderTexture* texture = renderFlag();
    texture->setPosition(20, 10);
    CCSprite* copy = CCSprite::createWithTexture(texture->getSprite()->getTexture());  // its rows lie bottom up
    // The copy covers x from 100 to 140. It uses the bare texture without the flip, so green is on
    // top here.
    copy->setPosition(120, 10);
    CCNode* root = CCNode::create();
    root->addChild(texture);
    root->addChild(copy);
    const Picture picture = draw(root);
    EXPECT_TRUE(picture.shows(kRed, {0, 10, 20, 10}) && picture.shows(kGreen, {0, 0, 20, 10}));
    EXPECT_TRUE(picture.shows(kGreen, {100, 10, 20, 10}) && picture.shows(kRed, {100, 0, 20, 10}));
    EXPECT_TRUE(picture.shows(kBlack, {20, 0, 20, 20}));
}

TEST_F(RenderTextureTest, GivesItsPixelsFromTheTopOrAsTheyLie) {
    CCRenderTexture* texture = renderFlag();
    for (const bool topRowFirst : {true, false}) {
        // newCCImage() hands over a reference that the caller owns; adopt() takes it without
        // adding another.
        const auto image = RefPtr<CCImage>::adopt(texture->newCCImage(topRowFirst));
        ASSERT_EQ(image->getDataLen(), 40 * 20 * 4);
        // The first byte is the red share of the first pixel: 255 from the red top row, 0 from the
        // green bottom row.
        EXPECT_EQ(image->getData()[0], topRowFirst ? 255 : 0);
        EXPECT_TRUE(image->isPremultipliedAlpha());
    }
    ccColor4B pixels[2];
    // Columns 19 and 20 straddle the right edge of the flag, and row 10 from the bottom is the
    // lowest red one.
    texture->readPixels(19, 10, 2, 1, &pixels[0].r);
    EXPECT_EQ(pixels[0], kRed);
    EXPECT_EQ(pixels[1], kClear);
}

// Draws into a texture in the middle of its own turn, as blurred and wobbling pictures do.
class Busy : public CCNode {
public:
    CCRenderTexture* inner = CCRenderTexture::create(300, 300);
    CCRenderTexture* innermost = CCRenderTexture::create(10, 10, kCCPixelFormatRGB888, 0);

    // Changes the target, its size, the clear colour and the stencil, two textures deep. Whatever
    // isn't put back would spoil the sibling drawn next.
    void draw() override {
        inner->beginWithClear(0, 0, 1, 1);
        CCClippingNode* clip = CCClippingNode::create(makeFlag());
        clip->addChild(makeFlag());
        clip->visit();
        innermost->begin();
        makeFlag()->visit();
        innermost->end();
        inner->end();
    }
};

TEST_F(RenderTextureTest, ChangesNothingOutsideInTheMiddleOfADraw) {
    Picture pictures[2] = {{0, 0}, {0, 0}};
    for (const bool busy : {false, true}) {
        CCClippingNode* clip = CCClippingNode::create(makeFlag());
        clip->setPosition(400, 300);
        CCNode* first = busy ? new Busy : CCNode::create();
        // A new node starts with one reference, which create() would already have given to the
        // pool.
        if (busy) first->autorelease();
        clip->addChild(first);
        CCSprite* flag = makeFlag();
        flag->setPosition(10, 5);
        clip->addChild(flag);
        pictures[busy] = draw(clip);
    }
    // The flag covers 410 to 430 by 305 to 325, and the stencil ends at 420 and 320. Of its red
    // half, from 315 up, 10 x 5 remain.
    EXPECT_TRUE(pictures[0].shows(kRed, {410, 315, 10, 5}));
    EXPECT_TRUE(pictures[0] == pictures[1]);
}

// Each gets its stencil buffer on the way, the inner one first.
TEST_F(RenderTextureTest, ClipsInsideATextureThatIsDrawnInsideAnother) {
    CCRenderTexture *outer = CCRenderTexture::create(40, 20), *inner = CCRenderTexture::create(40, 20);
    CCSprite* stencil = makeFlag();
    // The stencil spans x from 10 to 30 and the flag 0 to 20, so just 10 to 20 may show in either
    // texture.
    stencil->setPosition(10, 0);
    CCClippingNode* clip = CCClippingNode::create(stencil);
    clip->addChild(makeFlag());
    outer->begin();
    inner->begin();
    clip->visit();
    inner->end();
    clip->visit();
    outer->end();
    for (CCRenderTexture* texture : {inner, outer}) {
        Picture picture(40, 20);
        texture->readPixels(0, 0, 40, 20, &picture.rows()->r);
        EXPECT_TRUE(picture.shows(kClear, {0, 0, 10, 20}) && picture.shows(kClear, {20, 0, 20, 20}));
        EXPECT_TRUE(picture.shows(kGreen, {10, 0, 10, 10}) && picture.shows(kRed, {10, 10, 10, 10}));
    }
}

TEST_F(RenderTextureTest, IsNullForSizesThatNoTextureHas) {
    // 1 << 20 a side makes 2^40 pixels, more than a 32-bit int can count.
    for (const CCSize& size : {CCSize(0, 10), CCSize(10, -1), CCSize(1 << 20, 1 << 20)}) {
        EXPECT_EQ(CCRenderTexture::create(static_cast<int>(size.width), static_cast<int>(size.height)), nullptr);
    }
}

}  // namespace
