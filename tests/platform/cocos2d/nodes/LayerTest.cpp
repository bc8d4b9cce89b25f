/*
 * Checks how colour layers are drawn and in which order layers are asked about touches. The
 * drawing tests place overlapping layers and sprites on a canvas and compare rectangles of pixels.
 * The touch tests use layers that append their letter to a shared log, so a string such as "ba"
 * gives the order directly.
 */
#include "cocos2d/nodes/CCLayer.h"

#include "../SceneTest.h"
#include "support/Canvas.h"

using namespace cocos2d;

namespace {

constexpr ccColor4B kRed{255, 0, 0, 255}, kGreen{0, 255, 0, 255}, kBlue{0, 0, 255, 255};

// Returns the node, so that placing it can be part of a larger expression.
CCNode* at(float x, float y, CCNode* node) {
    node->setPosition(x, y);
    return node;
}

TEST(LayerColor, IsDrawnInItsPlaceInTheOrder) {
    CCLayerColor* red = CCLayerColor::create(kRed, 100, 100);
    CCSprite* green = CCSprite::createWithTexture(Canvas::makeTexture(100, 100, kGreen));
    // A sprite is placed by its middle, a layer by its corner. This makes the two alike.
    green->setAnchorPoint(CCPointZero);
    // Red covers 200 to 300 both ways. Blue lies behind it and behind green, so only its upper
    // half, from 300 to 350, is seen.
    red->addChild(at(50, 50, CCLayerColor::create(kBlue, 100, 100)), -1);
    red->addChild(at(50, 0, green));
    const Picture picture = Canvas::draw(at(200, 200, red));
    EXPECT_TRUE(picture.shows(kRed, {200, 200, 50, 100}));
    EXPECT_TRUE(picture.shows(kGreen, {250, 200, 100, 100}));
    EXPECT_TRUE(picture.shows(kBlue, {250, 300, 100, 50}));
}

TEST(LayerColor, GrowsFromItsMiddleAndBlends) {
    CCLayerColor* layer = CCLayerColor::create({255, 255, 255, 128}, 100, 100);
    layer->setScale(2);
    const Picture picture = Canvas::draw(at(100, 100, layer));
    // The layer lies from 100 to 200 with its middle at 150, so twice the size reaches from 50 to
    // 250. White with alpha 128 over black gives 128.
    EXPECT_TRUE(picture.shows({128, 128, 128, 255}, {50, 50, 200, 200}));
    EXPECT_TRUE(picture.shows({0, 0, 0, 255}, {0, 0, 50, 768}));
}

class LayerTest : public SceneTest {
protected:
    // Claims no touch but tells that it was asked.
    class Listener : public CCLayer {
    public:
        explicit Listener(std::string& log, char name) : _log(log), _name(name) {}
        void ccTouchesBegan(CCSet*, CCEvent*) override { _log += _name; }

    private:
        std::string& _log;
        char _name;
    };

    std::string asked() {
        log.clear();
        // The finger is put down and lifted again, so the next question begins with a new touch.
        director->getTouchDispatcher()->handleFingers(CCTouchDispatcher::Phase::Began, {{1, {5, 5}}});
        director->getTouchDispatcher()->handleFingers(CCTouchDispatcher::Phase::Ended, {{1, {5, 5}}});
        return log;
    }

    // Has to stand before the listeners: they keep a reference to it and are destroyed first.
    std::string log;
    const RefPtr<Listener> a = RefPtr<Listener>::adopt(new Listener(log, 'a'));
    const RefPtr<Listener> b = RefPtr<Listener>::adopt(new Listener(log, 'b'));
};

TEST_F(LayerTest, TakesTouchesWhileItRunsAndWantsThem) {
    scene->addChild(a);
    a->setTouchEnabled(true);
    // b wants touches but is not in the scene yet, so only a is asked.
    b->setTouchEnabled(true);
    EXPECT_EQ(asked(), "a");
    a->addChild(b);
    EXPECT_EQ(asked(), "ba");
    a->setTouchEnabled(true);  // changes nothing
    EXPECT_EQ(asked(), "ba");
    a->setTouchEnabled(false);
    EXPECT_EQ(asked(), "b");
    // Taking part anew puts a in front of b, because among equal priorities the latest is asked
    // first.
    a->setTouchEnabled(true);
    EXPECT_EQ(asked(), "ab");
    // Lower numbers are asked first, so a at 1 now comes after b at 0.
    a->setTouchPriority(1);
    EXPECT_EQ(asked(), "ba");
    // b leaves together with its parent, so neither is asked, although both still want touches.
    scene->removeChild(a, false);
    EXPECT_EQ(asked(), "");
    scene->addChild(a);  // itself before what lies on it
    a->setTouchPriority(0);
    b->setTouchPriority(1);
    EXPECT_EQ(asked(), "ab");
}

}  // namespace
