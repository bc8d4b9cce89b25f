/*
 * Checks the arithmetic of the wheel without showing one. WheelPush says how hard and which way
 * the wheel was pushed, by a tap or a swipe, and WheelTurn gives the angle at a given time, from
 * the resting angle to the slice it must end on.
 */
#include "Popups/DailySpin/WheelTurn.h"

#include <gtest/gtest.h>

#include <cmath>

using namespace vorlane;

namespace {

// Long enough for a turn to be over, so the angle is the final one.
constexpr float kLongTime = 60;

// Under the pointer, which stands at the top.
int getSliceAtTop(float angle, int count) {
    const float step = 360 / static_cast<float>(count);
    // With 8 slices a step is 45 degrees: -135 gives slice 3, and 90 gives -2, which becomes 6.
    const int slice = static_cast<int>(std::lround(-angle / step)) % count;
    return slice < 0 ? slice + count : slice;
}

}  // namespace

TEST(WheelTurnTest, EndsOnItsSliceHoweverItIsTurned) {
    constexpr float kSwingsBack = 11.9f;
    for (const int count : {8, 10, 12}) {
        // The starting angles include a negative one and one of many rounds, since neither may
        // change the final slice.
        for (const float start : {0.0f, 345.0f, -200.0f, 5000.0f}) {
            for (int slice = 0; slice < count; ++slice) {
                for (const auto& [backwards, stopsShort] :
                     {std::pair(false, false), std::pair(false, true), std::pair(true, false), std::pair(true, true)}) {
                    WheelPush push = WheelPush::byTap();
                    push.counterClockwise = backwards;
                    const WheelTurn turn(push, start, slice, count, stopsShort);
                    // Unless it stops short, the wheel ends beyond its slice, so the check goes
                    // 11.9 degrees back against the turn: down when it went clockwise, up when it
                    // went backwards.
                    const float back = stopsShort ? 0 : backwards ? kSwingsBack : -kSwingsBack;
                    EXPECT_EQ(getSliceAtTop(turn.getAngle(kLongTime) + back, count), slice)
                        << count << " slices from " << start << (backwards ? " backwards" : "") << (stopsShort ? " short" : "");
                }
            }
        }
    }
}

TEST(WheelTurnTest, GoesOnFromWhereTheWheelRests) {
    // 725 is two full rounds and 5 degrees, so the turn starts at 5.
    const WheelTurn turn(WheelPush::byTap(), 725, 3, 8, true);
    EXPECT_NEAR(turn.getAngle(0), 5, 0.01f);
    EXPECT_GT(turn.getAngle(0.1f), 5);
}

TEST(WheelTurnTest, FollowsTheFinger) {
    const struct {
        CCPoint begin, end;
        int64_t time;
        // Positions are relative to the centre of the wheel. Down on the right turns it clockwise;
        // up on the right or down on the left turns it the other way. A time of 0 must still give
        // a strong push.
        bool strong, counterClockwise;
    } swipes[] = {
        {{400, 200}, {400, -200}, 100, true, false},  // down on the right
        {{400, -200}, {400, 200}, 100, true, true},  {{-400, 200}, {-400, -200}, 100, true, true},
        {{400, 200}, {400, 190}, 900, false, false},  // no more than a touch
        {{400, 200}, {400, -200}, 0, true, false},
    };
    for (const auto& swipe : swipes) {
        const WheelPush push = WheelPush::bySwipe(swipe.begin, swipe.end, swipe.time);
        EXPECT_EQ(push.isStrongEnough(), swipe.strong) << swipe.begin.x << " " << swipe.end.y;
        EXPECT_EQ(push.counterClockwise, swipe.counterClockwise) << swipe.begin.x << " " << swipe.end.y;
    }
}
