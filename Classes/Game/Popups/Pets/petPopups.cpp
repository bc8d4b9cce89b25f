#include "Popups/Pets/petPopups.h"

#include "App/VorlaneGame.h"
#include "Case/CurrentCity.h"
#include "Content/FlashVars.h"
#include "Effect/ShineParticleEmitter.h"
#include "Managers/Pets/PetManager.h"
#include "Player/Player.h"
#include "Popups/Pets/PetSkillGauge.h"
#include "Popups/Rewards/HowToGainMedalsPopup.h"
#include "Sound/SoundManager.h"
#include "Text/TextManager.h"
#include "Util/utils.h"
#include "Widget/AssetManager.h"
#include "Widget/ControlButton.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

constexpr int kPictureWidth = 760;

}  // namespace

// --- what they share

void PetPopup::addPicture(const char* titleKey, int height) {
    AssetManager* assets = AssetManager::getInstance();
    addTitle(TextManager::getText(titleKey));
    getTitle()->fitToWidth(CCSize(740, 9999));
    addIllustration(kPictureWidth, height, 30);
    ComposedPopupIllustration* picture = getIllustration();
    picture->setPicture(assets->createSprite("petaction_lovebg"), true);
    if (CCSprite* shine = assets->createSprite("petaction_shine")) {
        shine->setScale(2.5f);
        shine->runAction(CCRepeatForever::create(CCRotateBy::create(5, 360)));
        picture->addNode(shine, CCPointZero, 0, true);
    }
    _petNode = _pet ? PetManager::getInstance()->createPetNode(_pet->getId(), _level) : assets->createSprite("petaction_house");
    if (!_petNode) return;
    picture->addNode(_petNode, {0, (_petNode->getContentSize().height - static_cast<float>(height)) / 2 + 10}, 0, false);
    const std::string art = utils::getPvrPath("data/app/ui/popup/petaction/petaction_popup");
    if (auto* stars = ShineParticleEmitter::create(art, "petaction_particle_star", 320, 180, 0.3f, 1)) {
        stars->start();
        picture->addNode(stars, CCPointZero, 1, false);
    }
}

void PetPopup::addText(const std::string& text) { addDescription(text, 1010, 20, 10); }

ControlButton* PetPopup::createButton(const char* textKey, int color, CCControlSelector action) {
    const std::string title = TextManager::toUpperCase(TextManager::getText(textKey));
    ControlButton* button = ControlButton::createColoredWithTitle(title, color, {430, 140}, this, action);
    button->setTouchPriority(-128);
    return button;
}

// --- a new pet

ConfirmPetAdoptionPopup* ConfirmPetAdoptionPopup::create(const Pet* pet) { return autoreleased(new ConfirmPetAdoptionPopup(pet)); }

void ConfirmPetAdoptionPopup::buildContent() {
    addPicture("AdoptPetTitle");
    const std::string price = utils::formatNumber(std::to_string(getPet()->getPrice()));
    addText(TextManager::getTextWithArgs("AdoptPetMessage", {getPet()->getName(), price}));
    addButtons(createButton("BtnConfirm", kButtonGreen, &ConfirmPetAdoptionPopup::_onConfirm), 20, 10);
    getButtons()->setSecondButton(createButton("BtnCancel", kButtonBlue, &ConfirmPetAdoptionPopup::_onCancel), 0);
}

void ConfirmPetAdoptionPopup::_onConfirm(CCObject*, unsigned) {
    Player* player = Player::getInstance();
    if (getPet()->isCash() || player->hasPet(getPet()->getId()) || player->getCoins() < getPet()->getPrice()) return;
    player->addCoins(-getPet()->getPrice(), true);
    player->adoptPet(getPet()->getId());
    SoundManager::getInstance()->playEffect("common/ui_storebuy");
    close();
}

PetAdoptedPopup* PetAdoptedPopup::create(const Pet* pet) { return autoreleased(new PetAdoptedPopup(pet)); }

void PetAdoptedPopup::buildContent() {
    addPicture("PetAdoptedTitle");
    if (CCSprite* heart = AssetManager::getInstance()->createSprite("petaction_heart")) {
        heart->runAction(CCRepeatForever::create(CCSequence::create(CCScaleTo::create(0.4f, 1.15f), CCScaleTo::create(0.5f, 1))));
        getIllustration()->addNode(heart, {230, 110}, 2, false);
    }
    addText(TextManager::getText("PetAdoptedDescription"));
    addButtons(createButton("PetAdoptedButton", kButtonGreen, &PetAdoptedPopup::_onEquip), 20, 10);
}

