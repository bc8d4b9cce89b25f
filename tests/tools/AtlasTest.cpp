/*
 * Checks layOut() on painted canvases: clear borders are trimmed unless a frame is marked whole,
 * offsets are remembered, and no pixel is lost when frames are packed or turned. boxOn() paints
 * the input, and pixelOf() reads a packed frame by its upright coordinates.
 */
#include "Atlas.h"

#include <gtest/gtest.h>

namespace packer {
namespace {

// A clear canvas with one filled box.
Canvas boxOn(int width, int height, const Box& box, uint32_t colour) {
    Canvas canvas(width, height);
    for (int y = box.y; y < box.y + box.height; ++y) std::fill_n(canvas.row(y) + box.x, box.width, colour);
    return canvas;
}

// The pixel of a frame as the game finds it again.
uint32_t pixelOf(const Atlas& atlas, const Placed& placed, int x, int y) {
    const Box& frame = placed.frame;
    // A rotated frame lies a quarter turn clockwise, though its width and height stay the upright
    // ones. At 20 by 30, pixel (0, 0) is in the first row, column 29.
    return placed.rotated ? atlas.texture.row(frame.y + x)[frame.x + frame.height - 1 - y] : atlas.texture.row(frame.y + y)[frame.x + x];
}

TEST(Atlas, TrimsFramesAndRemembersWhereTheyWere) {
    std::vector<AtlasFrame> frames;
    frames.push_back({boxOn(100, 60, {10, 5, 20, 30}, 0xff112233)});
    frames.push_back({boxOn(100, 60, {10, 5, 20, 30}, 0xff112233), true});
    const Atlas atlas = layOut(frames);

    const Placed& trimmed = atlas.frames[0];
    EXPECT_EQ(trimmed.frame.width, 22);  // with a clear pixel on each side
    EXPECT_EQ(trimmed.frame.height, 32);
    EXPECT_EQ(trimmed.offsetX, -30);  // the box's middle is (20, 20), the frame's (50, 30)
    // Positive is upwards: 30 - 20 = 10.
    EXPECT_EQ(trimmed.offsetY, 10);
    EXPECT_EQ(trimmed.sourceWidth, 100);
    EXPECT_EQ(atlas.frames[1].frame.width, 100);
    EXPECT_EQ(atlas.frames[1].offsetX, 0);
}

TEST(Atlas, KeepsFramesApartAndTheirPixelsInOrder) {
    std::vector<AtlasFrame> frames;
    for (int i = 0; i < 60; ++i) {
        const int width = 5 + i * 37 % 90, height = 5 + i * 53 % 120;
        // The frame's number is in its colour, so a pixel of another frame is noticed.
        Canvas picture = boxOn(width, height, {0, 0, width, height}, 0xff000000 | i);
        picture.row(0)[width - 1] = 0xffff0000 | i;  // marks the upper right corner
        frames.push_back({picture, i % 7 == 0});
    }
    const Atlas atlas = layOut(frames);

    int turned = 0;
    for (int i = 0; i < 60; ++i) {
        const Placed& placed = atlas.frames[i];
        turned += placed.rotated;
        EXPECT_FALSE(placed.rotated && frames[i].whole);
        for (int y = 0; y < placed.frame.height; ++y) {
            // The boxes fill their pictures, so nothing is trimmed and both sides count alike.
            for (int x = 0; x < placed.frame.width; ++x) ASSERT_EQ(pixelOf(atlas, placed, x, y), frames[i].picture.row(y)[x]) << "frame " << i;
        }
    }
    // Else the rotated case would have gone untested.
    EXPECT_GT(turned, 0);
}

}  // namespace
}  // namespace packer
