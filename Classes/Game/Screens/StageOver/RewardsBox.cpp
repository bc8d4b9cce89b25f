/*
 * Shows the experience and coins side by side and adds the bonus of a happy hour to the item whose
 * kind it matches. The happy hour is looked up once in create() and then decides what _addItem()
 * passes on and whether playXpBonus() does anything. The coins can be replaced later by
 * addCoinsItem(), whose animation leads into their bonus; finishBonus() cuts all this short.
 */
#include "Screens/StageOver/RewardsBox.h"

#include "Case/CurrentCity.h"
#include "Managers/Rewards/HappyHourManager.h"
#include "Popups/Rewards/RewardItem.h"
#include "Shader/brightSprites.h"
#include "Text/Language.h"
#include "Text/TextManager.h"
#include "Widget/parts.h"
#include "cocos2d/actions/CCComposedActions.h"
#include "cocos2d/actions/CCEaseActions.h"
#include "cocos2d/actions/CCInstantActions.h"
#include "cocos2d/actions/CCMotionActions.h"

namespace vorlane {

namespace {

constexpr const char *kXpKind = "xp_earned", *kCoinsKind = "coins_earned";

}  // namespace

RewardsBox* RewardsBox::create(int xp, int coins) {
    auto* box = autoreleased(new RewardsBox);
    if (!box->init(TextManager::getText("TitleRewardScreen"))) return nullptr;
    addSprite(box, "score_line", {0, 150});
    for (const float x : {-245.0f, 245.0f}) addPanel(box, "score_well", CCSize(410, 88), {x, 0}, CCRect(40, 40, 8, 8));
    // Must be set before the first _addItem(), which reads it. Null when no happy hour is active.
    box->_happyHour = HappyHourManager::getInstance()->getActiveHappyHour(CurrentCity::getInstance()->getCurrentCaseId());
    // The wells begin at -450 and 40; both items stand 100 further right, at -350 and 140.
    box->_xpItem = box->_addItem("score_xpmedal", "RewardXp", xp, {22, 154, 244}, kXpKind, -350);
    box->addCoinsItem(coins, false);
    return box;
}

RewardItem* RewardsBox::_addItem(const std::string& icon, const std::string& titleKey, int amount, const ccColor3B& color, const std::string& kind,
                                 float x) {
    // A happy hour has a single kind, so at most one of the two items gets it.
    const bool hasBonus = _happyHour && _happyHour->kind == kind;
    const std::string title = isRussianLanguage() ? "" : TextManager::getText(titleKey);
    RewardItem* item = RewardItem::create(icon, title, amount, color, hasBonus ? _happyHour : nullptr);
    item->setPosition(x, 0);
    addChild(item);
    return item;
}

void RewardsBox::addCoinsItem(int coins, bool animated) {
    if (_coinsItem) _coinsItem->removeFromParent();
    _coinsItem = _addItem("score_goldcoin", "RewardCoins", coins, {244, 179, 15}, kCoinsKind, 140);
    if (!animated) return;
    _coinsItem->setScale(1.3f);
    // The bonus waits for the second in which the item shrinks back from 1.3 to 1.
    _coinsItem->runAction(CCSequence::create(CCEaseOut::create(CCScaleTo::create(1, 1), 2), CCCallFunc::create(_coinsItem, &RewardItem::playAppear)));
    BrightSprite* flash = createBrightSprite("score_goldcoin");
    flash->setBrightness(5);
    flash->setScale(1.2f);
    flash->setAnchorPoint({0, 0.5f});
    flash->setPosition(_coinsItem->getIconPosition());
    flash->runAction(CCSequence::create(CCFadeOut::create(0.2f), CCRemoveSelf::create()));
    // A child of the item, so it shrinks with the coin and goes away with it if the item is
    // replaced.
    _coinsItem->addChild(flash);
}

bool RewardsBox::hasCoinsBonus() const { return _happyHour && _happyHour->kind == kCoinsKind; }

void RewardsBox::playXpBonus() {
    if (_happyHour && _happyHour->kind == kXpKind) _xpItem->playAppear();
}

void RewardsBox::finishBonus() {
    // Before stopAppear(), or the sequence of addCoinsItem() could still start the bonus
    // afterwards. It may stop between 1.3 and 1, so the scale is set by hand.
    _coinsItem->stopAllActions();
    _coinsItem->setScale(1);
    for (RewardItem* item : {_xpItem, _coinsItem}) item->stopAppear();
}

// Taken through the item's own transform, so it shifts while the item is still shrinking.
CCPoint RewardsBox::getCoinsPosition() const { return _coinsItem->convertToWorldSpace(_coinsItem->getIconPosition()); }

}  // namespace vorlane
