#pragma once

#include "cocos2d/base/CCGeometry.h"
#include "vorlane.h"

namespace vorlane {

// What sets the daily wheel in motion: a swipe, or a tap on its button.
struct WheelPush {
    static WheelPush byTap() { return withSpeed(500, false); }
    // Points from the middle of the wheel; time in milliseconds.
    static WheelPush bySwipe(const CCPoint& begin, const CCPoint& end, int64_t duration);
    bool isStrongEnough() const;

    float speed = 0;     // degrees a second
    float duration = 0;  // seconds until the wheel rests
    bool counterClockwise = false;

private:
    static WheelPush withSpeed(float speed, bool counterClockwise);
};

// One turn of the daily wheel, which ends on a slice that was chosen before. Slices follow each other clockwise, the middle of the first
// one stands under the pointer at 0 degrees. Angles are degrees, clockwise.
class WheelTurn {
public:
    WheelTurn() = default;
    // Stopping short, the wheel rests inside the slice; else it overshoots it, and has to swing back.
    WheelTurn(const WheelPush& push, float startAngle, int slice, int sliceCount, bool stopsShort);

    float getAngle(float elapsed) const;
    bool isOver(float elapsed) const { return elapsed >= _duration; }
    bool isCounterClockwise() const { return _direction < 0; }
    bool stopsShort() const { return _stopsShort; }

private:
    float _start = 0, _distance = 0, _decay = 0, _duration = 0, _direction = 1;
    bool _stopsShort = true;
};

}  // namespace vorlane
