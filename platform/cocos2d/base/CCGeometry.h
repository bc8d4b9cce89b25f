/*
 * Defines the small value types for positions, sizes, rectangles, transforms, colours and sprite
 * corners. Arithmetic returns new values, so they can be passed and copied freely without shared
 * state. Comparisons are exact, field by field, without any tolerance. The GL header is needed for
 * the byte and enum types in the colours, blend function and vertices.
 */
#pragma once

#include <GLES2/gl2.h>

#include <cmath>

namespace cocos2d {

// Lengths are design points, angles are degrees and turn clockwise, y grows upwards.
struct CCPoint {
    float x = 0, y = 0;

    constexpr CCPoint() = default;
    constexpr CCPoint(float x, float y) : x(x), y(y) {}

    CCPoint operator+(const CCPoint& p) const { return {x + p.x, y + p.y}; }
    CCPoint operator-(const CCPoint& p) const { return {x - p.x, y - p.y}; }
    CCPoint operator-() const { return {-x, -y}; }
    CCPoint operator*(float factor) const { return {x * factor, y * factor}; }
    // A divisor of 0 is not caught here; normalize tests the length before it divides.
    CCPoint operator/(float divisor) const { return {x / divisor, y / divisor}; }
    CCPoint& operator+=(const CCPoint& p) { return *this = *this + p; }
    CCPoint& operator-=(const CCPoint& p) { return *this = *this - p; }
    // Exact comparison: two results that should be equal may differ by a rounding error, so this
    // suits detecting a changed value better than comparing computed ones.
    bool operator==(const CCPoint& p) const { return x == p.x && y == p.y; }
    bool operator!=(const CCPoint& p) const { return !(*this == p); }

    float getLength() const { return std::sqrt(x * x + y * y); }
    float getDistance(const CCPoint& p) const { return (*this - p).getLength(); }
    CCPoint normalize() const;  // a copy of length 1; (1, 0) for the zero vector
    float dot(const CCPoint& p) const { return x * p.x + y * p.y; }
    CCPoint getMidpoint(const CCPoint& p) const { return (*this + p) / 2; }
    // Measured counterclockwise from the x axis, so (0, 1) gives about 1.57. To get a clockwise
    // angle in degrees, negate it as well as converting it.
    float getAngle() const { return std::atan2(y, x); }  // radians
};

struct CCSize {
    float width = 0, height = 0;

    constexpr CCSize() = default;
    constexpr CCSize(float width, float height) : width(width), height(height) {}

    CCSize operator*(float factor) const { return {width * factor, height * factor}; }
    CCSize operator/(float divisor) const { return {width / divisor, height / divisor}; }
    bool operator==(const CCSize& s) const { return width == s.width && height == s.height; }
    bool operator!=(const CCSize& s) const { return !(*this == s); }
};

// The origin is the lower left corner as long as the size is not negative. With a negative width,
// getMinX exceeds getMaxX and containsPoint finds nothing. For (10, 20, 30, 40) the middle is (25,
// 40) and the upper right corner (40, 60).
struct CCRect {
    CCPoint origin;
    CCSize size;

    constexpr CCRect() = default;
    constexpr CCRect(float x, float y, float width, float height) : origin(x, y), size(width, height) {}
    constexpr CCRect(const CCPoint& origin, const CCSize& size) : origin(origin), size(size) {}

    float getMinX() const { return origin.x; }
    float getMidX() const { return origin.x + size.width / 2; }
    float getMaxX() const { return origin.x + size.width; }
    float getMinY() const { return origin.y; }
    float getMidY() const { return origin.y + size.height / 2; }
    float getMaxY() const { return origin.y + size.height; }
    bool containsPoint(const CCPoint& p) const;  // edges included
    bool intersectsRect(const CCRect& r) const;
    CCRect unionRect(const CCRect& r) const;
    bool operator==(const CCRect& r) const { return origin == r.origin && size == r.size; }
    bool operator!=(const CCRect& r) const { return !(*this == r); }
};

// Compile-time constants, so they can be used while other files' globals are still being
// initialised; the constexpr constructors above make this possible.
constexpr CCPoint CCPointZero;
constexpr CCSize CCSizeZero;
constexpr CCRect CCRectZero;

// x' = a x + c y + tx,  y' = b x + d y + ty
struct CCAffineTransform {
    // The defaults are the identity, which leaves each point where it is.
    float a = 1, b = 0, c = 0, d = 1, tx = 0, ty = 0;

    // A clockwise quarter turn has a = 0, b = -1, c = 1, d = 0 and takes (0, 1) to (1, 0).
    CCPoint apply(const CCPoint& p) const { return {a * p.x + c * p.y + tx, b * p.x + d * p.y + ty}; }
    CCRect apply(const CCRect& r) const;                            // the box around it
    CCAffineTransform concat(const CCAffineTransform& next) const;  // this one first, then the next
    CCAffineTransform inverted() const;                             // to a point far away when there is no way back
};

struct ccColor3B {
    GLubyte r = 0, g = 0, b = 0;
    bool operator==(const ccColor3B& c) const { return r == c.r && g == c.g && b == c.b; }
    bool operator!=(const ccColor3B& c) const { return !(*this == c); }
};

struct ccColor4B {
    // Alpha starts at 0 like the rest, so a colour given with only three values has a = 0, not
    // 255.
    GLubyte r = 0, g = 0, b = 0, a = 0;
    bool operator==(const ccColor4B& c) const { return r == c.r && g == c.g && b == c.b && a == c.a; }
    bool operator!=(const ccColor4B& c) const { return !(*this == c); }
};

struct ccColor4F {
    float r = 0, g = 0, b = 0, a = 0;
    bool operator==(const ccColor4F& c) const { return r == c.r && g == c.g && b == c.b && a == c.a; }
    bool operator!=(const ccColor4F& c) const { return !(*this == c); }
};

constexpr ccColor3B ccWHITE{255, 255, 255};
constexpr ccColor3B ccBLACK{0, 0, 0};

struct ccBlendFunc {
    // These have no defaults, so set both when creating one; a plain local variable would hold
    // undefined values.
    GLenum src, dst;
    bool operator==(const ccBlendFunc& f) const { return src == f.src && dst == f.dst; }
    bool operator!=(const ccBlendFunc& f) const { return !(*this == f); }
};

// One corner of what a sprite draws, laid out as the GPU reads it.
struct ccSpriteVertex {
    // Order and sizes are part of the layout: 12 bytes of position, 4 of colour and 8 of texture
    // coordinates make 24. Adding or moving a field shifts the offsets, and the vertex attribute
    // setup must follow.
    float x = 0, y = 0, z = 0;
    ccColor4B color;
    float u = 0, v = 0;
};

struct ccSpriteQuad {
    // The order matters: a strip of these four forms the triangles tl, bl, tr and bl, tr, br,
    // which together fill the quad. Swapping two neighbours could make them overlap and leave a
    // part uncovered.
    ccSpriteVertex tl, bl, tr, br;  // top left, bottom left, top right, bottom right: a triangle strip
};

}  // namespace cocos2d
