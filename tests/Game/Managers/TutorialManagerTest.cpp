/*
 * Shows tutorial messages on a layer and checks which taps the tutorial claims for itself and what
 * remains after hiding. A message alone lets taps through to the game; once it has a continue
 * button, taps are claimed until the player goes on.
 */
#include "Managers/Tutorial/TutorialManager.h"

#include "Game/WidgetTest.h"

using namespace vorlane;

class TutorialManagerTest : public WidgetTest, public CCObject {
protected:
    TutorialManagerTest() {
        layer = add(SimpleLayer::create("", true));
        layer->setTouchEnabled(true);
        tutorial->setRootNode(layer);
    }
    ~TutorialManagerTest() override { tutorial->setRootNode(nullptr); }

    void say(bool tapAnywhere) {
        tutorial->showMessage(512, 384, "BtnContinue", TutorialManager::kHarper, TutorialManager::kGrin, 600, 300);
        tutorial->showContinueButton(this, &TutorialManagerTest::onContinue, tapAnywhere);
        // Time has to pass both for the actions and for the tutorial's own clock before it takes a
        // tap.
        run(0.6f);
        tutorial->update(0.6f);
    }
    bool tap() {
        const bool claimed = tutorial->layerTouchBegan(layer, nullptr, nullptr);
        // As in cocos2d, the end of a touch goes only to the one who claimed its beginning.
        if (claimed) tutorial->layerTouchEnded(layer, nullptr, nullptr);
        return claimed;
    }
    void onContinue() { ++continued; }

    TutorialManager* tutorial = TutorialManager::getInstance();
    SimpleLayer* layer;
    int continued = 0;
};

TEST_F(TutorialManagerTest, HoldsTheGameBackOnlyWhileItWaits) {
    EXPECT_FALSE(tap());
    tutorial->showMessage(512, 384, "BtnContinue", TutorialManager::kHarper, TutorialManager::kGrin, 600, 300);
    EXPECT_FALSE(tap());  // the player shall do what it says
    say(false);
    EXPECT_TRUE(tap());
    EXPECT_EQ(continued, 0);  // a tap beside the button
    say(true);
    EXPECT_TRUE(tap());
    EXPECT_EQ(continued, 1);
    EXPECT_FALSE(tap());
}

TEST_F(TutorialManagerTest, LeavesNothingBehind) {
    say(false);
    tutorial->showArrow(100, 100, 90);
    tutorial->showHighlight(100, 100, 50, 50);
    tutorial->hideMessage();
    // The second round hides what is already hidden, which must do no harm.
    for (int i = 0; i < 2; ++i) {
        tutorial->hideArrow();
        tutorial->hideHighlight();
    }
    run(0.5f);
    EXPECT_EQ(layer->getChildrenCount(), 0);
}
