/*
 * Checks how a rank is limited, hidden and shown again.
 */
#include <gtest/gtest.h>

#include "Screens/Case/ShownRank.h"

using vorlane::ShownRank;

TEST(ShownRankTest, HidesForAMomentWhenItChanges) {
    ShownRank rank(1);
    EXPECT_TRUE(rank.set(-1));
    EXPECT_FALSE(rank.isShown());
    EXPECT_TRUE(rank.set(120));
    EXPECT_TRUE(rank.isShown());
    EXPECT_EQ(rank.get(), 99);
    EXPECT_FALSE(rank.set(120));

    // One step of 0.6 seconds is too short to end the hiding; two, 1.2 seconds, are enough.
    EXPECT_TRUE(rank.set(3));
    EXPECT_FALSE(rank.isShown());
    EXPECT_FALSE(rank.update(0.6f));
    EXPECT_TRUE(rank.update(0.6f));
    EXPECT_TRUE(rank.set(3));
    EXPECT_TRUE(rank.isShown());
    EXPECT_FALSE(rank.update(5));
}
