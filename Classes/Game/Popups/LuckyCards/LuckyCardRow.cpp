#include "Popups/LuckyCards/LuckyCardRow.h"

#include "Effect/ShineParticleEmitter.h"
#include "Font/Textfield.h"
#include "Managers/Rewards/BoosterManager.h"
#include "Managers/Rewards/TrophyManager.h"
#include "Player/Player.h"
#include "Popups/LuckyCards/LuckyCard.h"
#include "Text/TextManager.h"
#include "Util/utils.h"
#include "Widget/AssetManager.h"
#include "Widget/ControlButton.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

constexpr float kFirstCardX = -750, kCardStep = 160;
constexpr float kArrowX = 60, kPrizeX = 240, kButtonX = 650;
constexpr int kTouchPriority = -20;

}  // namespace

LuckyCardRow* LuckyCardRow::create(int firstCard, const RewardItemData& prize, std::function<void()> traded) {
    auto* row = autoreleased(new LuckyCardRow(firstCard, prize, std::move(traded)));
    row->_buildCards();
    row->_showArrow(row->_isComplete());
    row->_buildPrize();
    row->_buildButton();
    row->refresh();
    return row;
}

bool LuckyCardRow::_isComplete() const {
    for (int card = _firstCard; card < _firstCard + kCards; ++card) {
        if (Player::getInstance()->getDeckCardCount(card) < 1) return false;
    }
    return true;
}

bool LuckyCardRow::_isBooster() const { return _prize.type.find("booster_") == 0; }

// --- building

void LuckyCardRow::_buildCards() {
    for (int i = 0; i < kCards; ++i) {
        const int id = _firstCard + kCards - 1 - i;
        LuckyCard* card = LuckyCard::create(id, Player::getInstance()->getDeckCardCount(id));
        card->setPosition(kFirstCardX + kCardStep * static_cast<float>(i), 0);
        addChild(card);
        _cards.push_back(card);
    }
}

void LuckyCardRow::_showArrow(bool complete) {
    if (_arrow) _arrow->removeFromParent();
    _arrow = AssetManager::getInstance()->createSprite(complete ? "lucky_card_arrow_on" : "lucky_card_arrow_off");
    if (!_arrow) return;
    _arrow->setPositionX(kArrowX);
    addChild(_arrow);
}

void LuckyCardRow::_buildPrize() {
    _icon = AssetManager::getInstance()->createSprite("lucky_card_reward_" + _prize.type);
    if (!_icon) return;
    if (_isComplete()) _startShine();
    else _icon->setOpacity(127);
    _icon->setPositionX(kPrizeX);
    addChild(_icon);
    if (_prize.quantity < 2) return;
    Textfield* count = Textfield::create("x" + std::to_string(_prize.quantity), TextStyle(0, 64), TextStroke(4));
    if (!count) return;
    count->setPosition(kPrizeX + 80, -70);
    addChild(count);
}

void LuckyCardRow::_startShine() {
    _shine = AssetManager::getInstance()->createSprite("lucky_card_shine_xp");
    if (_shine) {
        _shine->setPositionX(kPrizeX);
        _shine->runAction(CCRepeatForever::create(CCRotateBy::create(2, 90)));
        addChild(_shine);
    }
    const std::string art = utils::getPvrPath(utils::getCityResourcePath("data/app/ui/popup/luckyCard/lucky_card_popup"));
    _sparkles = ShineParticleEmitter::create(art, "lucky_card_particle", 100, 100, 0.3f, 1);
    if (!_sparkles) return;
    _sparkles->setPosition(kPrizeX, 0);
    _sparkles->start();
    addChild(_sparkles, 1);
}

void LuckyCardRow::_buildButton() {
    const std::string title = TextManager::toUpperCase(TextManager::getText("BtnTrade"));
    _button = ControlButton::createColoredWithTitle(title, kButtonGreen, {350, 130}, this, &LuckyCardRow::_onTrade);
    _button->setTouchPriority(kTouchPriority);
    _button->setPosition(kButtonX, 0);
    addChild(_button);
    if (!_isBooster()) return;
    TextStyle style(0, 64);
    const std::string level = std::to_string(BoosterManager::getInstance()->getUnlockLevel());
    _lockedText = Textfield::create(TextManager::getTextWithArgs("BoosterUnlockAt", {level}), style, TextStroke(3), {700, 0});
    if (!_lockedText) return;
    _lockedText->setScale(utils::getNodeFitScaleCapped(_lockedText, {450, 200}, 1));
    _lockedText->setPosition(kButtonX, 0);
    addChild(_lockedText);
}

// --- trading

void LuckyCardRow::refresh() {
    const bool isLocked = _isBooster() && !BoosterManager::getInstance()->areBoostersUnlocked();
    _button->setEnabled(_isComplete());
    _button->setVisible(!isLocked);
    if (_lockedText) _lockedText->setVisible(isLocked);
}

void LuckyCardRow::_onTrade(CCObject*, unsigned) {
    if (!_isComplete()) return;
    Player* player = Player::getInstance();
    for (int card = _firstCard; card < _firstCard + kCards; ++card) player->addDeckCards(card, -1);
    for (LuckyCard* card : _cards) card->removeOne();
    if (!_isComplete()) _dim();
    TrophyManager::getInstance()->addLuckyCardTrade();
    RewardItemData prize = _prize;
    player->grantReward(&prize);
    player->saveGameState();
    _announce();
    refresh();
    _traded();
}

void LuckyCardRow::_dim() {
    _showArrow(false);
    if (_icon) _icon->setOpacity(127);
    if (_shine) _shine->removeFromParent();
    if (_sparkles) _sparkles->removeFromParent();
    _shine = nullptr;
    _sparkles = nullptr;
}

void LuckyCardRow::_announce() {
    const std::string quantity = std::to_string(_prize.quantity);
    const std::string text = TextManager::getTextWithArgs(_isBooster() ? "NotifRewardBooster" : "NotifRewardXP", {quantity});
    Textfield* notice = Textfield::createWithGradient(text, TextStyle(0, 64), TextStroke(4), 8);
    if (!notice) return;
    notice->setScale(utils::getNodeFitScaleCapped(notice, {450, 100}, 1));
    notice->setPosition(kButtonX, 60);
    notice->runAction(CCSequence::create(CCEaseSineOut::create(CCMoveBy::create(1, {0, 50})), CCFadeOut::create(0.5f), CCRemoveSelf::create()));
    addChild(notice, 2);
}

}  // namespace vorlane
