/*
 * Draws shapes on a canvas and compares boxes of the picture, given as x, y, width and height,
 * with the expected colours. Near slanted and curved edges the boxes keep a small distance, as
 * pixels on the edge itself may go either way.
 */
#include "Effect/QBDrawNode.h"

#include "Effect/QBDeformableSprite.h"
#include "cocos2d/gl/CCShaderCache.h"
#include "support/Canvas.h"

using namespace vorlane;

namespace {

using QBDrawNodeTest = Canvas;

constexpr ccColor4F kOpaqueRed{1, 0, 0, 1}, kOpaqueGreen{0, 1, 0, 1};

TEST_F(QBDrawNodeTest, DrawsTheLatestOfItsShapes) {
    QBDrawNode* node = QBDrawNode::create();
    EXPECT_TRUE(draw(node).shows(kBlack, {0, 0, 100, 100}));

    node->drawRect({10, 10, 50, 20}, kOpaqueRed);
    EXPECT_TRUE(draw(node).shows(kRed, {10, 10, 50, 20}));
    node->drawRect({100, 10, 50, 20}, kOpaqueGreen);
    node->setShaderProgram(CCShaderCache::sharedShaderCache()->programForKey(kCCShader_PositionTextureColor));  // as buttons do
    const Picture moved = draw(node);
    EXPECT_TRUE(moved.shows(kGreen, {100, 10, 50, 20}) && moved.shows(kBlack, {10, 10, 50, 20}));

    node->drawSectorAt({200, 200}, 32, 100, kOpaqueRed, 0, 90);  // from the top to the right
    const Picture sector = draw(node);
    // The far corner is 66 to the right and 66 up, about 93 from the centre and so within the
    // radius of 100.
    EXPECT_TRUE(sector.shows(kRed, {201, 201, 65, 65}));
    EXPECT_TRUE(sector.shows(kBlack, {100, 100, 99, 200}) && sector.shows(kBlack, {200, 100, 100, 99}));

    node->drawRing({200, 200}, 64, 50, 100, kOpaqueRed, kOpaqueRed, 0, 360);
    const Picture ring = draw(node);
    // The corners of the black box are 34 * 1.41, about 48, from the centre, inside the hole of
    // 50. The red bars lie 55 to 95 away, within the ring.
    EXPECT_TRUE(ring.shows(kBlack, {166, 166, 68, 68}) && ring.shows(kRed, {198, 255, 4, 40}) && ring.shows(kRed, {105, 198, 40, 4}));

    node->drawTriangle({0, 0}, {100, 0}, {0, 100}, {kOpaqueGreen, kOpaqueGreen, kOpaqueGreen});
    const Picture triangle = draw(node);
    // The long side runs where x + y is 100: 49 + 49 is inside, 51 + 51 outside.
    EXPECT_TRUE(triangle.shows(kGreen, {0, 0, 49, 49}) && triangle.shows(kBlack, {51, 51, 50, 50}));
}

TEST_F(QBDrawNodeTest, DarkensTheScreenAroundAnEllipse) {
    QBDrawNode* node = QBDrawNode::create();
    node->drawEllipseOutline({300, 300}, 64, 200, 100, {1, 1, 1, 0.5f});
    const Picture picture = draw(node);
    // The corners lie within the ellipse: 0.65 squared plus 0.6 squared is 0.78, less than 1.
    EXPECT_TRUE(picture.shows(kBlack, {170, 240, 260, 120}));
    EXPECT_EQ(picture.at(300, 395), kBlack);
    // Two corners of the screen and two points 5 pixels beyond the ellipse, at its top and left.
    for (const auto& [x, y] : {std::pair(0, 0), std::pair(1023, 767), std::pair(300, 405), std::pair(95, 300)}) {
        EXPECT_NEAR(picture.at(x, y).r, 127, 1) << x << ", " << y;
    }
}

// Translucent shapes blend; what is clear all over hides the node; an opaque shape leaves it as it is.
TEST_F(QBDrawNodeTest, AlphaDecidesAboutBlendingAndVisibility) {
    QBDrawNode* node = QBDrawNode::create();
    const ccColor4F half{1, 1, 1, 0.5f}, clear{1, 1, 1, 0};
    node->drawRect({0, 0, 100, 100}, half);
    EXPECT_TRUE(draw(node).shows({127, 127, 127, 255}, {0, 0, 100, 100}));
    node->drawRect({0, 0, 100, 100}, clear);
    EXPECT_FALSE(node->isVisible());
    node->drawRect({0, 0, 100, 100}, {half, half, clear, clear});  // a shadow that runs out
    EXPECT_TRUE(node->isVisible());
    const Picture shadow = draw(node);
    // The alpha falls from 0.5 to 0 over 100 pixels: about 121 remains at 5, about 6 at 95.
    EXPECT_GT(shadow.at(50, 5).r, 110);
    EXPECT_LT(shadow.at(50, 95).r, 15);

    node->setOpacity(0);
    EXPECT_FALSE(node->isVisible());
    // Full opacity alone doesn't bring the node back; that takes setVisible.
    node->setOpacity(255);
    EXPECT_FALSE(node->isVisible());
    node->setVisible(true);
    EXPECT_TRUE(draw(node).shows(kWhite, {0, 0, 100, 100}));
}

TEST_F(QBDrawNodeTest, ADeformableSpriteHasFreeCorners) {
    CCTexture2D* texture = makeTexture(10, 10, kRed);
    QBDeformableSprite* sprite = QBDeformableSprite::createWithSpriteFrame(CCSpriteFrame::createWithTexture(texture, {0, 0, 10, 10}));
    const ccColor4B white = kWhite;
    // A trapezoid, 200 wide at the top and 100 at the bottom.
    sprite->setQuad({{100, 300, 0, white, 0, 0}, {150, 100, 0, white, 0, 1}, {300, 300, 0, white, 1, 0}, {250, 100, 0, white, 1, 1}});
    sprite->setAnchorPoint({0, 0});
    const Picture picture = draw(sprite);
    EXPECT_TRUE(picture.shows(kRed, {152, 101, 96, 198}) && picture.shows(kRed, {105, 290, 190, 9}));
    EXPECT_TRUE(picture.shows(kBlack, {100, 100, 20, 100}));
    EXPECT_EQ(QBDeformableSprite::createWithSpriteFrameName("no_such_frame"), nullptr);
}

}  // namespace
