#pragma once

namespace CocosDenshion {

// All sound is mixed in this form; files are turned into it while they are read.
constexpr int kFramesPerSecond = 44100;
struct Frame {
    float left = 0, right = 0;
};

inline Frame operator+(const Frame& a, const Frame& b) { return {a.left + b.left, a.right + b.right}; }
inline Frame operator-(const Frame& a, const Frame& b) { return {a.left - b.left, a.right - b.right}; }
inline Frame operator*(const Frame& a, const Frame& b) { return {a.left * b.left, a.right * b.right}; }
inline Frame operator*(const Frame& frame, float level) { return {frame.left * level, frame.right * level}; }
inline Frame& operator+=(Frame& sum, const Frame& frame) { return sum = sum + frame; }

// The sound at the share t of the way from b to c, on a smooth curve through its neighbours.
inline Frame interpolate(const Frame& a, const Frame& b, const Frame& c, const Frame& d, float t) {
    return b + (c - a + (a * 2 - b * 5 + c * 4 - d + ((b - c) * 3 + d - a) * t) * t) * (0.5f * t);
}

}  // namespace CocosDenshion
