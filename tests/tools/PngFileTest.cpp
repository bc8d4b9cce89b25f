#include "PngFile.h"

#include <gtest/gtest.h>
#include <png.h>

namespace packer {
namespace {

// Noise, a gradient to the right and one downwards: rows of each kind are written in another way.
TEST(PngFile, KeepsEveryPixel) {
    constexpr int kWidth = 37, kHeight = 60;
    std::string pixels;
    for (int y = 0; y < kHeight; ++y) {
        for (int i = 0; i < kWidth * 4; ++i) pixels += static_cast<char>(y < 20 ? i * i * 31 + y * 77 : y < 40 ? i / 4 * 5 : i * 9 + y * 3);
    }
    const std::string file = writePng(pixels, kWidth, kHeight);
    png_image image{};
    image.version = PNG_IMAGE_VERSION;
    ASSERT_TRUE(png_image_begin_read_from_memory(&image, file.data(), file.size())) << image.message;
    ASSERT_EQ(image.format, PNG_FORMAT_RGBA);
    std::string read(PNG_IMAGE_SIZE(image), '\0');
    ASSERT_TRUE(png_image_finish_read(&image, nullptr, read.data(), 0, nullptr)) << image.message;
    EXPECT_EQ(read, pixels);
}

}  // namespace
}  // namespace packer
