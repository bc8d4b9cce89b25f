/*
 * Holds the longer calculations on points, rectangles and affine transforms; each returns a new
 * value or an answer and leaves its operands unchanged.
 */
#include "cocos2d/base/CCGeometry.h"

#include <algorithm>

namespace cocos2d {

CCPoint CCPoint::normalize() const {
    const float length = getLength();
    return length > 0 ? *this / length : CCPoint(1, 0);
}

bool CCRect::containsPoint(const CCPoint& p) const { return p.x >= getMinX() && p.x <= getMaxX() && p.y >= getMinY() && p.y <= getMaxY(); }

bool CCRect::intersectsRect(const CCRect& r) const {
    // Touching edges count: spans 0 to 10 and 10 to 20 intersect.
    return getMaxX() >= r.getMinX() && r.getMaxX() >= getMinX() && getMaxY() >= r.getMinY() && r.getMaxY() >= getMinY();
}

CCRect CCRect::unionRect(const CCRect& r) const {
    // An empty rectangle still counts with its origin: CCRectZero joined with (10, 10, 5, 5) gives
    // (0, 0, 15, 15).
    const float left = std::min(getMinX(), r.getMinX()), bottom = std::min(getMinY(), r.getMinY());
    return {left, bottom, std::max(getMaxX(), r.getMaxX()) - left, std::max(getMaxY(), r.getMaxY()) - bottom};
}

CCRect CCAffineTransform::apply(const CCRect& r) const {
    // All four corners are needed, since a turn or skew can make any of them the outermost.
    const CCPoint corners[] = {apply(r.origin), apply(CCPoint(r.getMaxX(), r.getMinY())), apply(CCPoint(r.getMinX(), r.getMaxY())),
                               apply(CCPoint(r.getMaxX(), r.getMaxY()))};
    CCPoint low = corners[0], high = corners[0];
    for (const CCPoint& corner : corners) {
        low = {std::min(low.x, corner.x), std::min(low.y, corner.y)};
        high = {std::max(high.x, corner.x), std::max(high.y, corner.y)};
    }
    return {low.x, low.y, high.x - low.x, high.y - low.y};
}

CCAffineTransform CCAffineTransform::concat(const CCAffineTransform& next) const {
    // Order matters: doubling and then moving by 10 gives tx = 10, moving first and then doubling
    // gives tx = 20.
    return {next.a * a + next.c * b,
            next.b * a + next.d * b,
            next.a * c + next.c * d,
            next.b * c + next.d * d,
            next.a * tx + next.c * ty + next.tx,
            next.b * tx + next.d * ty + next.ty};
}

CCAffineTransform CCAffineTransform::inverted() const {
    constexpr float kFarAway = 1e6f;
    const float determinant = a * d - b * c;
    // Happens for a scale of 0, for example. Zero factors send each point to the same far place
    // and avoid dividing by zero.
    if (determinant == 0) return {0, 0, 0, 0, kFarAway, kFarAway};
    return {d / determinant, -b / determinant, -c / determinant, a / determinant, (c * ty - d * tx) / determinant, (b * tx - a * ty) / determinant};
}

}  // namespace cocos2d
