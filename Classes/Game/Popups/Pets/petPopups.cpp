#include "Popups/Pets/petPopups.h"

#include "App/VorlaneGame.h"
#include "Case/CurrentCity.h"
#include "Effect/pulse.h"
#include "Managers/Pets/PetManager.h"
#include "Player/Player.h"
#include "Popups/Pets/PetFigure.h"
#include "Popups/Pets/PetSkillGauge.h"
#include "Popups/Rewards/HowToGainMedalsPopup.h"
#include "Sound/SoundManager.h"
#include "Text/TextManager.h"
#include "TopBar/RewardFlight.h"
#include "Util/utils.h"
#include "Widget/ControlButton.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

constexpr int kPictureWidth = 760, kTextWidth = 1010;
constexpr ccColor3B kMarked{244, 179, 15};

}  // namespace

// --- what they share

void PetPopup::addPicture(const char* titleKey, int height, const std::string& houseFrame) {
    _pictureHeight = height;
    addTitle(TextManager::getText(titleKey));
    getTitle()->fitToWidth(CCSize(740, 9999));
    addIllustration(kPictureWidth, height, 30);
    getIllustration()->setPicture(getStyle() == kReward ? "petaction_yellowbg" : "petaction_lovebg");
    CCNode* picture = getIllustration()->getFront();
    _shine = addShine(picture, "petaction_shine", CCPointZero, 5);
    _shine->setScale(2.5f);
    if (_pet) _animal = addAnimal(getLookLevel());
    else addSprite(picture, houseFrame, {0, 10 - static_cast<float>(height - 360) / 2});
    addSparkles(picture, "data/app/ui/popup/petaction/petaction_popup", "petaction_particle_star", CCPointZero, 320, 180);
}

// Who gets a crown needs room for it, and is as large before.
PetFigure* PetPopup::addAnimal(int level) {
    const bool hasCrown = _pet->getStage(_level) > 2;
    PetFigure* animal = PetFigure::create(_pet->getId(), level, hasCrown ? 1.2f : 1.45f);
    getIllustration()->addNode(animal, {0, 10 - static_cast<float>(_pictureHeight) / 2}, 0, false);
    return animal;
}

void PetPopup::addShopPicture(const char* titleKey, int cityId) { addPicture(titleKey, kPictureHeight, "petaction_shop_" + std::to_string(cityId)); }

void PetPopup::addText(const std::string& text) {
    addDescription(text, kTextWidth, 20, 10);
    getDescription()->setMarkedColor(kMarked);
}

void PetPopup::changeText(const std::string& text) {
    getDescription()->setText(text);
    getDescription()->setMarkedColor(kMarked);
}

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
    ControlButton* confirm = createButton("BtnConfirm", kButtonGreen, &ConfirmPetAdoptionPopup::_onConfirm);
    confirm->setDecides();
    addButtons(confirm, 20, 10);
    getButtons()->setSecondButton(createButton("BtnCancel", kButtonBlue, &ConfirmPetAdoptionPopup::_onCancel), 0);
}

// The coins are paid at once, then they fly to their new owner.
void ConfirmPetAdoptionPopup::_onConfirm() {
    constexpr int kCoins = 20;
    Player* player = Player::getInstance();
    if (getPet()->isCash() || player->hasPet(getPet()->getId()) || player->getCoins() < getPet()->getPrice()) return;
    player->saveTogether([&] {
        player->addCoins(-getPet()->getPrice(), true);
        player->adoptPet(getPet()->getId());
    });
    SoundManager::getInstance()->playEffect("common/ui_storebuy");
    disableButtons();
    if (!RewardFlight::startPayment(kCoins, getContentNode(), getIllustration()->getPosition(), [this] { close(); })) close();
}

PetAdoptedPopup* PetAdoptedPopup::create(const Pet* pet) { return autoreleased(new PetAdoptedPopup(pet)); }

void PetAdoptedPopup::buildContent() {
    addPicture("PetAdoptedTitle");
    CCSprite* heart = addSprite(getIllustration()->getFront(), "petaction_heart", {230, 110}, 2);
    pulseForever(heart, 1, 1.15f, 0.4f, 0.5f);
    addText(TextManager::getText("PetAdoptedDescription"));
    addButtons(createButton("PetAdoptedButton", kButtonGreen, &PetAdoptedPopup::_onEquip), 20, 10);
}

void PetAdoptedPopup::onOpenAnimationDone() {
    PetPopup::onOpenAnimationDone();
    getPet()->playSound();
}

void PetAdoptedPopup::_onEquip() {
    Player::getInstance()->equipPet(getPet()->getId());
    close();
}

PetEquippedPopup* PetEquippedPopup::create() {
    const PetManager* pets = PetManager::getInstance();
    return autoreleased(new PetEquippedPopup(pets->getEquippedPet(), Player::getInstance()->getEquippedPetLevel()));
}

