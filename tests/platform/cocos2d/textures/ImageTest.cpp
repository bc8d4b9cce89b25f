/*
 * Runs images through decoding, saving and text drawing and checks size, alpha and single pixels.
 * Small sample files stand for the formats, and damaged variants of them must fail with one line
 * of log and leave the image empty. Text is drawn with a font whose letter is a plain box, so
 * layout can be checked by the box around a colour. The helpers read the pixel buffer directly,
 * with the top row first and no padding between rows.
 */
#include <gtest/gtest.h>

#include <algorithm>

#include "cocos2d/textures/CCImage.h"
#include "support/Samples.h"
#include "support/TemporaryFolders.h"
#include "support/outputOf.h"

using namespace cocos2d;

namespace {

// Without a format the image has to recognise the data by its bytes. Width and height are passed
// on for raw data, which doesn't carry them.
bool decode(CCImage& image, const std::string& data, int format = CCImage::kFmtUnKnown, int width = 0, int height = 0) {
    return image.initWithImageData(data.data(), static_cast<int>(data.size()), format, width, height);
}

// Gives four values with alpha and three without, so a comparison also tells whether there is
// alpha. It doesn't check x and y, which must lie inside the image.
std::vector<int> pixel(const CCImage& image, int x, int y) {
    const int size = image.hasAlpha() ? 4 : 3;
    const unsigned char* first = image.getData() + (y * image.getWidth() + x) * size;
    return {first, first + size};
}

struct Picture {
    const char* name;
    // A reference, so the bytes must outlive the entry.
    const std::string& data;
    int width, height;
    bool hasAlpha, premultiplied;
    std::vector<int> firstPixel;
};

// The box around all pixels of a colour, from the top left.
CCRect boxOf(const CCImage& image, const std::vector<int>& color) {
    // Starts inside out, so the first match sets all four sides. Without a match the width and
    // height come out negative, which equals no expected box.
    int left = image.getWidth(), right = 0, top = image.getHeight(), bottom = 0;
    for (int y = 0; y < image.getHeight(); ++y) {
        for (int x = 0; x < image.getWidth(); ++x) {
            if (pixel(image, x, y) != color) continue;
            left = std::min(left, x);
            // The right and bottom ends are exclusive: columns 4 to 15 give 16 - 4 = 12.
            right = std::max(right, x + 1);
            top = std::min(top, y);
            bottom = std::max(bottom, y + 1);
        }
    }
    return CCRect(left, top, right - left, bottom - top);
}

}  // namespace

TEST(Image, decodesEachFormatByItsBytes) {
    // The png and webp entries describe the same colour. With premultiplied alpha, 255 and 128 at
    // alpha 128 become 128 and 64.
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
        // Stops here when the channel counts differ, since the loop below indexes both vectors.
        ASSERT_EQ(p.firstPixel.size(), first.size());
        // The tolerance allows for the losses of JPEG.
        for (std::size_t c = 0; c < first.size(); ++c) EXPECT_NEAR(p.firstPixel[c], first[c], 4);
    }
}

TEST(Image, refusesDamagedPicturesWithOneLine) {
    const std::string raw(15, 'x'), huge = samples::fromHex("ffd8ffc0000b08ffffffff0101110000");
    // The RIFF entry has 11 bytes, one short of a whole WebP header. The cut files keep their
    // beginnings, so they fail only after decoding has started.
    const std::tuple<const char*, std::string, int> broken[] = {
        {"empty", "", CCImage::kFmtUnKnown},
        {"unknown", "GIF89a", CCImage::kFmtUnKnown},
        {"RIFF without WEBP", "RIFF\x10\1\1\1WEB", CCImage::kFmtUnKnown},
        {"JPEG named as PNG", samples::kJpeg, CCImage::kFmtPng},
        {"four colour components", samples::kJpegCmyk, CCImage::kFmtUnKnown},
        {"65535 a side", huge, CCImage::kFmtUnKnown},
        {"cut png", samples::kPng.substr(0, samples::kPng.size() - 20), CCImage::kFmtUnKnown},
        {"cut jpeg", samples::kJpeg.substr(0, samples::kJpeg.size() - 6), CCImage::kFmtUnKnown},
        {"cut progressive jpeg", samples::kJpegProgressive.substr(0, samples::kJpegProgressive.size() - 6), CCImage::kFmtUnKnown},
        {"cut tiff", samples::kTiff.substr(0, samples::kTiff.size() - 6), CCImage::kFmtUnKnown},
        {"cut webp", samples::kWebp.substr(0, samples::kWebp.size() - 6), CCImage::kFmtUnKnown},
    };
    for (const auto& [name, data, format] : broken) {
        SCOPED_TRACE(name);
        CCImage image;
        // Loads a good picture first, so that the empty buffer at the end proves that a failure
        // drops the old pixels too.
        ASSERT_TRUE(decode(image, samples::kPng));
        // C++17 lambdas can't capture structured bindings by name, so each gets a reference of its
        // own.
        const std::string log = outputOf([&, &data = data, &format = format] { EXPECT_FALSE(decode(image, data, format)); });
        EXPECT_EQ(1, std::count(log.begin(), log.end(), '\n')) << log;
        EXPECT_EQ(0, image.getDataLen());
    }
}

