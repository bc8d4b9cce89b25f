/*
 * Offers the other gender at a price and reports a yes to whoever set the callback. Confirming
 * disables the buttons, calls back at once and then starts a flight of coins between the confirm
 * button and the coin counter of the top bar. The popup itself makes the coins and hears when the
 * flight is over, which is when it closes. Cancelling closes it without the callback.
 */
#include "Popups/Avatar/ChangeGenderPopup.h"

#include "App/VorlaneGame.h"
#include "Font/Textfield.h"
#include "Managers/Avatar/AvatarManager.h"
#include "Text/TextManager.h"
#include "TopBar/UITopBar.h"
#include "TopBar/UITopBarCoinCounter.h"
#include "Util/utils.h"
#include "Widget/ControlButton.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

constexpr float kPictureY = 50, kButtonY = -590, kButtonHeight = 140;
// Message and hint share this width, so both wrap alike.
float getTextWidth() { return isLanguage("it_IT") ? 1040 : 1220; }

}  // namespace

ChangeGenderPopup* ChangeGenderPopup::create(int currentGender) { return autoreleased(new ChangeGenderPopup(currentGender)); }

ChangeGenderPopup::ChangeGenderPopup(int currentGender)
    : Popup(kBlue, 1300, 1260, kCloseButton),
      _pictureSheet("data/app/ui/popup/changegender/changegender_popup_0.plist"),
      _signSheet("data/app/ui/popup/changegender/changegender_popup_1.plist") {
    // Only 2 offers the change to a man; any other value offers the change to a woman.
    const bool becomesMale = currentGender == 2;
    _buildPicture(becomesMale);
    _buildMessage(becomesMale);
    addRibbon(TextManager::getText("GenderPopupTitle"));
    _buildButtons();
}

ChangeGenderPopup::~ChangeGenderPopup() {
    // The emitter turns to this popup for its coins and at its end, so it must not run on after
    // the popup is gone. Without a yes there is none.
    if (_coins) _coins->stop();
}

void ChangeGenderPopup::setCallback(CCObject* target, CCSelector callback) {
    _target = target;
    _callback = callback;
}

// --- content

void ChangeGenderPopup::_buildPicture(bool becomesMale) {
    constexpr float kWidth = 1296;
    CCSprite* background = addSprite(getContentNode(), "changegender_bg", {0, kPictureY});
    utils::scaleToWidth(background, kWidth, true);
    // Taken after the scaling, so that the edges fit the picture at its final size.
    addPictureEdges(getContentNode(), background->boundingBox());
    addSprite(getContentNode(), becomesMale ? "changegender_to_male" : "changegender_to_female", {0, kPictureY + 70})->setScale(2.1f);
}

// The text leaves room for the coin beside the price.
void ChangeGenderPopup::_buildMessage(bool becomesMale) {
    constexpr int kRoomForCoin = 4;
    const std::string gender = TextManager::getText(becomesMale ? "GenderPopupGenderMale" : "GenderPopupGenderFemale");
    // Kept as a string because the colouring below must find exactly these characters in the
    // message.
    const std::string price = utils::formatNumber(std::to_string(AvatarManager::getSexChangeCost()));
    std::string text = TextManager::getTextWithArgs("GenderPopupMessage", {gender, price});
    // Must come before the label is made, as it changes the text to make the room. A negative
    // place means that there is no spot for a coin, and none is added.
    const int coinPlace = TextManager::replaceIndent(text, kRoomForCoin);
    Textfield* message = Textfield::create(text, TextStyle(58), TextStroke(3), CCSize(getTextWidth(), 0));
    message->setColorForSubstring(price, {252, 208, 42});
    message->setPositionY(kPictureY - 280);
    addChild(message);
    if (coinPlace >= 0) addSprite(this, "changegender_icon_coin", message->getMiddleOfSpaces(coinPlace, kRoomForCoin));
}

void ChangeGenderPopup::_buildButtons() {
    const auto add = [this](const char* key, int color, CCControlSelector selector, float anchor, float x) {
        const std::string text = TextManager::toUpperCase(TextManager::getText(key));
        ControlButton* button = ControlButton::createColoredWithTitle(text, color, CCSize(450, kButtonHeight), this, selector);
        button->setDecides();
        button->setAnchorPoint({anchor, 0});
        button->setPosition(x, kButtonY);
        addControl(button, 0);
        return button;
    };
    // The anchors make the buttons grow away from the middle: this one covers -463 to -13 and the
    // other 13 to 463, which leaves a gap of 26.
    _confirmButton = add("BtnConfirm", kButtonGreen, &ChangeGenderPopup::_onConfirm, 1, -13);
    add("BtnCancel", kButtonBlue, &ChangeGenderPopup::_onCancel, 0, 13);

    addLabel(this, TextManager::getText("GenderPopupHint"), TextStyle(45), TextStroke(2, ccBLACK, {0, -2}), {0, kButtonY + kButtonHeight + 50},
             {getTextWidth(), 500})
        ->setColor({212, 235, 255});
}

// --- yes or no

// The coins are paid at once, then they fly.
void ChangeGenderPopup::_onConfirm() {
    // Comes first, so that a second tap can't call back, and charge, again.
    disableButtons();
    // The popup holds its target only weakly. This reference keeps it alive during the call, and
    // is null when it has already gone.
    const RefPtr<CCObject> target = _target.get();
    if (target && _callback) _callback(target);
    CCNode* container = addGroup(this);
    const CCRect button = _confirmButton->boundingBox();
    // The middle of the button's upper edge: x = -13 - 225 = -238, y = -590 + 140 = -450.
    const CCPoint start(button.getMidX(), button.getMaxY());
    const UITopBar* bar = VorlaneGame::getInstance()->getTopBar();
    // Without a bar or a counter the flight aims at the origin of the window instead.
    // convertToNodeSpace() expects window coordinates, so the point is converted before the offset
    // is added.
    const CCPoint counter = bar && bar->getCoinCounter() ? bar->getCoinCounter()->getIconPosition() : CCPointZero;
    const CCPoint end = convertToNodeSpace(counter) + CCPoint(5, -20);
    _coins = VRSpriteEmitter::createWithFactory(container, this, start, end, utils::getArcControlPoint(start, end, 1, 0.25f), 10, 40, 400);
    _coins->setDelegate(this);
    _coins->setSound("common/ui_staruseout", 50);
    _coins->start();
}

CCNode* ChangeGenderPopup::createParticle(VRSpriteEmitter* emitter) {
    CCSprite* coin = createSprite("changegender_icon_coin");
    // The coin follows its path with its upper left corner, not with its middle.
    coin->setAnchorPoint({0, 1});
    return coin;
}

}  // namespace vorlane
