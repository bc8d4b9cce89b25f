/*
 * Checks when the tutorial holds touches back from the game and that it clears away what it has
 * shown. The fixture gives the manager a layer to draw on; say() puts up a message with a continue
 * button, and tap() touches the layer and tells whether the touch was held back.
 */
#include "Popups/Tutorial/TutorialManager.h"

#include "World/WidgetTest.h"

using namespace vorlane;

namespace {

// Receives the call of the continue button and counts it.
class Screen : public CCObject {
public:
    void onContinue() { ++continued; }
    int continued = 0;
};

}  // namespace

class TutorialManagerTest : public WidgetTest {
protected:
    TutorialManagerTest() {
        layer = add(SimpleLayer::create("", true));
        layer->setTouchEnabled(true);
        tutorial->setRootNode(layer);
    }
    // The manager outlives the test, so it must let go of the layer.
    ~TutorialManagerTest() override { tutorial->setRootNode(nullptr); }

    void say(bool tapAnywhere) {
        tutorial->showMessage(512, 384, "BtnContinue", TutorialManager::kHarper, TutorialManager::kGrin, 600, 300);
        tutorial->showContinueButton(screen, &Screen::onContinue, tapAnywhere);
    }
    bool tap() { return tutorial->layerTouchBegan(layer, nullptr, nullptr); }

    TutorialManager* tutorial = TutorialManager::getInstance();
    SimpleLayer* layer;
    const RefPtr<Screen> screen = RefPtr<Screen>::adopt(new Screen);
};

TEST_F(TutorialManagerTest, HoldsTheGameBackOnlyWhileItWaits) {
    EXPECT_FALSE(tap());
    tutorial->showMessage(512, 384, "BtnContinue", TutorialManager::kHarper, TutorialManager::kGrin, 600, 300);
    EXPECT_FALSE(tap());  // the player shall do what it says
    say(false);
    EXPECT_TRUE(tap());
    EXPECT_EQ(screen->continued, 0);  // a tap beside the button
    say(true);
    // Both taps go through to the game, but the first comes at once and does not continue. The
    // second comes after update(3) and does.
    for (const int continued : {0, 1}) {  // only when there was time to read it
        EXPECT_FALSE(tap()) << "it is meant for what lies below";
        EXPECT_EQ(screen->continued, continued);
        tutorial->update(3);
    }
}

TEST_F(TutorialManagerTest, LeavesNothingBehind) {
    say(false);
    tutorial->showArrow(100, 100, 90);
    tutorial->showHighlight(100, 100, 50, 50);
    tutorial->hideMessage();
    // The second round finds nothing left to hide and must do no harm.
    for (int i = 0; i < 2; ++i) {
        tutorial->hideArrow();
        tutorial->hideHighlight();
    }
    run(0.5f);
    EXPECT_EQ(layer->getChildrenCount(), 0);
}
