/*
 * Assembles a coin counter from the parts of its base class and shows the player's coins in it.
 * The number is placed by the buy button, so refresh does nothing until build has run. Taps go to
 * the target given at creation, or else to the coin shop.
 */
#include "TopBar/UITopBarCoinCounter.h"

#include "App/VorlaneGame.h"
#include "Util/utils.h"
#include "Widget/ControlButton.h"
#include "cocos2d/nodes/CCSprite.h"

namespace vorlane {

namespace {

// cocos2d offers touches to lower numbers first, so this comes before the -4 of the counters in
// the bar.
constexpr int kPopupTouchPriority = -128;

}  // namespace

UITopBarCoinCounter* UITopBarCoinCounter::create(CCObject* target, CCControlSelector selector) {
    auto* counter = autoreleased(new UITopBarCoinCounter);
    counter->_target = target;
    counter->_selector = selector;
    return counter;
}

void UITopBarCoinCounter::build(bool inPopup, float width) {
    removeParts();
    // The target is not kept alive; if it has gone by the time of a rebuild, taps open the shop.
    const bool hasTarget = _target.get() && _selector;
    addFrameButton(width, hasTarget ? _target.get() : this, hasTarget ? _selector : &UITopBarCoinCounter::_onTap, inPopup ? 0 : 50);
    const float boxWidth = width - 108;
    addBox("CoinsDigit.png", width, boxWidth);
    addIcon("IconCoins.png", CCPointZero);
    // Centred, so that the larger icon in a popup grows around its middle.
    icon->setAnchorPoint(CCPoint(0.5f, 0.5f));
    icon->setPosition(56, -59);
    if (!inPopup) addSprite("DigitReflect.png", boxPlace + CCPoint(0, 2), boxWidth);
    ControlButton* button = createBuyButton("CoinsButtonOut.png", "CoinsButtonOn.png");
    // The button's right end lies 3 inside that of the box.
    addBuyButton(button, boxPlace + CCPoint(boxWidth - 3 - button->getContentSize().width, -3));
    if (inPopup) {
        frameButton->setTouchPriority(kPopupTouchPriority);
        // Invisible, but the frame still takes the taps.
        frameButton->setOpacity(0);
        icon->setScale(1.3f);
        icon->setPositionX(51);
    }
    refresh();
}

void UITopBarCoinCounter::refresh() {
    if (!buyButton) return;
    showValue(utils::formatNumber(std::to_string(Player::getInstance()->getCoins())), ccWHITE, CCPoint(buyButton->getPositionX() - 23, -65));
}

void UITopBarCoinCounter::_onTap() { VorlaneGame::getInstance()->showCoinShop(); }

}  // namespace vorlane
