/*
 * Builds one box for a booster and runs the purchase of another piece from it. Stock, price and
 * availability are read from the manager once, at creation; after that only a confirmed purchase
 * changes the stock shown. A happy hour found while building swaps the counters and the plus
 * button for a flag and an infinity sign. The plus button asks the delegate, which has to answer
 * through confirmPurchase before its callback returns. Taps on the picture also go to the
 * delegate, and the chosen state comes back through highlight.
 */
#include "Screens/Stage/Bars/BoosterBox.h"

#include "Case/CurrentCity.h"
#include "Font/Textfield.h"
#include "Managers/Rewards/BoosterManager.h"
#include "Managers/Rewards/HappyHourManager.h"
#include "Sound/SoundManager.h"
#include "Text/TextManager.h"
#include "Widget/ControlButton.h"
#include "Widget/Tooltip.h"
#include "Widget/parts.h"
#include "cocos2d/actions/CCColorActions.h"
#include "cocos2d/actions/CCComposedActions.h"
#include "cocos2d/actions/CCInstantActions.h"
#include "cocos2d/actions/CCMotionActions.h"
#include "cocos2d/nodes/CCSprite.h"

namespace vorlane {

namespace {

constexpr float kFadeTime = 0.15f;
constexpr float kStockScale = 1.2f;
constexpr float kGreyContrast = 0.4f;
constexpr const char* kTooltipId = "boosters";

Textfield* createText(const std::string& text, float scale) {
    Textfield* field = Textfield::create(text, TextStyle(), TextStroke(3));
    field->setScale(scale);
    return field;
}

// Of hint and combo only.
const HappyHourInfo* getHappyHour(int boosterId) {
    const HappyHourInfo* event = HappyHourManager::getInstance()->getActiveHappyHour(CurrentCity::getInstance()->getCurrentCaseId());
    const std::string kind = boosterId == 2 ? "booster_hint" : boosterId == 3 ? "booster_combo" : "";
    return event && event->kind == kind ? event : nullptr;
}

}  // namespace

// Forced availability wins over the manager's answer, which then isn't even asked for. The price
// stays as read here for the life of the box.
BoosterBox::BoosterBox(int boosterId, const std::string& iconFrame, const std::string& titleKey, const std::string& textKey, bool forceAvailable)
    : _id(boosterId),
      _iconFrame(iconFrame),
      _titleKey(titleKey),
      _textKey(textKey),
      _stock(BoosterManager::getInstance()->getStock(boosterId)),
      _price(BoosterManager::getInstance()->getPrice(boosterId)),
      _isAvailable(forceAvailable || BoosterManager::getInstance()->isAvailable(boosterId)) {}

BoosterBox* BoosterBox::create(int boosterId, const std::string& iconFrame, const std::string& titleKey, const std::string& textKey,
                               bool forceAvailable) {
    auto* box = autoreleased(new BoosterBox(boosterId, iconFrame, titleKey, textKey, forceAvailable));
    box->_build();
    return box;
}

// --- building

void BoosterBox::_build() {
    // The event is looked up only here, so a box that is already built doesn't change when a happy
    // hour begins or ends.
    const HappyHourInfo* event = getHappyHour(_id);
    _isHappyHour = event != nullptr;
    _background = ControlButton::createWithFrame(event ? "booster_happyhour_bg" : "booster_bg", this, &BoosterBox::_onTapped);
    _background->setGreyContrast(kGreyContrast);
    _background->setPressBrightness(1.15f);
    // Choosing the booster has a sound of its own, played by highlight.
    _background->setClickSoundEnabled(false);
    // One handler gets the touch and its three possible ends, so the tooltip is let go however the
    // finger leaves.
    _background->addTargetWithActionForControlEvents(
        this, &BoosterBox::_onHeld, CCControlEventTouchDown | CCControlEventTouchUpInside | CCControlEventTouchUpOutside | CCControlEventTouchCancel);
    // The flag, counters, plus button and text below all measure from this size, so it must be set
    // before they are built. They lie around the origin: half the height is the upper edge.
    setContentSize(_background->getContentSize());
    addChild(_background);
    if (_isAvailable) {
        _glow = addSprite(this, "booster_active");
        // Without stock the glow is there but transparent, so that confirmPurchase can fade it in
        // after the first piece is bought.
        _glow->setOpacity(_stock > 0 && !event ? 255 : 0);
        _over = addSprite(this, "booster_over");
        _over->setOpacity(0);
    }
    _icon = addSprite(this, _iconFrame, {0, 26});
    // In a happy hour the counter and maximum nodes stay null. No plus button is built either, so
    // nothing calls _showMaximum, which needs both of them.
    if (event) _buildFlag(*event);
    else _buildCounters();
    if (!event) _buildPlusButton();
    _background->setEnabled(_isAvailable);
    // Comes last, because the grey shader reaches only the children that exist by then.
    if (!_isAvailable) _buildUnavailableText();
}

void BoosterBox::_buildFlag(const HappyHourInfo& event) {
    CCSprite* flag = addSprite(this, "booster_happyhour_flag", {0, getContentSize().height / 2 - 14}, 1);
    flag->setColor(event.getThemeColor());
    const std::string title = TextManager::toUpperCase(TextManager::getText("SpecialEventTitle"));
    Textfield* text = Textfield::createWithGradient(title, TextStyle(), TextStroke(3), 16);
    text->fitInto(CCSize(flag->getContentSize().width * 0.8f, 60), 1.2f);
    text->setPosition(flag->getContentSize().width / 2, flag->getContentSize().height / 2 + 3);
    flag->addChild(text);
    addSprite(this, "booster_happyhour_infinite", {0, -getContentSize().height / 2 + 50}, 1);
}

void BoosterBox::_buildPlusButton() {
    const CCPoint place(72, -getContentSize().height / 2 + 48);
    ControlButton* plus = ControlButton::createColoredWithTitle("+", kButtonGreen, CCSize(108, 96), this, &BoosterBox::_onPlusPressed);
    plus->setDecides();
    plus->setGreyContrast(kGreyContrast);
    plus->setPosition(place);
    // A negative price means that the booster can't be bought: the button stays, but disabled, and
    // the coin and price below are left out.
    plus->setEnabled(_isAvailable && _price >= 0);
    addChild(plus, 2);
    if (_price < 0) return;
    CCSprite* coin = addSprite(this, "booster_coin", place - CCPoint(168, 0), 2);
    Textfield* price = createText(std::to_string(_price), 1.3f);
    // Anchored at its left edge, the number grows away from the coin, however many digits it has.
    price->setAnchorPoint(CCPoint(0, 0.5f));
    price->setPosition(coin->getPosition() + CCPoint(coin->getContentSize().width / 2 + 4, 0));
    addChild(price, 2);
}

void BoosterBox::_buildCounters() {
    const CCPoint corner(getContentSize().width / 2 - 48, getContentSize().height / 2 - 30);
    _counter = addSprite(this, "booster_counter_blue", corner, 1);
    _maximum = addSprite(this, "booster_counter_red", corner, 1);
    const CCSize size = _maximum->getContentSize();
    Textfield* text = createText(TextManager::getText("BoostersMax"), 1);
    text->fitInto(CCSize(size.width - 16, size.height), 0.9f);
    text->setPosition(size.width / 2, size.height / 2);
    _maximum->addChild(text);
    // Both badges sit in the same corner, so one must be hidden from the start.
    _showMaximum(false);
    _showStock(false);
}

void BoosterBox::_buildUnavailableText() {
    setGreyContrast(kGreyContrast);
    // The text is added after this call and so keeps its own shader, readable above the grey box.
    setShaderProgramRecursive(this, getShaderGrey());
    const CCSize room(getContentSize().width - 44, 130);
    addText(this, TextManager::getText("BoosterUnavailablePuzzle"), TextStyle(), TextStroke(3), CCPointZero, room, 1.2f)->setZOrder(3);
}

// --- stock

void BoosterBox::_showStock(bool animated) {
    // There is no counter in a happy hour. Otherwise the label is made anew for each number, and
    // after a purchase it shrinks from 1.8 to its usual 1.2.
    if (!_counter) return;
    if (_stockLabel) _stockLabel->removeFromParent();
    _stockLabel = createText(std::to_string(_stock), kStockScale);
    _stockLabel->setPosition(_counter->getContentSize().width / 2, _counter->getContentSize().height / 2);
    _counter->addChild(_stockLabel);
    if (!animated) return;
    _stockLabel->setScale(1.8f);
    _stockLabel->runAction(CCScaleTo::create(0.3f, kStockScale));
}

void BoosterBox::_showMaximum(bool on) {
    _maximum->setVisible(on);
    _counter->setVisible(!on);
}

void BoosterBox::_onPlusPressed() {
    // With a maximum of 5 and a stock of 4, the request goes out; at 5 the red badge appears
    // instead and the delegate isn't asked.
    if (_stock + _pending < BoosterManager::getInstance()->getMaxStock()) {
        // The count must go up before the call, since confirmPurchase does nothing without a
        // pending piece. For the same reason an answer given after the delegate has returned is
        // ignored.
        ++_pending;
        if (_delegate) _delegate->onBoosterAdded(this);
        _pending = 0;  // also when the player couldn't pay
        return;
    }
    _showMaximum(true);
    // A second press within the second restarts the wait, so the badge goes one second after the
    // last press. The label and the glow run their actions on their own nodes and aren't stopped
    // by this.
    stopAllActions();
    runAction(CCSequence::create(CCDelayTime::create(1), CCCallFunc::create([this](CCNode*) { _showMaximum(false); })));
}

void BoosterBox::confirmPurchase() {
    // Moves one piece from pending to stock, and so adds nothing that wasn't asked for by the plus
    // button.
    if (_pending <= 0) return;
    ++_stock;
    --_pending;
    _showStock(true);
    // An unavailable box has no glow, and a visible one is already lit. Fade and sound therefore
    // belong to a glow that was still dark.
    if (!_glow || _glow->getOpacity() > 0) return;
    _glow->runAction(CCFadeTo::create(kFadeTime, 255));
    SoundManager::getInstance()->playEffect("common/ui_mouseover");
}

// --- looks

void BoosterBox::_onTapped() {
    if (_delegate) _delegate->onBoosterTapped(this);
}

void BoosterBox::_onHeld(CCObject*, unsigned event) {
    // The other events that are registered for this handler all end the touch.
    if (event == CCControlEventTouchDown) showTooltip();
    else TooltipManager::getInstance()->releaseTooltipFor(this);
}

void BoosterBox::highlight(bool on) {
    // An unavailable box has no such sprite and so never counts as highlighted. Repeating the
    // present state does nothing, which also keeps the sound from playing twice.
    if (!_over || _isHighlighted == on) return;
    _isHighlighted = on;
    // Quick changes would otherwise leave two fades pulling at the same opacity.
    _over->stopAllActions();
    _over->runAction(CCFadeTo::create(kFadeTime, on ? 255 : 0));
    if (on) SoundManager::getInstance()->playEffect("common/ui_mouseover");
}

void BoosterBox::showTooltip() {
    const std::string text = TextManager::getText(_titleKey) + "\n" + TextManager::getText(_textKey);
    Tooltip::createWithId(this, text, 35, convertToWorldSpace(CCPoint(0, getContentSize().height / 2)), kTooltipId, Tooltip::Basic, Tooltip::Above);
}

// Adding the two positions is right only while the box is neither scaled nor turned.
CCPoint BoosterBox::getIconPosition() const { return getPosition() + _icon->getPosition(); }

}  // namespace vorlane
