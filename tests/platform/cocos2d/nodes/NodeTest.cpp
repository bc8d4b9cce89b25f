/*
 * Checks the node tree: drawing order, adding and removing, entering and leaving the running
 * scene, transforms and the passing on of opacity. Many tests use nodes that append their names to
 * a global string when they are drawn, enter or leave, and compare the whole string. Some of these
 * nodes carry callbacks that change the tree while it is being walked. Transforms are checked with
 * numbers only, without drawing.
 */
#include "cocos2d/nodes/CCNode.h"

#include <functional>

#include "../SceneTest.h"

using namespace cocos2d;

namespace {

// Shared by the nodes of a test and not emptied between tests, so it is cleared before a check.
std::string calls;

// Writes its name when it is drawn, enters and leaves.
class Named : public CCNode {
public:
    static Named* create(const std::string& name) {
        auto* node = autoreleased(new Named);
        node->_name = name;
        return node;
    }
    void draw() override {
        calls += _name;
        if (onDraw) onDraw();
    }
    // Writes before the children enter, while onExit writes after they have left. A parent thus
    // comes first on the way in and last on the way out.
    void onEnter() override {
        calls += "+" + _name;
        CCNode::onEnter();
    }
    void onExit() override {
        CCNode::onExit();
        calls += "-" + _name;
        if (onLeft) onLeft();
    }

    std::function<void()> onDraw, onLeft;

private:
    std::string _name;
};

class NodeTest : public SceneTest {
protected:
    std::string drawn(CCNode* node) {
        calls.clear();
        node->visit();
        return calls;
    }

