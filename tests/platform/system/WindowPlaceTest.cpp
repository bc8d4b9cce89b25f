/*
 * Checks how a window's size is chosen from the last one, the display and the room on it, and that
 * the place survives being stored and read back.
 */
#include "system/WindowPlace.h"

#include <gtest/gtest.h>

#include <utility>

#include "support/TemporaryFolders.h"

using namespace cocos2d;
using os::WindowPlace;

namespace {

TEST(WindowPlace, TakesTheDisplaysShapeAndWhatTheUserLeft) {
    // With no last size, the height is nine tenths of the room's: 1053 gives 948, and 16:9 makes
    // that 1685 wide. A last size that fits is kept; 3000 x 1500 doesn't, so it keeps its 2:1
    // shape at that height, 1895 x 948.
    const struct {
        CCSize last, display, room, expected;
    } cases[] = {
        {{}, {1920, 1080}, {1920, 1053}, {1685, 948}},          {{}, {3840, 2160}, {3840, 2100}, {3360, 1890}},
        {{}, {1280, 1024}, {1280, 1000}, {1200, 900}},  // no layout is narrower than 4:3
        {{}, {3840, 1080}, {3840, 1080}, {2106, 972}},  // or wider than this
        {{958, 1050}, {1920, 1080}, {1920, 1053}, {958, 1050}}, {{3000, 1500}, {1920, 1080}, {1920, 1053}, {1895, 948}},  // a larger display is gone
    };
    for (const auto& c : cases) {
        const CCSize size = WindowPlace{c.last}.fit(c.display, c.room);
        EXPECT_EQ(size, c.expected) << size.width << " x " << size.height;
    }
}

TEST(WindowPlace, IsRemembered) {
    const TemporaryFolders folders;
    // Nothing is stored in the fresh folders yet, so the size is zero.
    EXPECT_EQ(WindowPlace::recall().size, CCSizeZero);
    for (const auto& [isMaximised, isFullScreen] : {std::pair(false, false), {true, false}, {false, true}, {true, true}}) {
        WindowPlace{CCSize(1000, 700), isMaximised, isFullScreen, 1}.remember();
        const WindowPlace place = WindowPlace::recall();
        EXPECT_EQ(place.size, CCSize(1000, 700));
        EXPECT_EQ(place.isMaximised, isMaximised);
        EXPECT_EQ(place.isFullScreen, isFullScreen);
        EXPECT_EQ(place.display, 1);
    }
}

}  // namespace
