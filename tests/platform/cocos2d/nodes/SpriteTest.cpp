/*
 * Compares sprites with pictures whose pixels are known. The central test draws a trimmed, perhaps
 * rotated frame from a sheet and the untrimmed picture side by side in every flip, and asks for
 * identical output, so neither the offset nor the turning of the frame may show. The others cover
 * fading, repeating textures and creation without a picture.
 */
#include "cocos2d/nodes/CCSprite.h"

#include "cocos2d/textures/CCSpriteFrame.h"
#include "support/Canvas.h"

using namespace cocos2d;

namespace {

constexpr int kWide = 6, kHigh = 4;  // of the trimmed picture

// Every pixel has a colour of its own.
ccColor4B pixelAt(int column, int row) { return {static_cast<GLubyte>(40 * column), static_cast<GLubyte>(60 * row), 200, 255}; }

// A sheet of 32 x 32 that holds the picture at (5, 3), upright or turned a quarter to the right.
CCTexture2D* makeSheet(bool rotated) {
    // Red around the picture gives away a sprite that reads beyond its frame.
    std::vector<ccColor4B> pixels(32 * 32, Canvas::kRed);
    for (int row = 0; row < kHigh; ++row) {
        for (int column = 0; column < kWide; ++column) {
            // Turned, the picture takes 4 x 6: its top left pixel goes to (8, 3), the top right of
            // that area, and its columns run downwards.
            const int x = 5 + (rotated ? kHigh - 1 - row : column), y = 3 + (rotated ? column : row);
            pixels[static_cast<std::size_t>(y * 32 + x)] = pixelAt(column, row);
        }
    }
    return Canvas::makeTexture(32, 32, pixels);
}

// The same picture as it was before trimming: 12 x 10 with clear margins, 1 on the left and 4 at the top.
CCTexture2D* makeUntrimmed() {
    std::vector<ccColor4B> pixels(12 * 10, Canvas::kClear);
    for (int row = 0; row < kHigh; ++row) {
        for (int column = 0; column < kWide; ++column) pixels[static_cast<std::size_t>((row + 4) * 12 + column + 1)] = pixelAt(column, row);
    }
    return Canvas::makeTexture(12, 10, pixels);
}

using SpriteTest = Canvas;

TEST_F(SpriteTest, ShowsATrimmedFrameWhereTheWholePictureWouldBe) {
    for (const bool rotated : {false, true}) {
        for (const int flips : {0, 1, 2, 3}) {
            SCOPED_TRACE(testing::Message() << "rotated " << rotated << ", flips " << flips);
            CCSprite* whole = CCSprite::createWithTexture(makeUntrimmed());
            // The rectangle keeps the upright size even when rotated. The offset is from centre to
            // centre, y upwards: the picture's centre is at (4, 4) from the bottom left, that of
            // the whole at (6, 5), hence (-2, -1).
            CCSprite* trimmed =
                CCSprite::createWithSpriteFrame(CCSpriteFrame::create(makeSheet(rotated), {5, 3, kWide, kHigh}, rotated, {-2, -1}, {12, 10}));
            for (CCSprite* sprite : {whole, trimmed}) {
                // Bit 0 flips x and bit 1 flips y. The margins are uneven, so the offset has to be
                // mirrored too.
                sprite->setFlipX(flips & 1);
                sprite->setFlipY(flips & 2);
                sprite->setPosition(100, 50);
                sprite->setScale(3);
            }
            // Both must measure the whole 12 x 10, three times enlarged: 36 x 30 around (100, 50),
            // not the trimmed 6 x 4.
            EXPECT_EQ(whole->boundingBox(), trimmed->boundingBox());
            EXPECT_TRUE(draw(whole) == draw(trimmed));
        }
    }
}

TEST_F(SpriteTest, FadesAlikeWhateverTheTextureDoesWithAlpha) {
    for (const bool premultiplied : {false, true}) {
        CCTexture2D* texture = makeTexture(20, 20, kWhite);
        texture->setPremultipliedAlpha(premultiplied);
        CCSprite* sprite = CCSprite::createWithTexture(texture);
        sprite->setPosition(10, 10);
        sprite->setColor({255, 100, 0});
        sprite->setOpacity(128);
        // Over black, 100 * 128 / 255 gives 50. Applying the opacity twice would turn the 255 into
        // 64 instead of 128. White opaque pixels are the same bytes in both modes, so just the
        // flag differs.
        EXPECT_TRUE(draw(sprite).shows({128, 50, 0, 255}, {0, 0, 20, 20})) << premultiplied;
    }
}

TEST_F(SpriteTest, RepeatsATextureOverALargerRectangle) {
    CCTexture2D* texture = makeTexture(2, 1, {kRed, kBlue});
    // Nearest filtering keeps red and blue unmixed. OpenGL ES 2 repeats textures whose sides are
    // powers of two, as 2 and 1 are.
    texture->setTexParameters(GL_NEAREST, GL_NEAREST, GL_REPEAT, GL_REPEAT);
    CCSprite* sprite = CCSprite::createWithTexture(texture, {0, 0, 100, 30});
    sprite->setAnchorPoint({0, 0});
    const Picture picture = draw(sprite);
    for (int x = 0; x < 100; ++x) EXPECT_EQ(picture.at(x, 29), x % 2 ? kBlue : kRed) << x;
    EXPECT_EQ(picture.at(100, 29), kBlack);
}

TEST_F(SpriteTest, IsNullWithoutAPicture) {
    EXPECT_EQ(CCSprite::create("no/such/file.png"), nullptr);
    EXPECT_EQ(CCSprite::createWithSpriteFrameName("no_such_frame"), nullptr);
    EXPECT_EQ(CCSprite::createWithSpriteFrame(nullptr), nullptr);
    EXPECT_EQ(CCSprite::createWithTexture(nullptr), nullptr);
}

}  // namespace