    const RefPtr<Named> root = Named::create("r");
    const RefPtr<Named> a = Named::create("a"), b = Named::create("b"), c = Named::create("c"), d = Named::create("d");
};

TEST_F(NodeTest, DrawsChildrenByZAndThenInTheOrderOfAdding) {
    root->addChild(a, 1);
    root->addChild(b);
    root->addChild(c);
    root->addChild(d, -1);
    // d at -1 is drawn before its parent, the others after it.
    EXPECT_EQ(drawn(root), "drbca");
    // The z stays 0, but reordering counts as a new arrival and puts b behind c.
    root->reorderChild(b, 0);
    EXPECT_EQ(drawn(root), "drcba");
    root->removeChild(c, false);
    root->addChild(c);
    b->setZOrder(2);
    EXPECT_EQ(drawn(root), "drcab");
    a->setVisible(false);
    EXPECT_EQ(drawn(root), "drcb");
    a->setVisible(true);
    root->addChild(Named::create("e"), 1);  // above those that were hidden in between
    EXPECT_EQ(drawn(root), "drcaeb");
    b->setZOrder(1);
    // a, e and b now share z 1. An arrival of -1 is earlier than theirs, so b moves to the front
    // of the three.
    b->setOrderOfArrival(-1);
    EXPECT_EQ(drawn(root), "drcbae");
}

TEST_F(NodeTest, ChildrenMayChangeWhileTheyAreDrawn) {
    for (Named* child : {a.get(), b.get(), c.get()}) root->addChild(child);
    // The changes come while the root is going through its children. b is no longer drawn in this
    // pass, the new d waits for the next one, and a is not drawn twice despite its higher z.
    a->onDraw = [&] {
        root->removeChild(b);
        root->addChild(d);
        root->reorderChild(a, 5);
        a->onDraw = nullptr;
    };
    EXPECT_EQ(drawn(root), "rac");
    EXPECT_EQ(drawn(root), "rcda");
}

TEST_F(NodeTest, RefusesWhatWouldBreakTheTree) {
    root->addChild(a);
    a->addChild(b);
    // The root is above b already, so this would close a circle. The node itself and null are
    // refused in the same way.
    b->addChild(root);
    b->addChild(b);
    b->addChild(nullptr);
    EXPECT_EQ(b->getChildrenCount(), 0);
    EXPECT_EQ(root->getParent(), nullptr);
    root->addChild(b);  // leaves its parent first
    EXPECT_EQ(a->getChildrenCount(), 0);
    EXPECT_EQ(root->getChildrenCount(), 2);
    // b has moved to the root by now, so a has nothing to remove and b must stay where it is.
    a->removeChild(b);
    a->removeFromParent();
    a->removeFromParent();
    EXPECT_EQ(root->getChildren()->lastObject(), b);
}

TEST_F(NodeTest, FindsChildrenByTheirTags) {
    EXPECT_EQ(a->getTag(), -1);
    root->addChild(a);
    // A child without a tag has -1 and must not answer to 0.
    EXPECT_EQ(root->getChildByTag(0), nullptr);
    root->addChild(b, 0, 7);
    EXPECT_EQ(root->getChildByTag(7), b);
}

TEST_F(NodeTest, EntersAndLeavesWithItsTree) {
    calls.clear();
    root->addChild(a);
    a->addChild(b);
    EXPECT_EQ(calls, "");
    scene->addChild(root);
    EXPECT_EQ(calls, "+r+a+b");
    calls.clear();
    a->addChild(c);
    root->removeChild(a, false);
    // c enters at once because its parent is running. When a is removed, its children leave before
    // it does.
    EXPECT_EQ(calls, "+c-b-c-a");
    EXPECT_FALSE(c->isRunning());
    calls.clear();
    a->onEnter();  // a tree of its own may run too
    EXPECT_TRUE(c->isRunning());
    a->onExit();
    EXPECT_EQ(calls, "+a+b+c-b-c-a");
}

TEST_F(NodeTest, MayBeTakenApartWhileItLeaves) {
    scene->addChild(root);
    root->addChild(a);
    root->addChild(b);
    calls.clear();
    // Changes the tree from within its own departure. b leaves here and must not be told twice, c
    // joins a parent that is leaving and must not start, and the removal already under way is
    // asked for again.
    a->onLeft = [&] {
        root->removeChild(b);
        root->addChild(c);
        root->removeFromParent();
    };
    root->removeFromParent();
    EXPECT_EQ(calls, "-a-b-r");
    EXPECT_FALSE(c->isRunning());
    EXPECT_EQ(root->getParent(), nullptr);
}

TEST_F(NodeTest, ChildrenThatOutliveTheirParentLeave) {
    auto parent = RefPtr<CCNode>::adopt(new CCNode);
    parent->addChild(a);
    parent->onEnter();
    // The parent dies while it runs, and the fixture still holds the child. The child must be
    // stopped and must not keep a pointer to it.
    parent.reset();
    EXPECT_EQ(a->getParent(), nullptr);
    EXPECT_FALSE(a->isRunning());
}

TEST_F(NodeTest, LiesWhereItsTransformSays) {
    // The node is 40 by 20 at (100, 50). An anchor of (0.5, 1) moves it by 20 both ways to (80,
    // 30), and a skew of 45 degrees adds its height of 20 to the width. In the last case the
    // corner stays at the position and the middle at (120, 60), so the doubled box begins at (80,
    // 40).
    const struct {
        const char* what;
        std::function<void(CCNode*)> set;
        CCRect box;
    } cases[] = {
        {"new", [](CCNode*) {}, {100, 50, 40, 20}},
        {"anchored",
         [](CCNode* node) {
             node->setAnchorPoint({0.5f, 1});
         },
         {80, 30, 40, 20}},
        {"mirrored", [](CCNode* node) { node->setScaleX(-2); }, {20, 50, 80, 20}},
        {"turned clockwise", [](CCNode* node) { node->setRotation(90); }, {100, 10, 20, 40}},
        {"skewed", [](CCNode* node) { node->setSkewX(45); }, {100, 50, 60, 20}},
        {"scaled around its middle",
         [](CCNode* node) {
             node->ignoreAnchorPointForPosition(true);
             node->setAnchorPoint({0.5f, 0.5f});
             node->setScale(2);
         },
         {80, 40, 80, 40}},
    };
    for (const auto& one : cases) {
        SCOPED_TRACE(one.what);
        CCNode* node = CCNode::create();
        node->setContentSize({40, 20});
        node->setPosition(100, 50);
        node->boundingBox();  // an old transform must not stay
        one.set(node);
        const CCRect box = node->boundingBox();
        EXPECT_LT(box.origin.getDistance(one.box.origin), 1e-4f) << box.origin.x << " " << box.origin.y;
        EXPECT_LT(std::abs(box.size.width - one.box.size.width) + std::abs(box.size.height - one.box.size.height), 1e-4f);
    }
}

TEST_F(NodeTest, ConvertsPointsThroughAllParents) {
    CCNode* node = CCNode::create();
    // Wraps the node in three parents from the inside out. Turning combined with unequal scales,
    // one of them mirrored, also skews the axes, so a wrong order of multiplication would show.
    for (int i = 0; i < 3; ++i) {
        CCNode* parent = CCNode::create();
        parent->setPosition(200, 30);
        parent->setContentSize({100, 60});
        parent->setAnchorPoint({0.5f, 0.5f});
        parent->setRotation(33);
        parent->setScale(1.5f, -0.7f);
        parent->addChild(node);
        node = parent;
    }
    while (node->getChildrenCount() > 0) node = static_cast<CCNode*>(node->getChildren()->lastObject());
    const CCPoint world = node->convertToWorldSpace({12, 34});
    // Makes sure that the parents do move the point. Otherwise the way back would succeed without
    // doing anything.
    EXPECT_GT(world.getDistance({12, 34}), 50);
    EXPECT_LT(node->convertToNodeSpace(world).getDistance({12, 34}), 0.01f);
}

TEST_F(NodeTest, OpacityPassesFromColourNodeToColourNode) {
    CCNodeRGBA* parent = CCNodeRGBA::create();
    CCNodeRGBA* child = CCNodeRGBA::create();
    CCNodeRGBA* later = CCNodeRGBA::create();
    CCNodeRGBA* behindPlain = CCNodeRGBA::create();
    CCNode* plain = CCNode::create();
    parent->addChild(child);
    parent->addChild(plain);
    plain->addChild(behindPlain);
    child->setOpacity(128);
    parent->setOpacity(128);
    // Cascading is off at first, so the parent's 128 does not matter to the child.
    EXPECT_EQ(child->getDisplayedOpacity(), 128);
    parent->setCascadeOpacityEnabled(true);
    later->setOpacity(128);
    parent->addChild(later);
    // 128 * 128 / 255 is 64.25, shown as 64. Children already present are recalculated when
    // cascading is turned on, and one added later gets the same.
    EXPECT_EQ(child->getDisplayedOpacity(), 64);
    EXPECT_EQ(later->getDisplayedOpacity(), 64);
    // The plain node in between passes no opacity on, so what lies behind it stays at 255.
    EXPECT_EQ(behindPlain->getDisplayedOpacity(), 255);
    parent->setCascadeOpacityEnabled(false);
    EXPECT_EQ(child->getDisplayedOpacity(), 128);
}

}  // namespace