void PetEquippedPopup::buildContent() {
    addPicture("PetEquippedTitle");
    if (CCNode* owner = Player::getInstance()->createAvatar(false)) getIllustration()->addNode(owner, {-150, -40}, 0, false);
    getAnimal()->setPositionX(150);
    addText(TextManager::getText("PetEquippedDescription"));
    addButtons(nullptr, 20, 10);
}

// --- it grows

PetLevelUpPopup* PetLevelUpPopup::create(const Pet* pet, int level) { return autoreleased(new PetLevelUpPopup(pet, level)); }

int PetLevelUpPopup::getLookLevel() const { return getPet()->isEvolutionLevel(getLevel()) ? getLevel() - 1 : getLevel(); }

void PetLevelUpPopup::buildContent() {
    addPicture("PetHouseLevelUpTitle", 500);
    addText(TextManager::getTextWithArgs("PetHouseLevelUpDescription", {getPet()->getName(), std::to_string(getLevel())}));
    float y = -getDescription()->getSize().height / 2 - 46;
    for (const PetReward& reward : getPet()->getRewards()) {
        PetSkillGauge* gauge = PetSkillGauge::create(reward, getLevel(), true);
        gauge->setScale(1.3f);
        gauge->setPosition(0, y);
        getDescription()->addChild(gauge);
        y -= 76;
    }
    addButtons(nullptr, 20, 166);
}

void PetLevelUpPopup::onOpenAnimationDone() {
    PetPopup::onOpenAnimationDone();
    getAnimal()->hop();
    getPet()->playSound();
}

PetEvolutionPopup* PetEvolutionPopup::create(const Pet* pet, int level) { return autoreleased(new PetEvolutionPopup(pet, level)); }

void PetEvolutionPopup::buildContent() {
    addPicture("PetHouseEvolutionUpTitle", 560);
    _grown = addAnimal(getLevel());
    _grown->setVisible(false);
    getShine()->setScale(0);
    addText(TextManager::getTextWithArgs("PetHouseEvolutionUpDescription", {getPet()->getName()}));
    addButtons(nullptr, 20, 10);
}

// Nobody is to miss the moment.
void PetEvolutionPopup::playOpenAnimation() {
    PetPopup::playOpenAnimation();
    disableButtons();
}

void PetEvolutionPopup::onOpenAnimationDone() {
    constexpr float kTime = 2;
    PetPopup::onOpenAnimationDone();
    disableButtons();
    getShine()->runAction(CCEaseSineOut::create(CCScaleTo::create(kTime, 5)));
    getAnimal()->turnWhite(kTime);
    utils::callAfterDelay(this, &PetEvolutionPopup::_showNewLook, kTime);
}

void PetEvolutionPopup::_showNewLook() {
    constexpr float kTime = 0.8f;
    getAnimal()->setVisible(false);
    _grown->setVisible(true);
    _grown->turnBack(kTime);
    getShine()->runAction(CCEaseSineOut::create(CCScaleTo::create(kTime, 3.5f)));
    getPet()->playSound();
    utils::callAfterDelay(this, &PetEvolutionPopup::enableButtons, kTime);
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
    addShopPicture("PetShopLockedPopupTitle", CurrentCity::getInstance()->getCityId());
    addSprite(getIllustration()->getFront(), "petaction_lock", {170, -110}, 2);
    const std::string city = CurrentCity::getInstance()->getCity().getName();
    addText(TextManager::getTextWithArgs("PetShopLockedPopupDescription2", {std::to_string(_medalsMissing), city}));
    addButtons(createButton("ButtonLearnMore", kButtonGreen, &PetShopLockedPopup::_onLearnMore), 20, 10);
}

void PetShopLockedPopup::_onLearnMore() {
    HowToGainMedalsPopup::create()->enqueue(Popup::kNext);
    close();
}

PetShopUnlockedPopup* PetShopUnlockedPopup::create(int shop, int cityId, std::function<void()> leaveScreen) {
    return autoreleased(new PetShopUnlockedPopup(shop, cityId, std::move(leaveScreen)));
}

void PetShopUnlockedPopup::buildContent() {
    addShopPicture("PetShopUnlockedPopupTitle", _cityId);
    addText(TextManager::getText("PetShopUnlockedPopupDescription"));
    addButtons(createButton("PetShopUnlockedBtn", kButtonGreen, &PetShopUnlockedPopup::_onGoThere), 20, 10);
}

void PetShopUnlockedPopup::_onGoThere() {
    close();
    if (_leaveScreen) _leaveScreen();
    VorlaneGame::getInstance()->goToPetShop(_shop, _cityId);
}

}  // namespace vorlane
