#pragma once

#include <cstdint>

#include "cocos2d/base/CCGeometry.h"
#include "vorlane.h"

// Random numbers, the clock, free disk space, and values between two others.
namespace vorlane::utils {

// --- random numbers, all from one engine that is seeded by the system before main
int randomInt(int a, int b);  // both ends included, in any order
float randomFloat(float a, float b);
float random01();
int randomSign();
void seedRandom(uint32_t seed);  // for plays that have to run the same way every time

// --- time and disk
int64_t currentTimeMillis();
int64_t currentTime();  // seconds since 1970
constexpr int kDay = 86400;
bool hasFreeDiskSpace(uint64_t bytes);
bool hasMinimumFreeDiskSpace();

// --- whole numbers that may be too large: the nearest that there is
int toInt(int64_t value);
int add(int a, int b);

// --- between two values
float lerp(float a, float b, float t);
uint32_t lerpColor(uint32_t a, uint32_t b, float t);  // 0xAARRGGBB
float mapRange(float value, float inMin, float inMax, float outMin, float outMax, bool clamp);
void smoothToward(int& value, int target, int divisor);  // always moves, never past the target
void smoothTowardF(float& value, float target, float factor, float minStep);
CCPoint quadBezierPoint(const CCPoint& start, const CCPoint& end, const CCPoint& control, float t);
// Beside the middle of a line: side 1 lies below a line that runs to the right.
CCPoint getArcControlPoint(const CCPoint& a, const CCPoint& b, int side, float factor);
bool circleIntersectsRect(const CCRect& rect, const CCPoint& centre, float radius);

}  // namespace vorlane::utils
