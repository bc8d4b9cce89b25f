#include <gtest/gtest.h>

#include <cstdlib>

#include "cocos2d/textures/CCImage.h"
#include "support/Samples.h"

using namespace cocos2d;

namespace {

bool decode(CCImage& image, const std::string& data, int format = CCImage::kFmtUnKnown, int width = 0, int height = 0) {
    return image.initWithImageData(data.data(), static_cast<int>(data.size()), format, width, height);
}

std::vector<int> pixel(const CCImage& image, int x, int y) {
    const int size = image.hasAlpha() ? 4 : 3;
    const unsigned char* first = image.getData() + (y * image.getWidth() + x) * size;
    return {first, first + size};
}

struct Picture {
    const char* name;
    const std::string& data;
    int width, height;
    bool hasAlpha, premultiplied;
    std::vector<int> firstPixel;
};

}  // namespace

TEST(Image, decodesEachFormatByItsBytes) {
    const Picture pictures[] = {
        {"png", samples::kPng, 2, 2, true, true, {128, 64, 0, 128}},
        {"gray png", samples::kPngGray, 2, 1, false, false, {200, 200, 200}},
        {"webp", samples::kWebp, 2, 2, true, false, {255, 128, 0, 128}},
        {"tiff", samples::kTiff, 2, 2, true, true, {128, 64, 0, 128}},
        {"jpeg", samples::kJpeg, 16, 16, false, false, {247, 1, 12}},
        {"progressive jpeg", samples::kJpegProgressive, 16, 16, false, false, {247, 1, 12}},
        {"gray jpeg", samples::kJpegGray, 8, 8, false, false, {100, 100, 100}},
        {"rgb jpeg", samples::kJpegRgb, 8, 8, false, false, {64, 97, 187}},
    };
    for (const Picture& p : pictures) {
        SCOPED_TRACE(p.name);
        CCImage image;
        ASSERT_TRUE(decode(image, p.data));
        EXPECT_EQ(p.width, image.getWidth());
        EXPECT_EQ(p.height, image.getHeight());
        EXPECT_EQ(p.hasAlpha, image.hasAlpha());
        EXPECT_EQ(p.premultiplied, image.isPremultipliedAlpha());
        EXPECT_EQ(p.width * p.height * (p.hasAlpha ? 4 : 3), image.getDataLen());
        const std::vector<int> first = pixel(image, 0, 0);
        ASSERT_EQ(p.firstPixel.size(), first.size());
        for (std::size_t c = 0; c < first.size(); ++c) EXPECT_NEAR(p.firstPixel[c], first[c], 4);
    }
}