void PetAdoptedPopup::onOpenAnimationDone() {
    PetPopup::onOpenAnimationDone();
    getPet()->playSound();
}

void PetAdoptedPopup::_onEquip(CCObject*, unsigned) {
    Player::getInstance()->equipPet(getPet()->getId());
    close();
}

PetEquippedPopup* PetEquippedPopup::create() {
    const PetManager* pets = PetManager::getInstance();
    return autoreleased(new PetEquippedPopup(pets->getEquippedPet(), Player::getInstance()->getEquippedPetLevel()));
}

void PetEquippedPopup::buildContent() {
    addPicture("PetEquippedTitle");
    addText(TextManager::getText("PetEquippedDescription"));
    addButtons(nullptr, 20, 10);
}

// --- it grows

PetLevelUpPopup* PetLevelUpPopup::create(const Pet* pet, int level) { return autoreleased(new PetLevelUpPopup(pet, level)); }

void PetLevelUpPopup::buildContent() {
    const bool isEvolving = getPet()->isEvolutionLevel(getLevel());
    addPicture("PetHouseLevelUpTitle", 500);
    const std::string level = std::to_string(getLevel());
    addText(TextManager::getTextWithArgs(isEvolving ? "PetHouseEvolutionUpDescription" : "PetHouseLevelUpDescription", {getPet()->getName(), level}));
    float y = -getDescription()->getSize().height / 2 - 40;
    for (const PetReward& reward : getPet()->getRewards()) {
        PetSkillGauge* gauge = PetSkillGauge::create(reward, getLevel(), true);
        gauge->setPosition(0, y);
        getDescription()->addChild(gauge);
        y -= 60;
    }
    addButtons(nullptr, 20, 130);
}

void PetLevelUpPopup::onOpenAnimationDone() {
    PetPopup::onOpenAnimationDone();
    getPet()->playSound();
    if (getPet()->isEvolutionLevel(getLevel())) _grow();
}

// The animal that it was fades into the one that it has become.
void PetLevelUpPopup::_grow() {
    constexpr float kTime = 1.2f;
    CCNode *now = getPetNode(), *before = PetManager::getInstance()->createPetNode(getPet()->getId(), getLevel() - 1);
    before->setPosition(now->getPosition());
    now->getParent()->addChild(before);
    before->runAction(CCSequence::create(CCSpawn::create(CCScaleTo::create(kTime, 1.15f), CCFadeOut::create(kTime)), CCRemoveSelf::create()));
    now->setScale(0.2f);
    now->runAction(CCEaseBackOut::create(CCScaleTo::create(kTime, 1)));
}

// --- no pet yet

NoPetAdoptedPopup* NoPetAdoptedPopup::create() { return autoreleased(new NoPetAdoptedPopup); }

void NoPetAdoptedPopup::buildContent() {
    addPicture("PetHouseLockedTitle");
    addText(TextManager::getText("PetHouseLockedDescription"));
    addButtons(nullptr, 20, 10);
}

PetShopLockedPopup* PetShopLockedPopup::create(int medalsMissing) { return autoreleased(new PetShopLockedPopup(medalsMissing)); }

void PetShopLockedPopup::buildContent() {
    addPicture("PetShopLockedPopupTitle");
    const std::string city = CurrentCity::getInstance()->getCity().getName();
    addText(TextManager::getTextWithArgs("PetShopLockedPopupDescription2", {std::to_string(_medalsMissing), city}));
    addButtons(createButton("ButtonLearnMore", kButtonGreen, &PetShopLockedPopup::_onLearnMore), 20, 10);
}

void PetShopLockedPopup::_onLearnMore(CCObject*, unsigned) {
    HowToGainMedalsPopup::create()->enqueue(Popup::kNext);
    close();
}

void PetShopUnlockedPopup::announce(std::function<void()> leaveScreen) {
    const int shop = FlashVars::getPetShop(Player::getInstance()->getMedalCount(CurrentCity::getInstance()->getCityId(), false));
    if (shop > 0) autoreleased(new PetShopUnlockedPopup(shop, std::move(leaveScreen)))->enqueue(kLast);
}

void PetShopUnlockedPopup::buildContent() {
    addPicture("PetShopUnlockedPopupTitle");
    addText(TextManager::getText("PetShopUnlockedPopupDescription"));
    addButtons(_leaveScreen ? createButton("PetShopUnlockedBtn", kButtonGreen, &PetShopUnlockedPopup::_onGoThere) : nullptr, 20, 10);
}

void PetShopUnlockedPopup::_onGoThere(CCObject*, unsigned) {
    close();
    _leaveScreen();
    VorlaneGame::getInstance()->goToPetShop(_shop);
}

}  // namespace vorlane
