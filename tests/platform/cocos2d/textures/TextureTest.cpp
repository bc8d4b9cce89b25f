/*
 * Draws textures through sprites on a test canvas and compares the pixels with the colours the
 * textures were filled with. What the GPU holds is judged by what becomes visible, so a wrong
 * size, filter or upload shows as a wrong colour.
 */
#include "cocos2d/nodes/CCSprite.h"
#include "cocos2d/textures/CCTexture2D.h"
#include "support/Canvas.h"

using namespace cocos2d;

namespace {

using TextureTest = Canvas;

// A GPU shows black for a texture that cannot do what it was told.
TEST_F(TextureTest, StaysVisibleWhateverItsSizeAndFilter) {
    // 4 is a power of two and 5 is not; some GPUs can neither repeat nor mipmap the latter.
    for (const int side : {4, 5}) {
        for (const bool hasMipmaps : {false, true}) {
            SCOPED_TRACE(testing::Message() << side << ", mipmaps " << hasMipmaps);
            CCTexture2D* texture = makeTexture(side, side, kGreen);
            if (hasMipmaps) texture->generateMipmap();
            texture->setTexParameters(GL_LINEAR_MIPMAP_NEAREST, GL_NEAREST, GL_REPEAT, GL_REPEAT);
            CCSprite* sprite = CCSprite::createWithTexture(texture, {0, 0, 40, 40});
            sprite->setAnchorPoint({0, 0});
            EXPECT_TRUE(draw(sprite).shows(kGreen, {0, 0, 40, 40}));
        }
    }
}

TEST_F(TextureTest, NewDataReplacesTheOldUnderTheSameName) {
    CCTexture2D* texture = makeTexture(4, 4, kRed);
    CCSprite* sprite = CCSprite::createWithTexture(texture);
    sprite->setAnchorPoint({0, 0});
    const std::vector<ccColor4B> pixels(8 * 8, kBlue);
    const GLuint name = texture->getName();
    EXPECT_TRUE(texture->initWithData(pixels.data(), kCCPixelFormatRGBA8888, 8, 8, {8, 8}));
    // The null upload of 2^20 by 2^20 has to fail and leave the blue pixels alone. The sprite
    // still shows 4 by 4, the size from before the change.
    EXPECT_FALSE(texture->initWithData(nullptr, kCCPixelFormatRGBA8888, 1 << 20, 1 << 20, {8, 8}));
    EXPECT_EQ(texture->getName(), name);
    EXPECT_TRUE(draw(sprite).shows(kBlue, {0, 0, 4, 4}));
}

TEST_F(TextureTest, TooLargeForTheGPUIsHalvedAndStaysInItsPlace) {
    GLint largest = 0;
    glGetIntegerv(GL_MAX_TEXTURE_SIZE, &largest);
    const int width = 2 * largest;
    std::vector<ccColor4B> pixels;
    // Blue and red columns alternate on the left, so halving mixes each pair to (128, 0, 128).
    // Green starts at column `largest`, 20 columns into the sprite.
    for (int i = 0; i < 2 * width; ++i) pixels.push_back(i % width >= largest ? kGreen : i % 2 ? kRed : kBlue);
    CCTexture2D* texture = makeTexture(width, 2, pixels);
    EXPECT_EQ(texture->getPixelsWide(), width);
    CCSprite* middle = CCSprite::createWithTexture(texture, {largest - 20.0f, 0, 40, 2});
    middle->setAnchorPoint({0, 0});
    const Picture picture = draw(middle);
    EXPECT_TRUE(picture.shows({128, 0, 128, 255}, {0, 0, 20, 2}));
    EXPECT_TRUE(picture.shows(kGreen, {20, 0, 20, 2}));
}

}  // namespace
