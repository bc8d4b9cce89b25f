/*
 * Shows a set of cards, an arrow, the prize and a button, and trades the set when the button is
 * pressed. The player's deck decides whether the set is complete; the cards on show only mirror
 * its counts and are lowered after the deck has changed. A trade runs from the deck and the reward
 * through the row's look to the callback given at creation.
 */
#include "Popups/LuckyCards/LuckyCardRow.h"

#include "Font/Textfield.h"
#include "Managers/Rewards/BoosterManager.h"
#include "Managers/Rewards/TrophyManager.h"
#include "Managers/Rewards/rewardKinds.h"
#include "Player/Player.h"
#include "Popups/LuckyCards/LuckyCard.h"
#include "Text/TextManager.h"
#include "Widget/ControlButton.h"
#include "Widget/parts.h"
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
    // Comes last, because it uses the button and the text that _buildButton() has just made.
    row->refresh();
    return row;
}

// Asks the deck each time instead of keeping a flag, so the answer is right both before and after
// a trade. One missing card is enough for false.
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
        // The ids fall from left to right: a row that starts with card 1 shows 5, 4, 3, 2, 1, with
        // card 1 next to the arrow at x -110.
        const int id = _firstCard + kCards - 1 - i;
        LuckyCard* card = LuckyCard::create(id, Player::getInstance()->getDeckCardCount(id));
        card->setPosition(kFirstCardX + kCardStep * static_cast<float>(i), 0);
        addChild(card);
        _cards.push_back(card);
    }
}

void LuckyCardRow::_showArrow(bool complete) {
    // The arrow is replaced, not changed, so the old one has to go first or both would be seen.
    if (_arrow) _arrow->removeFromParent();
    _arrow = addSprite(this, complete ? "lucky_card_arrow_on" : "lucky_card_arrow_off", {kArrowX, 0});
}

void LuckyCardRow::_buildPrize() {
    const bool isComplete = _isComplete();
    // The light is added before the icon, so that the icon is drawn over it.
    if (isComplete) _startShine();
    _icon = addSprite(this, "lucky_card_reward_" + _prize.type, {kPrizeX, 0});
    if (!isComplete) _icon->setOpacity(127);
    if (_prize.quantity > 1) addLabel(this, std::to_string(_prize.quantity), TextStyle(64), TextStroke(4), {kPrizeX + 80, -70});
}

void LuckyCardRow::_startShine() {
    _light = addGroup(this, {kPrizeX, 0});
    addShine(_light, "lucky_card_shine_xp", CCPointZero, 8);
    addSparkles(_light, "data/app/ui/popup/luckyCard/lucky_card_popup", "lucky_card_particle", CCPointZero, 100, 100);
}

void LuckyCardRow::_buildButton() {
    const std::string title = TextManager::toUpperCase(TextManager::getText("BtnTrade"));
    _button = ControlButton::createColoredWithTitle(title, kButtonGreen, {350, 130}, this, &LuckyCardRow::_onTrade);
    _button->setDecides();
    _button->setTouchPriority(kTouchPriority);
    _button->setPosition(kButtonX, 0);
    addChild(_button);
    const std::string level = std::to_string(BoosterManager::getInstance()->getUnlockLevel());
    // The text shares the button's place. A booster row names the level that unlocks boosters, the
    // other row says that the gauge is full. refresh() decides which of text and button is seen.
    const std::string reason = _isBooster() ? TextManager::getTextWithArgs("BoosterUnlockAt", {level}) : TextManager::getText("GaugeMaxed");
    _uselessText = addText(this, reason, TextStyle(64), TextStroke(3), {kButtonX, 0}, {450, 200});
}

// --- trading

void LuckyCardRow::refresh() {
    // Two separate questions: an incomplete set leaves the button visible but disabled, while a
    // prize of no use hides it and shows the reason instead.
    _button->setEnabled(_isComplete());
    const bool isPrizeOfUse = Player::getInstance()->isDeckPrizeOfUse(!_isBooster());
    _button->setVisible(isPrizeOfUse);
    _uselessText->setVisible(!isPrizeOfUse);
}

void LuckyCardRow::_onTrade() {
    if (!_isComplete()) return;
    Player* player = Player::getInstance();
    // grantReward() takes a pointer to a prize that isn't const, so it gets a copy of the row's
    // own.
    RewardItemData prize = _prize;
    // Taking the cards, counting the trade and granting the prize belong together: the cards must
    // not be gone without the prize, nor the prize given with the cards still there.
    player->saveTogether([&] {
        for (int card = _firstCard; card < _firstCard + kCards; ++card) player->addDeckCards(card, -1);
        TrophyManager::getInstance()->addLuckyCardTrade();
        player->grantReward(&prize);
        player->saveGameState();
    });
    for (LuckyCard* card : _cards) card->removeOne();
    // With two of each card the set is still complete after a trade and the row stays bright. With
    // counts of 2, 1, 1, 1, 1 only one card is left, and the row dims.
    if (!_isComplete()) _dim();
    _announce();
    refresh();
    // Called last, when the row already shows the new counts and whatever the callback opens can't
    // find it half updated.
    _traded();
}

void LuckyCardRow::_dim() {
    _showArrow(false);
    _icon->setOpacity(127);
    if (_light) _light->removeFromParent();
    // Cleared so that no pointer to the removed node is left. A row that was incomplete from the
    // start has no light at all.
    _light = nullptr;
}

void LuckyCardRow::_announce() {
    TextStyle style(64);
    style.gradient = 8;
    Textfield* notice = addLabel(this, "+" + describeReward(_prize), style, TextStroke(4), {kButtonX, 60}, {450, 100});
    notice->runAction(CCSequence::create(CCEaseSineOut::create(CCMoveBy::create(1, {0, 50})), CCFadeOut::create(0.5f), CCRemoveSelf::create()));
}

}  // namespace vorlane
