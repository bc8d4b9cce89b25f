/*
 * Runs a wheel whose prize is settled before it first turns; the player's press only starts the
 * braking. The constructor makes _items, _prize and _slot agree, and buildContent shows either the
 * game or a refusal, as _isOff() says. Once open, the popup promises the prize to the player. The
 * button then sends the wheel to _slot, and the wheel's callback grants the prize and presents it.
 * When the icon has landed, _isStopped is set and a new button closes the popup.
 */
#include "Popups/WheelOfFortune/WheelOfFortunePopup.h"

#include <algorithm>

#include "Case/characters.h"
#include "Content/FlashVars.h"
#include "Font/Textfield.h"
#include "Managers/Rewards/rewardKinds.h"
#include "Player/Player.h"
#include "Popup/PopupTitle.h"
#include "Popups/Rewards/prizes.h"
#include "Popups/WheelOfFortune/WheelOfFortune.h"
#include "Sound/SoundManager.h"
#include "Text/TextManager.h"
#include "Util/utils.h"
#include "Widget/ComicBubble.h"
#include "Widget/ControlButton.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

constexpr std::size_t kMostItems = 8, kFewestItems = 3;
constexpr CCPoint kMiddle{330, 0};  // of the wheel
constexpr float kPartnerX = -375;
const CCSize kPicture(1500, 880);

std::vector<std::string> readItems(const std::vector<int>& numbers) {
    std::vector<std::string> items;
    for (const int number : numbers) {
        const std::string type = getRewardType(number);
        // Numbers without a type are skipped and take no slot; what follows the eighth item is
        // dropped.
        if (!type.empty() && items.size() < kMostItems) items.push_back(type);
    }
    // Two usable items are not filled up but replaced by these six. So the list is never empty,
    // which _replacePrize and WheelOfFortune::create rely on.
    if (items.size() < kFewestItems) items = {"food_2", "coins", "food_1", "energy", "food_0", "lucky_card"};
    return items;
}

}  // namespace

WheelOfFortunePopup* WheelOfFortunePopup::create(int prizeType, const std::vector<int>& itemTypes, const std::string& error, int quantity,
                                                 int cardId) {
    return autoreleased(new WheelOfFortunePopup(prizeType, itemTypes, error, quantity, cardId));
}

WheelOfFortunePopup::WheelOfFortunePopup(int prizeType, const std::vector<int>& itemTypes, const std::string& error, int quantity, int cardId)
    : ComposedPopup(kReward, 1496), _error(error), _items(readItems(itemTypes)) {
    _prize = FlashVars::makeRewardItem(getRewardType(prizeType), quantity);
    _prize.cardId = cardId;
    // After this the prize is surely on the wheel, so the search below finds it and _slot is a
    // valid index. Of equal items the first is taken: coins in {"energy", "coins", "coins"} gives
    // slot 1.
    if (!canBeGiven(_prize) || !utils::contains(_items, _prize.type)) _replacePrize();
    _slot = static_cast<int>(std::find(_items.begin(), _items.end(), _prize.type) - _items.begin());
}

// By something that is on the wheel.
void WheelOfFortunePopup::_replacePrize() {
    // Emptied first, so that nothing of the refused prize stays, such as its quantity.
    _prize = {};
    _prize.type = _items[static_cast<std::size_t>(utils::randomInt(0, static_cast<int>(_items.size()) - 1))];
    _prize.quantity = _prize.type == "coins" ? 3000 : _prize.type == "energy" ? 5 : 1;
}

// --- building

void WheelOfFortunePopup::buildContent() {
    addTitle(TextManager::getText("VR_TEXT_REWARD_WOF_TITLE"));
    getTitle()->fitToWidth(CCSize(1240, 136));
    // This has to come before the picture, the partner and the bubble, which are all put into the
    // illustration; likewise addButtons before _setButton.
    addIllustration(static_cast<int>(kPicture.width), static_cast<int>(kPicture.height), 20, 0, 0);
    _buildPicture();
    _buildPartner();
    if (_isOff()) _say({_getRefusal()});
    else _say({TextManager::getText("VR_TEXT_REWARD_WOF_STOP")});
    addButtons(nullptr, 20, 10);
    _setButton(_isOff() ? "VR_BtnPlay" : "VR_TEXT_REWARD_WOF_BTN_STOP");
}

