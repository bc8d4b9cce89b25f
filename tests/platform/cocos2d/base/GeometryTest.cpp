/*
 * Checks that affine transforms chain and invert, and that rectangles count their borders as
 * inside.
 */
#include "cocos2d/base/CCGeometry.h"

#include <gtest/gtest.h>

#include <cmath>

using namespace cocos2d;

namespace {

TEST(AffineTransform, IsUndoneByItsInverse) {
    const CCAffineTransform first{2, 1, -1, 3, 10, 20}, second{0, 1, -1, 0, 5, 0};
    const CCAffineTransform both = first.concat(second);
    const CCPoint point(3, 4);
    EXPECT_EQ(both.apply(point), second.apply(first.apply(point)));
    EXPECT_LT(both.inverted().apply(both.apply(point)).getDistance(point), 1e-4f);

    const CCPoint lost = CCAffineTransform{0, 0, 0, 0, 10, 20}.inverted().apply(point);
    EXPECT_GT(lost.getLength(), 1e5f) << "what has no size is touched nowhere";
    EXPECT_TRUE(std::isfinite(lost.getLength()));
}

TEST(Rect, CountsItsEdges) {
    // Reaches from 10 to 30 in x and from 10 to 40 in y, so (10, 40) is a corner. The union spans
    // y from 10 to 60, a height of 50.
    const CCRect rect(10, 10, 20, 30);
    EXPECT_TRUE(rect.containsPoint({10, 40}));
    EXPECT_FALSE(rect.containsPoint({30.5f, 20}));
    EXPECT_TRUE(rect.intersectsRect({30, 40, 5, 5}));
    EXPECT_FALSE(rect.intersectsRect({31, 10, 5, 5}));
    EXPECT_EQ(rect.unionRect({0, 20, 5, 40}), CCRect(0, 10, 30, 50));
}

}  // namespace
