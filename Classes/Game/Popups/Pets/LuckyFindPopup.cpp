/*
 * Plays a short search by the equipped pet, then hands over a reward that was settled before the
 * popup was created. The buttons are off from the opening on; once the popup is open, the pet digs
 * while icons of its possible rewards change in front of it. _reveal ends the search: it grants
 * and saves the prizes, then shows either one rising icon or a row of cards, and frees the buttons
 * a second later. On closing, waiting news is told if there were prizes.
 */
#include "Popups/Pets/LuckyFindPopup.h"

#include <algorithm>

#include "Font/Textfield.h"
#include "Managers/Pets/PetManager.h"
#include "Managers/Rewards/RewardItemData.h"
#include "Player/Player.h"
#include "Popups/Pets/LuckyFindPopupCard.h"
#include "Popups/Pets/PetFigure.h"
#include "Popups/Rewards/NewsTeller.h"
#include "Sound/SoundManager.h"
#include "Text/TextManager.h"
#include "TopBar/RewardFlight.h"
#include "Util/utils.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"
#include "gaf/GAFAnimatedObject.h"

namespace vorlane {

namespace {

// The product of these two, 0.4 * 6 = 2.4 seconds, times the digging, the dust and the change of
// icons alike; changing either keeps them together.
constexpr float kLookTime = 0.4f;  // for each icon
constexpr int kLooks = 6;
constexpr CCPoint kFindPlace{180, 10};
constexpr float kAnimalX = -190;
constexpr int kDigSounds = 5;

std::string getDigSound(int number) { return "pets/ho_clue_digdog0" + std::to_string(number); }

}  // namespace

LuckyFindPopup* LuckyFindPopup::create(const PetReward& reward) { return autoreleased(new LuckyFindPopup(reward)); }

LuckyFindPopup::LuckyFindPopup(const PetReward& reward)
    : PetPopup(PetManager::getInstance()->getEquippedPet(), Player::getInstance()->getEquippedPetLevel(), kBlue, kCloseButton | kTapOutside),
      _reward(reward),
      _finds(reward.getPrizes()) {}

std::vector<std::string> LuckyFindPopup::getResourceNames() {
    std::vector<std::string> sounds{"pets/bark_01", "pets/bark_02", "pets/bark_03", "ho/ho_clue"};
    // These are the names that onOpenAnimationDone picks from, with the same range of 1 to
    // kDigSounds. The name has a fixed 0 before the number, so it fits one digit only.
    for (int i = 1; i <= kDigSounds; ++i) sounds.push_back(getDigSound(i));
    return sounds;
}

void LuckyFindPopup::buildContent() {
    addPicture("PetShopRewardFoundTitle");
    getAnimal()->setPositionX(kAnimalX);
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
    // Done after the base's step here as in playOpenAnimation, so that the buttons are off
    // whatever that step does with them.
    disableButtons();
    SoundManager::getInstance()->playEffect(getDigSound(utils::randomInt(1, kDigSounds)));
    getAnimal()->dig(kLookTime * kLooks);
    _addDust();
    // An icon comes first and the wait after it: they change at 0, 0.4 and so on up to 2.0
    // seconds, and _reveal follows at 2.4. The actions run on the popup itself, so they don't
    // outlive the object that the lambdas capture.
    CCAction* look = CCSequence::create(CCCallFunc::create([this](CCNode*) { _showNextIcon(); }), CCDelayTime::create(kLookTime));
    runAction(CCSequence::create(CCRepeat::create(look, kLooks), CCCallFunc::create([this](CCNode*) { _reveal(); })));
}

void LuckyFindPopup::_addDust() {
    GAFAsset* film = GAFAsset::create("data/app/ui/popup/luckyfind/smokedog.gaf");
    // The dust is only decoration: without the film the search goes on as usual.
    if (!film) return;
    GAFAnimatedObject* dust = film->createObjectAndRun(true);
    dust->runAction(CCSequence::create(CCDelayTime::create(kLookTime * kLooks), CCRemoveSelf::create()));
    dust->setScale(1.5f);
    getIllustration()->addNode(dust, getAnimal()->getPosition() + CCPoint(70, 130), 1, false);
}

void LuckyFindPopup::_showNextIcon() {
    const std::vector<PetReward>& rewards = getPet()->getRewards();
    // The list is walked in a circle: with 4 rewards the six looks show 0, 1, 2, 3, 0, 1. The pet
    // needs at least one reward, as the size is the divisor.
    _showIcon(rewards[_shown++ % rewards.size()]);
}

CCSprite* LuckyFindPopup::_showIcon(const PetReward& reward) {
    // There is one icon at a time, and _icon points to it; the old one has to leave before the
    // pointer is overwritten.
    if (_icon) _icon->removeFromParent();
    _icon = addSprite(getIllustration()->getFront(), reward.getIcon(), kFindPlace, 2);
    _icon->setScale(utils::getNodeFitScale(_icon, {200, 200}));
    return _icon;
}

// --- and finds

// The buttons work once it has been seen: somebody may still be tapping.
void LuckyFindPopup::_reveal() {
    constexpr float kFirstLook = 1;
    // The prizes are granted and saved before anything is shown, while the buttons are still off,
    // so the player has them even if the animations are cut short.
    _give();
    getPet()->playSound();
    changeText(TextManager::getTextWithArgs(getPet()->isDog() ? "PetShopRewardFoundMessageDog2" : "PetShopRewardFoundMessage2",
                                            {getPet()->getName(), _reward.getText()}));
    if (_reward.kind == PetReward::Card) _showCards();
    else _showFind();
    utils::callAfterDelay(this, &LuckyFindPopup::enableButtons, kFirstLook);
}

// It rises from the ground; then what has a counter flies there.
void LuckyFindPopup::_showFind() {
    constexpr float kRise = 0.5f;
    CCSprite* icon = _showIcon(_reward);
    // The fitted scale is read before the icon is shrunk, as it is the size to grow back to. The
    // icon starts 150 lower at a third of it.
    const float scale = icon->getScale();
    icon->setPositionY(kFindPlace.y - 150);
    icon->setScale(scale / 3);
    icon->runAction(CCEaseBackOut::create(CCSpawn::create(CCMoveTo::create(kRise, kFindPlace), CCScaleTo::create(kRise, scale))));
    addLabel(getIllustration()->getFront(), "+" + _reward.getQuantityText(), TextStyle(64), TextStroke(5), kFindPlace - CCPoint(0, 140))
        ->runAction(CCFadeIn::create(1));
    // The flight starts 0.2 seconds after the rise has ended, because _sendFind takes the icon's
    // position at that moment.
    utils::callAfterDelay(this, &LuckyFindPopup::_sendFind, kRise + 0.2f);
}

void LuckyFindPopup::_sendFind() {
    constexpr int kMost = 10;
    // The icon lies in the illustration, but the flight starts in the popup, so the point goes
    // through world coordinates.
    const CCPoint from = convertToNodeSpace(_icon->getParent()->convertToWorldSpace(_icon->getPosition()));
    const auto kind = _finds.empty() ? std::nullopt : RewardFlight::findKind(_finds.front().type);
    // The number of flying pieces is capped, not the reward: 500 sends 10, 3 sends 3. The first
    // prize decides the kind, and a kind without a counter sends nothing.
    if (kind) RewardFlight::start(*kind, std::min(_reward.quantity, kMost), this, from, nullptr);
}

void LuckyFindPopup::_give() {
    Player* player = Player::getInstance();
    player->saveTogether([&] {
        for (RewardItemData& find : _finds) player->grantReward(&find);
        player->saveGameState();
    });
}

// The find may have brought a level, which is told before all that waits. Points are still to be counted.
void LuckyFindPopup::onCloseAnimationDone() {
    if (!_finds.empty()) NewsTeller::getInstance()->tellNext();
    PetPopup::onCloseAnimationDone();
}

// They lie side by side, and turn over.
void LuckyFindPopup::_showCards() {
    constexpr float kStep = 90;
    if (_icon) _icon->removeFromParent();
    _icon = nullptr;
    // The row is centred on kFindPlace: three cards get -90, 0 and 90, two get -45 and 45. Without
    // finds the loop doesn't run and this value isn't used.
    float x = -kStep * static_cast<float>(_finds.size() - 1) / 2;
    for (const RewardItemData& find : _finds) {
        LuckyFindPopupCard* card = LuckyFindPopupCard::create(find.cardId);
        getIllustration()->addNode(card, kFindPlace + CCPoint(x, 0), 2, false);
        utils::callAfterDelay(card, &LuckyFindPopupCard::flip, 0.4f);
        x += kStep;
    }
}

}  // namespace vorlane
