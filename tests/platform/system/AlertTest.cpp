/*
 * Checks alerts from two sides: the order in which they show and answer, and their hold on touches
 * meant for the game underneath. Taps go through the overlay or straight to the touch dispatcher,
 * while Game counts the touches that get past. A tap closes an alert at once, but its callback
 * waits for os::makeLaterCalls().
 */
#include "system/Alert.h"

#include "support/OverlayTap.h"
#include "system/Threads.h"

using namespace cocos2d;

namespace {

struct Game : CCNode, CCTouchDelegate {
    int touches = 0;
    // The incremented count is never zero here, so the touch is claimed as well as counted.
    bool ccTouchBegan(CCTouch*, CCEvent*) override { return ++touches; }
};

}  // namespace

TEST(Alert, AnswersInALaterFrameAndOthersWaitInLine) {
    Canvas::open();
    std::string answers;
    os::showAlert("One", "", {"No", "Yes"}, 1, [&](int button) {
        answers += "1:" + std::to_string(button) + " ";
        // Queued from inside an answer, this one lines up behind "Two", which was already waiting.
        os::showAlert("Three", "", {"OK"}, 0, nullptr);
    });
    os::showAlert("Two", "", {"A", "B", "C"}, 0, [&](int button) { answers += "2:" + std::to_string(button) + " "; });
    EXPECT_TRUE(overlay::shows("One") && !overlay::shows("Two"));

    overlay::tap("Yes");
    EXPECT_TRUE(!overlay::shows("One") && overlay::shows("Two"));
    EXPECT_EQ("", answers);
    os::makeLaterCalls();
    EXPECT_EQ("1:1 ", answers);

    overlay::tap("C");
    os::makeLaterCalls();
    EXPECT_EQ("1:1 2:2 ", answers);
    // Taps "Three", which came up once "Two" was closed.
    overlay::tap("OK");
    EXPECT_FALSE(os::isAlertShown());
}

TEST(Alert, TakesEveryTouchAndNeedsOneThatStaysOnTheButton) {
    Canvas::open();
    const auto game = RefPtr<Game>::adopt(new Game);
    CCTouchDispatcher* dispatcher = CCDirector::sharedDirector()->getTouchDispatcher();
    dispatcher->addTargetedDelegate(game, -1000, true);
    os::showAlert("Sure?", "", {"OK"}, 0, nullptr);
    dispatcher->removeDelegate(game);
    // Registered again after the alert opened, at the same priority: the alert must come first
    // even before a delegate that was added later.
    dispatcher->addTargetedDelegate(game, -1000, true);

    overlay::tap(CCPoint(5, 5));
    const os::Label* label = overlay::findLabel("OK");
    // handleFingers() takes view coordinates, so the label's world position is converted first.
    const CCPoint button = CCDirector::sharedDirector()->convertToUI(label->getParent()->convertToWorldSpace(label->getPosition()));
    dispatcher->handleFingers(CCTouchDispatcher::Phase::Began, {{1, button}});
    dispatcher->handleFingers(CCTouchDispatcher::Phase::Ended, {{1, CCPoint(5, 5)}});
    EXPECT_TRUE(os::isAlertShown());
    overlay::tap("OK");
    EXPECT_FALSE(os::isAlertShown());
    EXPECT_EQ(0, game->touches);
    overlay::tap(CCPoint(5, 5));
    EXPECT_EQ(1, game->touches);
    dispatcher->removeDelegate(game);
}

TEST(Alert, TheSecondTapOfADoubleTapReachesNothing) {
    Canvas::open();
    const auto game = RefPtr<Game>::adopt(new Game);
    CCTouchDispatcher* dispatcher = CCDirector::sharedDirector()->getTouchDispatcher();
    dispatcher->addTargetedDelegate(game, -1000, true);
    for (const char* title : {"One", "Two"}) os::showAlert(title, "", {"OK"}, 0, nullptr);
    const os::Label* label = overlay::findLabel("OK");
    const CCPoint button = label->getParent()->convertToWorldSpace(label->getPosition());

    overlay::tap(button);
    overlay::tap(button);
    EXPECT_TRUE(overlay::shows("Two"));
    // Half a second must pass before a tap counts again.
    dispatcher->update(0.5f);
    overlay::tap(button);
    // "Two" is already closed by the tap before, yet this one must not fall through to the game.
    overlay::tap(button);
    EXPECT_FALSE(os::isAlertShown());
    EXPECT_EQ(0, game->touches);
    dispatcher->update(0.5f);
    overlay::tap(button);
    EXPECT_EQ(1, game->touches);
    dispatcher->removeDelegate(game);
}
