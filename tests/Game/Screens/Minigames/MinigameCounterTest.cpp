/*
 * Checks the running counter of the minigames and the view that draws its digits. The counter is
 * driven frame by frame through update(), without a scene. The view gets a made-up sprite sheet in
 * which the place of a frame tells its character, so read() can turn the sprites back into text
 * and compare it with what each mode should show.
 */
#include "Screens/Minigames/MinigameCounter.h"

#include "World/WidgetTest.h"

using namespace vorlane;

TEST(MinigameCounterTest, CountsUpAtItsOwnPace) {
    const RefPtr<MinigameCounter> counter = MinigameCounter::create(0, true, 0.2f, 60);
    const auto pass = [&](float seconds) {
        // Adding 0.5 before the cast rounds to the nearest frame, so a product slightly below 60
        // still gives 60 updates for one second.
        for (int i = 0; i < static_cast<int>(seconds * 60 + 0.5f); ++i) counter->update(1 / 60.0f);
        return counter->getValue();
    };
    counter->setValue(100);
    // At 60 per second, one second brings the counter from 0 to about 60, well short of the 100 it
    // was given.
    EXPECT_NEAR(pass(1), 60, 1);
    counter->setValue(80);  // less, but still ahead
    EXPECT_EQ(pass(1), 80);
    // A target below the value already shown does not make it count down: it stays at 80.
    counter->setValue(30);
    EXPECT_EQ(pass(1), 80);
    // With false as the second argument the new value shows at once, without any update().
    const RefPtr<MinigameCounter> jumping = MinigameCounter::create(0, false, 0.2f, 60);
    jumping->setValue(40);
    EXPECT_EQ(jumping->getValue(), 40);
}

class MinigameCounterViewTest : public WidgetTest {
protected:
    // Frames "d0" to "d9" and "d%", side by side on one texture.
    MinigameCounterViewTest() {
        std::string frames;
        for (int i = 0; i <= 10; ++i) {
            frames += std::string("<key>d") + "0123456789%"[i] + "</key><dict><key>frame</key><string>{{" + std::to_string(i * 10) +
                      ",0},{10,10}}</string></dict>";
        }
        const std::string sheet = FileUtils::getTemporaryPath() + "digits.plist";
        write(sheet, "<plist><dict><key>metadata</key><dict><key>textureFileName</key><string>none</string></dict><key>frames</key><dict>" + frames +
                         "</dict></dict></plist>");
        CCSpriteFrameCache::sharedSpriteFrameCache()->addSpriteFramesWithFile(sheet, Canvas::makeTexture(110, 10, Canvas::kWhite));
    }
    // What the cells show from the left.
    static std::string read(CCNode* view) {
        std::string text;
        for (CCNode* cell : view->getChildren()->as<CCNode>()) {
            for (CCNode* picture : cell->getChildren()->as<CCNode>()) {
                // Each frame is 10 wide, so the left edge divided by 10 is the index of its
                // character: 70 gives "7" and 100 gives "%".
                text += "0123456789%"[static_cast<int>(static_cast<CCSprite*>(picture)->getTextureRect().getMinX()) / 10];
            }
        }
        return text;
    }
};

TEST_F(MinigameCounterViewTest, DrawsEachMode) {
    const struct {
        int mode, digits, first, second;
        const char* shown;
    } views[] = {{MinigameCounterView::kNumber, 3, 7, 0, "007"},
                 {MinigameCounterView::kWithSign, 3, 100, 0, "100%"},
                 {MinigameCounterView::kTwoNumbers, 1, 2, 5, "2%5"}};
    for (const auto& expected : views) {
        MinigameCounterView* view = MinigameCounterView::create(expected.mode, expected.digits, "d", "d%", "", "", 1);
        view->build(300, expected.first, expected.second);
        EXPECT_EQ(read(view), expected.shown);
    }
    MinigameCounterView* view = MinigameCounterView::create(MinigameCounterView::kTwoNumbers, 2, "d", "d%", "", "", 1);
    view->build(300, 1, 20);
    view->setFirstValue(12);
    view->setSecondValue(34);
    EXPECT_EQ(read(view), "12%34");
}
