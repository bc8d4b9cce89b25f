#include "cocos2d/nodes/CCScale9Sprite.h"

#include "cocos2d/textures/CCSpriteFrame.h"
#include "support/Canvas.h"

using namespace cocos2d;

namespace {

using Scale9SpriteTest = Canvas;

// Nine squares of 4 x 4 in colours of their own, 40 for each column and 80 for each row from the top.
ccColor4B colorOf(int column, int row) { return {static_cast<GLubyte>(40 + 40 * column), static_cast<GLubyte>(80 * row), 255, 255}; }

// Stored upright, or turned a quarter to the right.
CCSpriteFrame* makeFrame(bool rotated) {
    std::vector<ccColor4B> pixels(12 * 12);
    for (int y = 0; y < 12; ++y) {
        for (int x = 0; x < 12; ++x) {
            pixels[static_cast<std::size_t>(rotated ? x * 12 + 11 - y : y * 12 + x)] = colorOf(x / 4, y / 4);
        }
    }
    return CCSpriteFrame::create(Canvas::makeTexture(12, 12, pixels), {0, 0, 12, 12}, rotated, CCPointZero, {12, 12});
}

// The lines between the nine parts, from the left and from the top, with 0 and the size at the ends.
struct Case {
    CCSize size;
    CCRect insets;
    int x[4], y[4];
};

TEST_F(Scale9SpriteTest, StretchesTheMiddleAndSqueezesCornersThatDontFit) {
    const Case cases[] = {
        {{100, 60}, CCRectZero, {0, 4, 96, 100}, {0, 4, 56, 60}}, {{12, 12}, CCRectZero, {0, 4, 8, 12}, {0, 4, 8, 12}},
        {{4, 60}, CCRectZero, {0, 2, 2, 4}, {0, 4, 56, 60}},      {{120, 60}, {0, 0, 12, 12}, {0, 40, 80, 120}, {0, 20, 40, 60}},  // as one piece
        {{50, 8}, {4, 4, 4, 4}, {0, 4, 46, 50}, {0, 4, 4, 8}},
    };
    for (const Case& test : cases) {
        for (const bool rotated : {false, true}) {
            SCOPED_TRACE(testing::Message() << test.size.width << " x " << test.size.height << ", rotated " << rotated);
            CCScale9Sprite* sprite = CCScale9Sprite::createWithSpriteFrame(makeFrame(rotated), test.insets);
            sprite->setPreferredSize(test.size);
            sprite->setAnchorPoint({0, 0});
            const Picture picture = draw(sprite);
            for (int part = 0; part < 9; ++part) {
                const int i = part % 3, j = part / 3;
                const CCRect box(test.x[i], test.size.height - test.y[j + 1], test.x[i + 1] - test.x[i], test.y[j + 1] - test.y[j]);
                EXPECT_TRUE(picture.shows(colorOf(i, j), box)) << "part " << i << ", " << j;
            }
            EXPECT_EQ(picture.at(static_cast<int>(test.size.width), 0), kBlack);
        }
    }
}

TEST_F(Scale9SpriteTest, KeepsTheClearMarginOfATrimmedFrame) {
    // 6 x 6 in a whole of 12 x 12, 2 from the left and 4 from the bottom.
    CCSpriteFrame* frame = CCSpriteFrame::create(makeTexture(6, 6, kRed), {0, 0, 6, 6}, false, {-1, 1}, {12, 12});
    CCScale9Sprite* sprite = CCScale9Sprite::createWithSpriteFrame(frame, {3, 3, 6, 6});
    sprite->setPreferredSize({66, 66});  // the middle grows from 6 to 60
    sprite->setAnchorPoint({0, 0});
    const Picture picture = draw(sprite);
    EXPECT_TRUE(picture.shows(kRed, {2, 13, 51, 51}));
    EXPECT_TRUE(picture.shows(kBlack, {0, 0, 2, 66}) && picture.shows(kBlack, {53, 0, 13, 66}));
    EXPECT_TRUE(picture.shows(kBlack, {0, 0, 66, 13}) && picture.shows(kBlack, {0, 64, 66, 2}));
}

}  // namespace
