/*
 * Turns a swipe or tap into a speed and duration, and from these plans a slowing turn that ends at
 * the chosen slice. The push decides the number of full turns and the direction, never the slice.
 */
#include "Popups/DailySpin/WheelTurn.h"

#include <cmath>

namespace vorlane {

namespace {

constexpr float kTurn = 360;
// A push above this gives at least two full turns in WheelTurn, which keeps the distance positive
// for the logarithm there.
constexpr float kWeakest = 1.1f * kTurn;  // less is no turn
constexpr float kRest = 0.3f;             // degrees that are left at the end

}  // namespace

// --- the push

WheelPush WheelPush::withSpeed(float speed, bool counterClockwise) { return {speed, (1 - std::exp(-0.001f * speed)) * 4 + 3, counterClockwise}; }

WheelPush WheelPush::bySwipe(const CCPoint& begin, const CCPoint& end, int64_t duration) {
    // Moving up on the right side or down on the left turns the wheel counterclockwise.
    const bool counterClockwise = begin.x * (end.y - begin.y) > 0;
    if (duration < 1) return withSpeed(500, counterClockwise);
    constexpr float kRadiansATurn = 2 * static_cast<float>(M_PI);
    return withSpeed(begin.getDistance(end) / static_cast<float>(duration) * 1000 / kRadiansATurn, counterClockwise);
}

bool WheelPush::isStrongEnough() const { return speed * duration > kWeakest; }

// --- the turn

// It goes on from where the last turn has left the wheel.
WheelTurn::WheelTurn(const WheelPush& push, float startAngle, int slice, int sliceCount, bool stopsShort)
    : _duration(push.duration), _direction(push.counterClockwise ? -1.0f : 1.0f), _stopsShort(stopsShort) {
    const auto count = static_cast<float>(sliceCount);
    const float way = std::floor(push.speed * push.duration / kTurn) + 1;
    // Measured from the slice's middle, whose edge is half a slice away: with ten slices, 12
    // degrees before it or 24 past it.
    const float rest = (stopsShort ? -kTurn / 3 : kTurn * 2 / 3) / count;
    const float target = way * kTurn - _direction * static_cast<float>(slice) * kTurn / count + rest;
    _start = std::remainder(startAngle, kTurn);
    _distance = target - _direction * _start;
    // Chosen so that exactly kRest degrees are left when the duration is over, as the exponential
    // alone would never arrive.
    _decay = std::log(kRest / _distance) / _duration;
}

float WheelTurn::getAngle(float elapsed) const { return _start + _direction * _distance * (1 - std::exp(elapsed * _decay)); }

}  // namespace vorlane