TEST(Image, copiesRawDataOnlyWhenThereIsEnough) {
    CCImage image;
    const std::string data(16, 'x');
    // 2 x 2 pixels of 4 bytes need exactly the 16 that are there.
    EXPECT_TRUE(decode(image, data, CCImage::kFmtRawData, 2, 2));
    EXPECT_EQ(16, image.getDataLen());
    // Sizes that slip through careless arithmetic: -2 * -2 is a positive 4, while 65536 * 65536 *
    // 4 and (1 << 30) * 4 * 4 both wrap to 0 in 32 bits.
    const std::pair<int, int> sizes[] = {{2, 3}, {0, 2}, {-2, -2}, {65536, 65536}, {1 << 30, 4}};
    for (const auto& [width, height] : sizes) EXPECT_FALSE(decode(image, data, CCImage::kFmtRawData, width, height)) << width;
}

TEST(Image, savesPicturesThatReadTheSameAgain) {
    const TemporaryFolders folders;
    CCImage image, read;
    ASSERT_TRUE(decode(image, samples::kPng));
    const std::string path = folders.library + "a.png";
    ASSERT_TRUE(image.saveToFile(path));
    ASSERT_TRUE(read.initWithImageFile(path));
    for (int i = 0; i < 4; ++i) {
        const std::vector<int> before = pixel(image, i % 2, i / 2), after = pixel(read, i % 2, i / 2);
        // Going through PNG may divide by alpha and multiply again, so rounding can shift a value
        // by 1.
        for (std::size_t c = 0; c < 4; ++c) EXPECT_NEAR(before[c], after[c], 1);
    }
    // Saved to the same path, now without alpha: the pixel comes back with three values, the
    // premultiplied colours unchanged.
    ASSERT_TRUE(image.saveToFile(path, true));
    ASSERT_TRUE(read.initWithImageFile(path));
    EXPECT_EQ((std::vector<int>{128, 64, 0}), pixel(read, 0, 0));

    const std::string jpeg = folders.library + "a.jpg";
    ASSERT_TRUE(decode(image, samples::kJpegRgb) && image.saveToFile(jpeg));
    ASSERT_TRUE(read.initWithImageFile(jpeg, CCImage::kFmtJpg));
    EXPECT_NEAR(97, pixel(read, 3, 3)[1], 2);
}

TEST(Image, drawsTextAtItsPlace) {
    const TemporaryFolders folders;
    folders.ship("box.ttf", samples::kFont);
    struct Text {
        const char* text;
        int width, height, alignment;
        CCSize size;
        CCRect box;
    };
    // The letter takes 20 x 20 with its 12 x 12 box 4 from the edges, and a space takes 10. At a
    // width of 30 both "a a" and "aa" break into two lines. 0x11 puts text at the top left, 0x22
    // at the bottom right, so x is 40 - 20 + 4 = 24, and 0x33 in the middle, so x is 10 + 4 = 14.
    const Text texts[] = {
        {"a", 0, 0, 0x11, {20, 20}, {4, 4, 12, 12}},     {"a a", 0, 0, 0x11, {50, 20}, {4, 4, 42, 12}},
        {"a\na", 0, 0, 0x11, {20, 40}, {4, 4, 12, 32}},  {"a a", 30, 0, 0x11, {30, 40}, {4, 4, 12, 32}},
        {"aa", 30, 0, 0x11, {30, 40}, {4, 4, 12, 32}},   {"a", 40, 60, 0x22, {40, 60}, {24, 44, 12, 12}},
        {"a", 40, 60, 0x33, {40, 60}, {14, 24, 12, 12}},
    };
    for (const Text& t : texts) {
        SCOPED_TRACE(t.text);
        CCImage image;
        ASSERT_TRUE(image.initWithStringShadowStroke(t.text, t.width, t.height, t.alignment, "box.ttf", 20, {255, 0, 0}));
        EXPECT_EQ(t.size, CCSize(image.getWidth(), image.getHeight()));
        EXPECT_EQ(t.box, boxOf(image, {255, 0, 0, 255}));
    }
    CCImage image;
    EXPECT_FALSE(image.initWithStringShadowStroke("a", 0, 0, 0x11, "missing.ttf", 20, {}));
    // The byte 0xFF occurs nowhere in valid UTF-8.
    EXPECT_FALSE(image.initWithStringShadowStroke("\xFF", 0, 0, 0x11, "box.ttf", 20, {}));
    EXPECT_FALSE(image.initWithStringShadowStroke(std::string(500, 'a'), 0, 0, 0x11, "box.ttf", 20, {}));
}

TEST(Image, drawsStrokeAndShadowAroundText) {
    const TemporaryFolders folders;
    folders.ship("box.ttf", samples::kFont);
    CCImage image;
    ASSERT_TRUE(image.initWithStringShadowStroke("a", 0, 0, 0x11, "box.ttf", 20, {255, 0, 0}, true, {8, -8}, 1, 0, true, {0, 0, 255}, 4));
    EXPECT_EQ(CCSize(28, 28), CCSize(image.getWidth(), image.getHeight()));
    EXPECT_EQ(CCRect(6, 6, 12, 12), boxOf(image, {255, 0, 0, 255}));
    // A stroke of 4 adds 2 on each side of the letter: 12 becomes 16, and the letter itself starts
    // at 6 instead of 4.
    EXPECT_EQ(CCRect(4, 4, 16, 16), boxOf(image, {0, 0, 255, 255}));
    // The shadow offset (8, -8) points right and down. The stroked shape from 4 to 20 casts it
    // from 12 to 28, so (24, 24) lies in the shadow alone.
    EXPECT_EQ((std::vector<int>{0, 0, 0, 255}), pixel(image, 24, 24));
}
