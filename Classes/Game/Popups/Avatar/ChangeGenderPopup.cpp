#include "Popups/Avatar/ChangeGenderPopup.h"

#include "App/VorlaneGame.h"
#include "Font/Textfield.h"
#include "Managers/Avatar/AvatarManager.h"
#include "Popups/Avatar/avatarLabels.h"
#include "Text/TextManager.h"
#include "TopBar/UITopBar.h"
#include "TopBar/UITopBarCoinCounter.h"
#include "Util/utils.h"
#include "Widget/AssetManager.h"
#include "Widget/ControlButton.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

constexpr float kPictureY = 50, kButtonY = -590, kButtonHeight = 140;
float getTextWidth() { return isLanguage("it_IT") ? 1040 : 1220; }

}  // namespace

ChangeGenderPopup* ChangeGenderPopup::create(int currentGender) { return autoreleased(new ChangeGenderPopup(currentGender)); }

ChangeGenderPopup::ChangeGenderPopup(int currentGender)
    : Popup(kBlue, 1300, 1260, kCloseButton),
      _pictureSheet("data/app/ui/popup/changegender/changegender_popup_0.plist"),
      _signSheet("data/app/ui/popup/changegender/changegender_popup_1.plist") {
    const bool becomesMale = currentGender == 2;
    _buildPicture(becomesMale);
    _buildMessage(becomesMale);
    addRibbon(TextManager::getText("GenderPopupTitle"), {0, 520}, CCSize(1120, 800), 1.4f);
    _buildButtons();
}

ChangeGenderPopup::~ChangeGenderPopup() {
    if (_coins) _coins->stop();
}

void ChangeGenderPopup::setCallback(CCObject* target, CCSelector callback) {
    _target = target;
    _callback = callback;
}

// --- content

void ChangeGenderPopup::_buildPicture(bool becomesMale) {
    constexpr float kWidth = 1296;
    CCSprite* background = AssetManager::getInstance()->createSprite("changegender_bg");
    if (!background) return;
    utils::scaleToWidth(background, kWidth, true);
    background->setPositionY(kPictureY);
    getContentNode()->addChild(background);
    addPictureEdges(getContentNode(), background->boundingBox());
    if (CCSprite* sign = AssetManager::getInstance()->createSprite(becomesMale ? "changegender_to_male" : "changegender_to_female")) {
        sign->setScale(2.1f);
        sign->setPositionY(kPictureY + 70);
        getContentNode()->addChild(sign);
    }
}

// The text leaves room for the coin beside the price.
void ChangeGenderPopup::_buildMessage(bool becomesMale) {
    constexpr int kRoomForCoin = 4;
    constexpr float kScale = 1.8f;
    const std::string gender = TextManager::getText(becomesMale ? "GenderPopupGenderMale" : "GenderPopupGenderFemale");
    const std::string price = std::to_string(AvatarManager::getSexChangeCost());
    std::string text = TextManager::getTextWithArgs("GenderPopupMessage", {gender, price});
    const int coinPlace = TextManager::replaceIndent(text, kRoomForCoin);
    Textfield* message = Textfield::createWithStyle(text, TextStyle(0, 32), CCSize(getTextWidth() / kScale, 0));
    message->setScale(kScale);
    message->setColorForSubstring(price, {252, 208, 42});
    message->setPositionY(kPictureY - 280);
    addChild(message);
    CCSprite* coin = coinPlace < 0 ? nullptr : AssetManager::getInstance()->createSprite("changegender_icon_coin");
    if (!coin) return;
    coin->setPosition(message->getLetterPosition(coinPlace, false) + CCPoint(22, 17));
    addChild(coin);
}

void ChangeGenderPopup::_buildButtons() {
    const auto add = [this](const char* key, int color, CCControlSelector selector, float anchor, float x) {
        const std::string text = TextManager::toUpperCase(TextManager::getText(key));
        ControlButton* button = ControlButton::createColoredWithTitle(text, color, CCSize(450, kButtonHeight), this, selector);
        button->setAnchorPoint({anchor, 0});
        button->setPosition(x, kButtonY);
        addControl(button, 0);
        return button;
    };
    _confirmButton = add("BtnConfirm", kButtonGreen, &ChangeGenderPopup::_onConfirm, 1, -13);
    add("BtnCancel", kButtonBlue, &ChangeGenderPopup::_onCancel, 0, 13);

    Textfield* hint = createAvatarLabel(TextManager::getText("GenderPopupHint"), 1.4f, CCSize(getTextWidth(), 500));
    hint->setColor({212, 235, 255});
    hint->setStroke(TextStroke(2, ccBLACK, {0, -2}));
    hint->setPositionY(kButtonY + kButtonHeight + 50);
    addChild(hint);
}

// --- yes or no

void ChangeGenderPopup::_onConfirm(CCObject* sender, unsigned event) {
    disableButtons();
    CCNode* container = CCNode::create();
    addChild(container);
    const CCRect button = _confirmButton->boundingBox();
    const CCPoint start(button.getMidX(), button.getMaxY());
    const UITopBar* bar = VorlaneGame::getInstance()->getTopBar();
    const CCPoint counter = bar && bar->getCoinCounter() ? bar->getCoinCounter()->getIconPosition() : CCPointZero;
    const CCPoint end = convertToNodeSpace(counter) + CCPoint(5, -20);
    _coins = VRSpriteEmitter::createWithFactory(container, this, start, end, utils::getArcControlPoint(start, end, 1, 0.25f), 10, 40, 400);
    _coins->setDelegate(this);
    _coins->setSound("common/ui_staruseout", 50);
    _coins->start();
}

CCNode* ChangeGenderPopup::createParticle(VRSpriteEmitter* emitter) {
    CCSprite* coin = AssetManager::getInstance()->createSprite("changegender_icon_coin");
    if (coin) coin->setAnchorPoint({0, 1});
    return coin;
}

void ChangeGenderPopup::onEmitterFinished(VRSpriteEmitter* emitter) {
    const RefPtr<CCObject> target = _target.get();
    if (target && _callback) _callback(target);
    _framesToClose = 1;
}

void ChangeGenderPopup::onEnter() {
    Popup::onEnter();
    scheduleUpdate();
}

void ChangeGenderPopup::update(float dt) {
    if (_framesToClose > 0 && --_framesToClose == 0) close();
}

}  // namespace vorlane
