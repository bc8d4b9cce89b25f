/*
 * Draws clipping nodes on a canvas and checks which pixels of their children remain. Stencils and
 * children are mostly boxes of one colour, so the visible part can be worked out as an
 * intersection of intervals on the x axis. The cases cover moving and inverted stencils, alpha
 * thresholds, nesting, and a stencil that is clipped itself. The last test draws nothing and
 * follows the stencil's life beside its node.
 */
#include "cocos2d/nodes/CCClippingNode.h"

#include "cocos2d/nodes/CCRenderTexture.h"
#include "cocos2d/nodes/CCSprite.h"
#include "support/Canvas.h"

using namespace cocos2d;

namespace {

using ClippingNodeTest = Canvas;

// Scales a texture of a single pixel, so the scale is the size in points. With the anchor in the
// corner the box lies exactly where the rectangle says.
CCSprite* makeBox(const CCRect& box, const ccColor4B& color) {
    CCSprite* sprite = CCSprite::createWithTexture(Canvas::makeTexture(1, 1, color));
    sprite->setAnchorPoint({0, 0});
    sprite->setPosition(box.origin);
    sprite->setScale(box.size.width, box.size.height);
    return sprite;
}

CCClippingNode* addClip(CCNode* parent, const CCRect& stencil) {
    CCClippingNode* clip = CCClippingNode::create(makeBox(stencil, Canvas::kWhite));
    parent->addChild(clip);
    return clip;
}

TEST_F(ClippingNodeTest, ShowsItsChildrenWhereTheMovingStencilIs) {
    CCNode* root = CCNode::create();
    CCClippingNode* clip = addClip(root, {0, 0, 100, 100});
    clip->addChild(makeBox({0, 0, 100, 100}, kRed));
    root->addChild(makeBox({200, 0, 100, 100}, kBlue));  // a later neighbour is not clipped

    // A stencil at 50 reaches from 50 to 150 and leaves 50 to 100 of the child; one at -30 ends at
    // 70. At 100 it misses the child, so the interval is empty.
    const struct {
        float stencilX;
        int from, to;  // what shows of the child
    } cases[] = {{0, 0, 100}, {50, 50, 100}, {-30, 0, 70}, {100, 100, 100}};
    for (const bool inverted : {false, true}) {
        for (const auto& test : cases) {
            SCOPED_TRACE(testing::Message() << test.stencilX << ", inverted " << inverted);
            // The same node is used for all cases, so nothing of an earlier stencil may linger.
            clip->setInverted(inverted);
            clip->getStencil()->setPositionX(test.stencilX);
            const Picture picture = draw(root);
            // Inverting swaps the two colours and leaves the borders where they are. The blue
            // neighbour must be untouched either way.
            const ccColor4B inside = inverted ? kBlack : kRed, outside = inverted ? kRed : kBlack;
            EXPECT_TRUE(picture.shows(inside, CCRect(test.from, 0, test.to - test.from, 100)));
            EXPECT_TRUE(picture.shows(outside, CCRect(0, 0, test.from, 100)));
            EXPECT_TRUE(picture.shows(outside, CCRect(test.to, 0, 100 - test.to, 100)));
            EXPECT_TRUE(picture.shows(kBlue, {200, 0, 100, 100}));
        }
    }
}

TEST_F(ClippingNodeTest, LeavesOutTexelsUpToTheThreshold) {
    // A stencil of four columns with growing alpha, 10 pixels each.
    const std::vector<ccColor4B> columns{{255, 255, 255, 0}, {255, 255, 255, 64}, {255, 255, 255, 128}, kWhite};
    CCSprite* stencil = CCSprite::createWithTexture(makeTexture(4, 1, columns));
    stencil->setAnchorPoint({0, 0});
    stencil->setScale(10);
    // Testing alpha may need another program for the stencil while it is drawn. The sprite must
    // have its own back in the end.
    CCGLProgram* program = stencil->getShaderProgram();
    CCClippingNode* clip = CCClippingNode::create(stencil);
    clip->addChild(makeBox({0, 0, 40, 10}, kGreen));

    // The columns have alpha 0, 0.25, 0.5 and 1, and only texels above the threshold count. 0.35
    // thus drops the first two, or 20 pixels. A threshold of 1 is the exception: the texels are
    // not tested and the whole stencil counts, even its transparent column.
    const struct {
        float threshold;
        int from;
    } cases[] = {{1, 0}, {0, 10}, {0.05f, 10}, {0.35f, 20}, {0.99f, 30}};
    for (const auto& test : cases) {
        SCOPED_TRACE(test.threshold);
        clip->setAlphaThreshold(test.threshold);
        const Picture picture = draw(clip);
        EXPECT_TRUE(picture.shows(kBlack, CCRect(0, 0, test.from, 10)));
        EXPECT_TRUE(picture.shows(kGreen, CCRect(test.from, 0, 40 - test.from, 10)));
    }
    EXPECT_EQ(stencil->getShaderProgram(), program);
}

// Each of the eight stencils takes 10 pixels away on the left; beside every node lies one that clips by itself.
CCNode* makeEightLevels() {
    CCNode* root = CCNode::create();
    CCNode* parent = root;
    for (int level = 0; level < 8; ++level) {
        // The left edges are 10, 20 and so on up to 80, the right ones 210 up to 280. What all
        // eight have in common is 80 to 210.
        parent = addClip(parent, CCRect(10 * (level + 1), 0, 200, 20));
        // Drawn before the next level, so whatever it left in the stencil buffer would spoil the
        // deeper ones. Its own stencil is a single pixel at 0, outside its parent's, so no red may
        // show. The eighth level gets none because that would be a ninth.
        if (level < 7) addClip(parent, {0, 0, 1, 1})->addChild(makeBox({0, 0, 200, 20}, Canvas::kRed));
    }
    parent->addChild(makeBox({0, 0, 400, 20}, Canvas::kGreen));
    return root;
}

TEST_F(ClippingNodeTest, NestsEightLevelsDeepAlsoInARenderTexture) {
    CCRenderTexture* texture = CCRenderTexture::create(400, 20);
    texture->begin();
    // Drawn between begin and end, the levels go into the texture, which therefore needs stencil
    // bits of its own.
    makeEightLevels()->visit();
    texture->end();
    // The position is the middle of the texture: 200 and 10 put its 400 by 20 pixels at the
    // origin, like the levels drawn directly.
    texture->setPosition(200, 10);
    for (CCNode* node : {makeEightLevels(), static_cast<CCNode*>(texture)}) {
        const Picture picture = draw(node);
        EXPECT_TRUE(picture.shows(kBlack, {0, 0, 80, 20}));
        EXPECT_TRUE(picture.shows(kGreen, {80, 0, 130, 20}));
        EXPECT_TRUE(picture.shows(kBlack, {210, 0, 190, 20}));
    }
}

TEST_F(ClippingNodeTest, AStencilMayBeClippedItself) {
    CCNode* stencil = CCNode::create();
    // The clip from 0 to 50 cuts a box that begins at 20, so the stencil as a whole covers 20 to
    // 50.
    addClip(stencil, {0, 0, 50, 100})->addChild(makeBox({20, 0, 100, 100}, kWhite));
    CCClippingNode* clip = CCClippingNode::create(stencil);
    clip->addChild(makeBox({0, 0, 100, 100}, kRed));
    CCNode* root = CCNode::create();
    root->addChild(clip);
    // A clip that follows shows whether the nested use left the stencil state as it found it.
    addClip(root, {100, 0, 20, 20})->addChild(makeBox({0, 0, 200, 100}, kBlue));
    const Picture picture = draw(root);
    EXPECT_TRUE(picture.shows(kBlack, {0, 0, 20, 100}) && picture.shows(kRed, {20, 0, 30, 100}) && picture.shows(kBlack, {50, 0, 50, 100}));
    EXPECT_TRUE(picture.shows(kBlue, {100, 0, 20, 20}));
}

TEST_F(ClippingNodeTest, TheStencilLivesWithTheNodeWithoutBeingAChild) {
    CCNode* stencil = CCNode::create();
    {
        // Created inside this pool, the clipping node dies at the end of the block. The stencil
        // belongs to the pool outside and lives on.
        CCAutoreleasePool pool;
        CCClippingNode* clip = CCClippingNode::create(stencil);
        clip->setPosition(10, 20);
        EXPECT_EQ(clip->getChildrenCount(), 0);
        // It is no child, yet it has the node as its parent for transforms: (1, 1) moved by (10,
        // 20).
        EXPECT_EQ(stencil->convertToWorldSpace({1, 1}), CCPoint(11, 21));
        clip->onEnter();
        EXPECT_TRUE(stencil->isRunning());
        clip->onExit();
        EXPECT_FALSE(stencil->isRunning());
    }
    // A pointer to the dead node must not remain.
    EXPECT_EQ(stencil->getParent(), nullptr);
}

}  // namespace
