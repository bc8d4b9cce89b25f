#include "Popups/Pets/LuckyFindPopup.h"

#include "Font/Textfield.h"
#include "Managers/Pets/PetManager.h"
#include "Managers/Rewards/RewardItemData.h"
#include "Managers/Rewards/TrophyManager.h"
#include "Player/Player.h"
#include "Popups/Pets/LuckyFindPopupCard.h"
#include "Sound/SoundManager.h"
#include "Text/TextManager.h"
#include "Util/utils.h"
#include "Widget/AssetManager.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

constexpr float kLookTime = 0.4f;  // for each icon
constexpr int kLooks = 6;
constexpr CCPoint kFindPlace{180, 10};
constexpr const char* kIcons[] = {"coin", "card", "xp", "energy", "orangejuice", "chips", "burger", "score"};
constexpr const char* kTypes[] = {"coins", "lucky_card", "xp", "energy", "food_0", "food_1", "food_2", ""};

}  // namespace

LuckyFindPopup* LuckyFindPopup::create(const PetReward& reward) { return autoreleased(new LuckyFindPopup(reward)); }

LuckyFindPopup::LuckyFindPopup(const PetReward& reward)
    : PetPopup(PetManager::getInstance()->getEquippedPet(), Player::getInstance()->getEquippedPetLevel()), _reward(reward) {
    const bool isCards = reward.kind == PetReward::Card;
    if (!isCards) _finds.push_back({kTypes[reward.kind], reward.quantity});
    for (int i = 0; isCards && i < reward.quantity; ++i) _finds.push_back({kTypes[reward.kind], 1});
    Player::getInstance()->saveTogether([this] {
        for (const RewardItemData& find : _finds) Player::getInstance()->promiseReward(find);
    });
}

std::vector<std::string> LuckyFindPopup::getResourceNames() { return {"pets/ho_clue_digdog01", "ho/ho_clue"}; }

void LuckyFindPopup::buildContent() {
    addPicture("PetShopRewardFoundTitle");
    getPetNode()->setPositionX(-190);
    addText(TextManager::getTextWithArgs("PetShopRewardSearchingMessage", {getPet()->getName()}));
    addButtons(nullptr, 20, 10);
}

// --- it searches

// Who closed it now would lose the find.
void LuckyFindPopup::playOpenAnimation() {
    PetPopup::playOpenAnimation();
    disableButtons();
}

void LuckyFindPopup::onOpenAnimationDone() {
    PetPopup::onOpenAnimationDone();
    disableButtons();
    SoundManager::getInstance()->playEffect("pets/ho_clue_digdog01");
    getPetNode()->runAction(CCRepeat::create(CCJumpBy::create(kLookTime, CCPointZero, 30, 1), kLooks));
    CCAction* look = CCSequence::create(CCCallFunc::create([this](CCNode*) { _showNextIcon(); }), CCDelayTime::create(kLookTime));
    runAction(CCSequence::create(CCRepeat::create(look, kLooks), CCCallFunc::create([this](CCNode*) { _reveal(); })));
}

void LuckyFindPopup::_showNextIcon() {
    const std::vector<PetReward>& rewards = getPet()->getRewards();
    _showIcon(rewards[_shown++ % rewards.size()].kind);
}

CCSprite* LuckyFindPopup::_showIcon(int kind) {
    if (_icon) _icon->removeFromParent();
    _icon = AssetManager::getInstance()->createSprite(std::string("petshop_") + kIcons[kind]);
    if (!_icon) return nullptr;
    _icon->setScale(utils::getNodeFitScale(_icon, {200, 200}));
    getIllustration()->addNode(_icon, kFindPlace, 2, false);
    return _icon;
}

// --- and finds

void LuckyFindPopup::_reveal() {
    _give();
    getPet()->playSound();
    const std::string found = _reward.getTitle() + " x " + _reward.getQuantityText();
    getDescription()->setText(TextManager::getTextWithArgs("PetShopRewardFoundMessage2", {getPet()->getName(), found}), 1010, 0, true);
    if (_reward.kind != PetReward::Card) {
        if (CCSprite* icon = _showIcon(_reward.kind)) {
            const float scale = icon->getScale();
            icon->runAction(CCSequence::create(CCScaleTo::create(0.2f, 1.4f * scale), CCScaleTo::create(0.3f, scale)));
        }
    } else {
        _showCards();
    }
    enableButtons();
}

void LuckyFindPopup::_give() {
    if (_finds.empty() || _finds.front().granted) return;
    Player* player = Player::getInstance();
    player->saveTogether([&] {
        TrophyManager::getInstance()->addLuckyFind();
        for (RewardItemData& find : _finds) player->grantReward(&find);
        player->saveGameState();
    });
    player->showLevelUpPopups(nullptr, true, false);  // behind this one, when the find brought a level
}

// They lie side by side, and turn over.
void LuckyFindPopup::_showCards() {
    constexpr float kStep = 90;
    if (_icon) _icon->removeFromParent();
    _icon = nullptr;
    float x = -kStep * static_cast<float>(_finds.size() - 1) / 2;
    for (const RewardItemData& find : _finds) {
        LuckyFindPopupCard* card = LuckyFindPopupCard::create(find.cardId);
        getIllustration()->addNode(card, kFindPlace + CCPoint(x, 0), 2, false);
        utils::callAfterDelay(card, &LuckyFindPopupCard::flip, 0.4f);
        x += kStep;
    }
}

}  // namespace vorlane