void WheelOfFortunePopup::_buildPicture() {
    getIllustration()->setPicture(createCelebration("spinthewheel_background"), true);
    CCNode* picture = getIllustration()->getFront();
    if (!_isOff()) addShine(picture, "spinthewheel_background_shine", kMiddle, 12)->setScale(4.5f);
    // At height 1, so that takeIcon puts the prize at 2, above the wheel, and its name can lie
    // over both at 3.
    picture->addChild(_wheel = WheelOfFortune::create(_items, _isOff()), 1);
    _wheel->setPosition(kMiddle);
    _wheel->setScale(0.72f);
}

void WheelOfFortunePopup::_buildPartner() {
    constexpr float kSize = 400, kScale = 1.35f;
    CCNode* partner = utils::createGafNode("partner", {kSize, kSize}, _isOff() ? "sad" : "happy");
    if (!partner) return;
    partner->setScale(kScale);
    // Half of the scaled film, 270, is taken off to bring its middle to kPartnerX: it starts at
    // -645, on the lower edge of the picture. Without a film the popup does without the partner.
    partner->setPosition(kPartnerX - kSize * kScale / 2, -kPicture.height / 2);
    getIllustration()->getFront()->addChild(partner);
}

std::string WheelOfFortunePopup::_getRefusal() const {
    if (_error == "ALREADY_CONSUMED") return TextManager::getText("VR_TEXT_REWARD_ALREADY_CLAIMED");
    // Every other error, also one not known here, is told as expired.
    return TextManager::getText(_error == "TOO_MANY_RECEIVERS" ? "VR_TEXT_REWARD_TOO_MANY_RECEIVERS" : "VR_TEXT_REWARD_EXPIRED");
}

// The bubble is as high as the texts, and points down to the partner.
void WheelOfFortunePopup::_say(const std::vector<std::string>& texts) {
    constexpr float kWidth = 520, kGap = 20, kBottom = 96, kLargest = 0.9f;
    constexpr int kPadding = 40;
    std::vector<Textfield*> lines;
    // Starts one gap below zero, as there is one gap fewer than lines: heights of 100 and 60 make
    // -20 + 120 + 80 = 180.
    float height = -kGap;
    for (const std::string& text : texts) {
        Textfield* line = Textfield::create(text, TextStyle(64, {11, 28, 46}), TextStroke(0), {kWidth, 0});
        // The first text may be larger than those after it, which stay at 0.6 or less.
        line->fitInto({kWidth, 250}, lines.empty() ? kLargest : 0.6f);
        height += line->boundingBox().size.height + kGap;
        lines.push_back(line);
    }
    if (_bubble) _bubble->removeFromParent();
    _bubble = ComicBubble::create("spinthewheel_bubble", "spinthewheel_bubble_arrow", ComicBubble::ArrowBottom, {kWidth, height}, kPadding);
    // Half the height and the padding are added so that the lower edge stays at 96 and the bubble
    // grows upwards: a height of 180 puts its middle at 226.
    _bubble->setPosition(kPartnerX, kBottom + height / 2 + kPadding);
    getIllustration()->getFront()->addChild(_bubble);
    // Laid out from the top down: at a height of 180, lines of 100 and 60 have their middles at 40
    // and -60.
    float top = height / 2;
    for (Textfield* line : lines) {
        const float lineHeight = line->boundingBox().size.height;
        line->setPositionY(top - lineHeight / 2);
        _bubble->addChild(line);
        top -= lineHeight + kGap;
    }
}

void WheelOfFortunePopup::_setButton(const char* textKey) {
    const std::string title = TextManager::toUpperCase(TextManager::getText(textKey));
    ControlButton* button = ControlButton::createColoredWithTitle(title, kButtonGreen, {400, 150}, this, &WheelOfFortunePopup::_onButton);
    button->setTouchPriority(-128);
    getButtons()->setButton(button, 1);
}

