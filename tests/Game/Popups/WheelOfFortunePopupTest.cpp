/*
 * Checks that the wheel pays its prize once and only after it has come to rest. open() queues a
 * popup with the prize, the items on the wheel, the quantity and an optional error, and waits
 * until it is shown; press() works its button. Each test compares the player's coins with what
 * they were before.
 */
#include "Popups/WheelOfFortune/WheelOfFortunePopup.h"

#include "Popup/PopupManager.h"
#include "Widget/ControlButton.h"
#include "World/WidgetTest.h"

using namespace vorlane;

namespace {

// Only the prizes that these tests use are named, so the numbers have gaps.
enum { kJuice = 0, kEnergy = 3, kCoins = 4, kMeal = 6, kNothing = 7, kMagnifier = 8 };

class WheelOfFortunePopupTest : public WidgetTest {
protected:
    WheelOfFortunePopupTest() { popups->setRoot(add(SimpleLayer::create("popups", true))); }
    ~WheelOfFortunePopupTest() override {
        popups->closeAll();
        run(1);
    }

    WheelOfFortunePopup* open(int prize, const std::vector<int>& items, int quantity, const std::string& error = "") {
        WheelOfFortunePopup* popup = WheelOfFortunePopup::create(prize, items, error, quantity, 0);
        popup->enqueue(Popup::kLast);
        run(1);
        return popup;
    }
    // The same button starts the wheel and, once the prize has been shown, closes the popup.
    static void press(WheelOfFortunePopup* popup) { popup->getButtons()->getButton()->sendActionsForControlEvents(CCControlEventTouchUpInside); }

    PopupManager* popups = PopupManager::getInstance();
};

}  // namespace

TEST_F(WheelOfFortunePopupTest, GivesThePrizeOnceTheWheelRests) {
    const int coins = player().getCoins();
    WheelOfFortunePopup* popup = open(kCoins, {kEnergy, kCoins, kMagnifier, kJuice}, 250);
    // Time alone does not turn the wheel; the press does.
    run(5);
    EXPECT_EQ(player().getCoins(), coins);
    press(popup);
    run(30);
    EXPECT_EQ(player().getCoins(), coins + 250);
    EXPECT_NE(getTexts(popup).find("250 coins"), std::string::npos) << getTexts(popup);
    press(popup);
    run(1);
    EXPECT_EQ(player().getCoins(), coins + 250);
    EXPECT_FALSE(popups->getTopPopup());
}

TEST_F(WheelOfFortunePopupTest, APrizeThatIsNotOnTheWheelBecomesOneThatIs) {
    const int coins = player().getCoins();
    // The meal is not among the items, so the prize becomes coins. The 9 was meant for the meal
    // and is not taken over: 3000 coins are paid.
    WheelOfFortunePopup* popup = open(kMeal, {kCoins, kNothing, kCoins, kCoins}, 9);
    press(popup);
    run(30);
    EXPECT_EQ(player().getCoins(), coins + 3000);
}

TEST_F(WheelOfFortunePopupTest, ARefusedLinkGivesNothing) {
    const int coins = player().getCoins();
    WheelOfFortunePopup* popup = open(kCoins, {}, 250, "ALREADY_CONSUMED");
    run(5);
    // With an error there is nothing to turn, so the first press already closes the popup.
    press(popup);
    run(1);
    EXPECT_FALSE(popups->getTopPopup());
    EXPECT_EQ(player().getCoins(), coins);
}
