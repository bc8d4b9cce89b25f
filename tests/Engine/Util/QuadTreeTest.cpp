/*
 * Checks that a quad tree keeps up with moving items: after one insert, setQuadPosition alone has
 * to bring an item to its new place in the tree. Tree and items may be destroyed in either order,
 * so each has to let go of the other.
 */
#include "Util/QuadTree.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <memory>

using namespace vorlane;

namespace {

struct Dirt : QuadTreeItem {
    explicit Dirt(const CCPoint& place) { setQuadPosition(place); }
};

bool finds(const QuadTree& tree, const CCPoint& point, const Dirt& dirt) {
    const std::vector<QuadTreeItem*> found = tree.queryRadius(point, 1);
    // Exactly one, so an item listed twice fails as well.
    return std::count(found.begin(), found.end(), &dirt) == 1;
}

}  // namespace

TEST(QuadTreeTest, FollowsItsItems) {
    QuadTree tree(CCRect(0, 0, 100, 100), 2, 10);
    std::vector<std::unique_ptr<Dirt>> dirt;
    for (const CCPoint& place : {CCPoint(10, 10), CCPoint(90, 10), CCPoint(10, 90), CCPoint(90, 90), CCPoint(92, 92)}) {
        dirt.push_back(std::make_unique<Dirt>(place));
        EXPECT_TRUE(tree.insert(dirt.back().get()));
    }
    EXPECT_EQ(tree.queryRadius({10, 10}, 5).size(), 1u);
    dirt[0]->setQuadPosition({91, 12});
    EXPECT_TRUE(finds(tree, {91, 12}, *dirt[0]));
    EXPECT_FALSE(finds(tree, {10, 10}, *dirt[0]));

    dirt[0]->setQuadPosition({200, 200});  // out, while the parts around its place are joined
    // Destroys three items that the tree still holds.
    dirt.resize(2);
    EXPECT_FALSE(finds(tree, {91, 12}, *dirt[0]));
    // Back in the area it is found again without another insert.
    dirt[0]->setQuadPosition({50, 50});
    EXPECT_TRUE(finds(tree, {50, 50}, *dirt[0]));
}

TEST(QuadTreeTest, TakesNothingOutsideItsAreaAndMayGoFirst) {
    Dirt inside({5, 5}), outside({11, 5});
    {
        QuadTree tree(CCRect(0, 0, 10, 10), 10, 10);
        EXPECT_TRUE(tree.insert(&inside));
        EXPECT_FALSE(tree.insert(&outside));
        // The item lies outside when the tree goes, and has to be released all the same.
        inside.setQuadPosition({20, 20});
    }
    inside.setQuadPosition({1, 1});
}
