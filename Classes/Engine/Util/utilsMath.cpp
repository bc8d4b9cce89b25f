/*
 * Supplies small calculations that keep no state, apart from the random functions, which all draw
 * from one engine. Reseeding that engine therefore changes the sequence for every later caller of
 * them.
 */
#include "Util/utilsMath.h"

#include <algorithm>
#include <climits>
#include <cmath>
#include <random>

#include "Util/FileUtils.h"
#include "system/Device.h"

namespace vorlane::utils {

namespace {

constexpr float kDegrees = static_cast<float>(180 / M_PI);
constexpr uint64_t kMinimumFreeSpace = 1048575;

std::mt19937 engine{std::random_device{}()};

}  // namespace

void seedRandom(uint32_t seed) { engine.seed(seed); }

// The distribution requires its lower bound first, hence the sorting.
int randomInt(int a, int b) { return std::uniform_int_distribution<int>(std::min(a, b), std::max(a, b))(engine); }

float random01() { return static_cast<float>(engine() >> 8) / (1 << 24); }  // as many bits as a float holds, so 1 is never reached

float randomFloat(float a, float b) { return std::min(a, b) + std::abs(b - a) * random01(); }

int randomSign() { return randomInt(0, 1) ? 1 : -1; }

int64_t currentTimeMillis() { return os::getTimeMillis(); }

int64_t currentTime() { return os::getTimeMillis() / 1000; }

bool hasFreeDiskSpace(uint64_t bytes) { return FileUtils::getFreeDiskSpace() >= bytes; }

bool hasMinimumFreeDiskSpace() { return FileUtils::getFreeDiskSpace() > kMinimumFreeSpace; }

int toInt(int64_t value) { return static_cast<int>(std::clamp<int64_t>(value, INT_MIN, INT_MAX)); }
// The sum is formed in 64 bits, so 2147483647 + 1 is clamped to 2147483647 and can't wrap.
int add(int a, int b) { return toInt(int64_t{a} + b); }

float lerp(float a, float b, float t) { return a + t * (b - a); }

// Mixes each 8 bit channel by itself and drops fractions: 0 and 255 at 0.5 give 127. t has to lie
// within 0 and 1, as a channel above 255 would spill into the next one.
uint32_t lerpColor(uint32_t a, uint32_t b, float t) {
    uint32_t mixed = 0;
    for (int shift = 0; shift < 32; shift += 8) {
        const float channel = (1 - t) * static_cast<float>(a >> shift & 255) + t * static_cast<float>(b >> shift & 255);
        mixed |= static_cast<uint32_t>(channel) << shift;
    }
    return mixed;
}

float mapRange(float value, float inMin, float inMax, float outMin, float outMax, bool clamp) {
    if (inMin == inMax) return 0;
    const float mapped = outMin + (value - inMin) * (outMax - outMin) / (inMax - inMin);
    // The output range may run backwards, so its ends are sorted first: 15 from 0..10 to 100..0
    // maps to -50 and is clamped to 0.
    return clamp ? std::clamp(mapped, std::min(outMin, outMax), std::max(outMin, outMax)) : mapped;
}

void smoothToward(int& value, int target, int divisor) {
    const int gap = target - value;
    // The extra 1 keeps the value moving when the division gives 0. A gap of 10 with divisor 4
    // moves by 3, a gap of 1 by 1.
    value = divisor > 1 && gap != 0 ? value + gap / divisor + (gap > 0 ? 1 : -1) : target;
}

void smoothTowardF(float& value, float target, float factor, float minStep) {
    const float step = factor > 1 ? (target - value) / factor : 0;
    // Steps shrink with the gap and would never quite arrive, so the value jumps to the target
    // once a step is no larger than minStep.
    value = factor > 1 && std::abs(step) > minStep ? value + step : target;
}

CCPoint quadBezierPoint(const CCPoint& start, const CCPoint& end, const CCPoint& control, float t) {
    if (t <= 0) return start;
    if (t >= 1) return end;
    const CCPoint first = start + (control - start) * t, second = control + (end - control) * t;
    return first + (second - first) * t;
}

CCPoint getArcControlPoint(const CCPoint& a, const CCPoint& b, int side, float factor) {
    // The angle runs clockwise from the right, which is why the sine is subtracted below. From
    // (0,0) to (10,0) with side 1 and factor 1 it is 90 degrees, giving (5,-5).
    const float angle = (std::atan2(b.x - a.x, b.y - a.y) * kDegrees - 90 + (side == 1 ? 90 : -90)) / kDegrees;
    const float distance = factor * a.getDistance(b) / 2;
    const CCPoint middle = a.getMidpoint(b);
    return {middle.x + distance * std::cos(angle), middle.y - distance * std::sin(angle)};
}

bool circleIntersectsRect(const CCRect& rect, const CCPoint& centre, float radius) {
    const float x = std::abs(centre.x - rect.getMidX()), y = std::abs(centre.y - rect.getMidY());
    const float halfWidth = rect.size.width / 2, halfHeight = rect.size.height / 2;
    if (x > halfWidth + radius || y > halfHeight + radius) return false;
    if (x <= halfWidth || y <= halfHeight) return true;
    // Only the corner is left to test: 3 right of and 3 above it is 4.24 away, too far for a
    // radius of 4.
    return CCPoint(x - halfWidth, y - halfHeight).getLength() <= radius;
}

}  // namespace vorlane::utils
