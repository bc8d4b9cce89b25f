/*
 * Lays out one reward around its amount, which stays in place while the plus and icon stand to its
 * left and the caption to its right. With a happy hour the line starts at the amount before the
 * multiplication. playAppear() then moves the flag up and counts, and stopAppear() sets the final
 * state, either when the flag arrives or when it is called earlier.
 */
#include "Popups/Rewards/RewardItem.h"

#include "Font/Textfield.h"
#include "Managers/Rewards/HappyHourManager.h"
#include "Text/Language.h"
#include "Widget/parts.h"
#include "cocos2d/actions/CCColorActions.h"
#include "cocos2d/actions/CCComposedActions.h"
#include "cocos2d/actions/CCEaseActions.h"
#include "cocos2d/actions/CCInstantActions.h"
#include "cocos2d/actions/CCMotionActions.h"
#include "cocos2d/nodes/CCSprite.h"

namespace vorlane {

namespace {

constexpr float kAppearTime = 1.5f;
constexpr float kSmallText = 0.6f;

float getWidth(CCNode* node) { return node->boundingBox().size.width; }

}  // namespace

RewardItem* RewardItem::create(const std::string& iconFrame, const std::string& caption, int amount, const ccColor3B& color,
                               const HappyHourInfo* happyHour) {
    auto* item = autoreleased(new RewardItem);
    item->_amount = amount;
    // The amount passed in already holds the multiplication: 300 with a value of 3 starts at 100.
    // The division drops fractions, and a value of 0 starts at 0 instead of dividing by it.
    if (happyHour) item->_startAmount = happyHour->value == 0 ? 0 : amount / happyHour->value;
    item->_build(iconFrame, caption, color);
    if (!happyHour) return item;
    item->_buildFlag(*happyHour);
    item->setAmountText(item->_startAmount);  // the rest comes with the flag
    return item;
}

// --- building

Textfield* RewardItem::_addText(const std::string& text, float fontSize, const ccColor3B& color) {
    Textfield* field = Textfield::create(text, TextStyle(fontSize, color), TextStroke{});
    field->setAnchorPoint(CCPoint(0, 0.5f));
    addChild(field);
    return field;
}

void RewardItem::_build(const std::string& iconFrame, const std::string& caption, const ccColor3B& color) {
    _plus = _addText("+", 64, color);
    _plus->setScale(kSmallText);
    _caption = _addText(caption, 64, color);
    _caption->setScale(kSmallText);
    // Must come before the icon, because this is what places the plus that the icon is measured
    // from.
    setAmountText(_amount);
    _icon = addSprite(this, iconFrame);
    _icon->setScale(1.2f);
    _icon->setAnchorPoint(CCPoint(0, 0.5f));
    _icon->setPosition(_plus->getPositionX() - getWidth(_icon) + 5, 7);
}

void RewardItem::setAmountText(int value) {
    // Each value gets a new text field, so the neighbours have to be placed again for its width.
    if (_amountText) _amountText->removeFromParent();
    _amountText = _addText(std::to_string(value), isLanguage("zh_CN") ? 58 : 64, ccWHITE);
    _placeTexts();
}

void RewardItem::_placeTexts() {
    const float x = _amountText->getPositionX();
    // Example: with the amount at x 0 and 100 wide, and a plus 30 wide, the plus goes to -40 and
    // the caption to 118, or to 106 in Chinese.
    _plus->setPosition(x - getWidth(_plus) - 10, -5);
    _caption->setPosition(x + getWidth(_amountText) + (isLanguage("zh_CN") ? 6 : 18), -5);
}

void RewardItem::_buildFlag(const HappyHourInfo& happyHour) {
    HappyHourManager::getInstance()->retainArt();
    _flag = addGroup(this, CCPointZero, 1);
    addSprite(_flag, "score_happyhour_flag", {0, -20})->setColor(happyHour.getThemeColor());
    CCNode* icon = happyHour.createIcon();
    icon->setScale(0.5f);
    _flag->addChild(icon);
    _flag->setContentSize(icon->getContentSize());
    HappyHourManager::getInstance()->releaseArt();

    const CCSize amount = _amountText->boundingBox().size;
    const CCPoint start = getAmountPosition() + CCPoint(amount.width / 2 + 20, 0);
    // Measured while the full amount is shown. If that is 120 by 60 and the flag 50 high, the flag
    // starts 80 to the right of the amount's position and ends 85 higher.
    _flagPlace = start + CCPoint(0, amount.height / 2 + _flag->getContentSize().height / 2 + 30);
    _flag->setPosition(start);
    _flag->setOpacity(0);
}

CCPoint RewardItem::getAmountPosition() const { return _amountText->getPosition(); }

CCPoint RewardItem::getIconPosition() const { return _icon->getPosition(); }

// --- appearing

void RewardItem::playAppear() {
    if (!_flag) return;
    _elapsed = 0;
    _flag->runAction(CCSequence::create(
        CCSpawn::create(CCEaseSineOut::create(CCMoveTo::create(kAppearTime, _flagPlace)), CCEaseSineOut::create(CCFadeIn::create(kAppearTime))),
        CCCallFunc::create(this, &RewardItem::stopAppear)));
    scheduleUpdate();
}

void RewardItem::update(float dt) {
    _elapsed += dt;
    // The last step is left to stopAppear(), which sets the exact amount. Before that it grows
    // evenly: from 100 to 300, after 0.75 of 1.5 seconds, it shows 200.
    if (_elapsed >= kAppearTime) return;
    setAmountText(static_cast<int>(static_cast<float>(_startAmount) + _elapsed * static_cast<float>(_amount - _startAmount) / kAppearTime));
}

// Can be called at any moment, also twice, as it only sets the end state and stops what is
// running.
void RewardItem::stopAppear() {
    if (!_flag) return;
    _flag->stopAllActions();
    _flag->setOpacity(255);
    _flag->setPosition(_flagPlace);
    unscheduleUpdate();
    setAmountText(_amount);
}

}  // namespace vorlane