// --- the prize

// From now on it is his, also when the program ends; until then the wheel is still to come.
void WheelOfFortunePopup::onOpenAnimationDone() {
    Player::getInstance()->saveTogether([this] {
        // A refused link promises nothing, but the popup's own step still follows.
        if (!_isOff()) Player::getInstance()->promiseReward(_prize);
        ComposedPopup::onOpenAnimationDone();
    });
}

void WheelOfFortunePopup::_onButton() {
    // The one button has two tasks: it closes the popup when there is nothing to win or all is
    // over, and stops the wheel otherwise.
    if (_isOff() || _isStopped) return close();
    // Stays disabled while the wheel brakes and the prize flies; then _setButton puts a new one in
    // its place.
    getButtons()->getButton()->setEnabled(false);
    _say({TextManager::getText("VR_TEXT_REWARD_WOF_TURNING"), TextManager::getText("VR_TEXT_REWARD_WOF_WAIT")});
    _wheel->stopAt(_slot, [this] { _onStopped(); });
}

void WheelOfFortunePopup::_givePrize() {
    Player::getInstance()->saveTogether([this] {
        Player::getInstance()->grantReward(&_prize);
        Player::getInstance()->saveGameState();
    });
}

void WheelOfFortunePopup::_onStopped() {
    // Granted and saved before the show begins, so the prize doesn't depend on the flight coming
    // to its end.
    _givePrize();
    _say({TextManager::getText("VR_TEXT_REWARD_WOF_CONGRATS")});
    SoundManager::getInstance()->playEffect("ho/ho_clue");
    _presentPrize();
}

// It leaves its slot for the middle, where the wheel fades.
void WheelOfFortunePopup::_presentPrize() {
    // kPop is the length of the two scalings below, 0.2 + 0.3, and has to change with them. The
    // wheel starts to fade at 0.8 seconds, just as the icon sets out, and the name appears at 1.5,
    // when it lands.
    constexpr float kPop = 0.5f, kPause = 0.3f, kFlight = 0.7f;
    CCSprite* icon = _wheel->takeIcon(_slot);
    // The slot shows a card in general; what flies out is the picture of the card that was won.
    if (_prize.type == "lucky_card") {
        const std::string frame = "icon_card_" + std::to_string(_prize.cardId);
        icon->setDisplayFrame(CCSpriteFrameCache::sharedSpriteFrameCache()->spriteFrameByName(frame));
    }
    // takeIcon has already worked the wheel's scale in, so the sizes below are multiples of what
    // is seen on the wheel.
    const float scale = icon->getScale();
    icon->runAction(CCSequence::create(
        CCEaseSineOut::create(CCScaleTo::create(0.2f, 1.5f * scale)), CCEaseSineIn::create(CCScaleTo::create(0.3f, scale)),
        CCDelayTime::create(kPause),
        CCSpawn::create(CCEaseSineOut::create(CCRotateTo::create(kFlight, 0)), CCEaseSineOut::create(CCMoveTo::create(kFlight, kMiddle)),
                        CCEaseSineOut::create(CCScaleTo::create(kFlight, 2.6f * scale))),
        CCCallFunc::create([this](CCNode*) {
            // Set only now, so that the button closes the popup after the flight and not during
            // it.
            _isStopped = true;
            _setButton("VR_BtnPlay");
        })));
    utils::callAfterDelay(_wheel, &WheelOfFortune::fadeOut, kPop + kPause);

    CCNode* picture = getIllustration()->getFront();
    addPrizeLight(addGroup(picture, kMiddle, 1), "dailyspin_shine", 3, "spinthewheel_particle_star");
    PopupTitle* name = PopupTitle::create(describeReward(_prize));
    name->fit({560, 100}, 1.2f);
    name->setPosition(kMiddle - CCPoint(0, 290));
    // Keeps the name out of sight until its delay is over.
    name->setScale(0);
    name->runAction(CCSequence::create(CCDelayTime::create(kPop + kPause + kFlight), CCEaseBackOut::create(CCScaleTo::create(0.3f, 1))));
    picture->addChild(name, 3);
}

}  // namespace vorlane
