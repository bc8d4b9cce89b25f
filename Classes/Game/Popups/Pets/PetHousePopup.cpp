#include "Popups/Pets/PetHousePopup.h"

#include <algorithm>

#include "Content/FlashVars.h"
#include "Font/Textfield.h"
#include "Managers/Pets/PetData.h"
#include "Managers/Pets/PetManager.h"
#include "Managers/Shop/VideoAdHelper.h"
#include "Player/Player.h"
#include "Popups/Pets/PetFoodButton.h"
#include "Popups/Pets/PetSkillGauge.h"
#include "Popups/Pets/petPopups.h"
#include "Text/TextManager.h"
#include "Util/utils.h"
#include "Widget/AssetManager.h"
#include "Widget/ControlButton.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

constexpr int kWidth = 1728, kHeight = 1370;
constexpr CCPoint kHouse{-326, 170}, kPanel{496, 170};
constexpr CCRect kGauge{-210, 130, 420, 60};  // in the panel
constexpr float kFoodY = -430, kFoodStep = 240;

}  // namespace

PetHousePopup* PetHousePopup::create(int petId) { return autoreleased(new PetHousePopup(petId)); }

PetHousePopup::PetHousePopup(int petId) : Popup(kBlue, kWidth, kHeight, kCloseButton) {
    if (CCArray* pets = Player::getInstance()->getAdoptedPets()) {
        for (auto* pet : pets->as<PetDataItem>()) _pets.push_back(pet);
    }
    _buildFrame();
    if (_pets.empty()) return;
    _index = _findPet(petId);
    _buildPage();
    schedule(&PetHousePopup::_onSecond, 1);
}

int PetHousePopup::_findPet(int petId) const {
    const auto find = [this](auto fits) { return static_cast<int>(std::find_if(_pets.begin(), _pets.end(), fits) - _pets.begin()); };
    const int count = static_cast<int>(_pets.size());
    int index = find([=](const PetDataItem* pet) { return pet->getId() == petId; });
    if (index == count) index = find([](const PetDataItem* pet) { return pet->getLevel() < PetDataItem::kMaxLevel; });
    return index == count ? 0 : index;
}

const Pet* PetHousePopup::_getPet() const { return PetManager::getInstance()->getPet(_getItem()->getId()); }

// --- what stays

void PetHousePopup::_buildFrame() {
    addRibbon(TextManager::getText("PetHouseTitle"), {0, 600}, {1000, 120}, 1.5f);
    if (CCSprite* house = AssetManager::getInstance()->createSprite("pethouse_house")) {
        utils::scaleToSize(house, 900, 700);
        house->setPosition(kHouse);
        getContentNode()->addChild(house);
    }
    if (_pets.size() < 2) return;
    _buildArrow(kHouse.x - 400, &PetHousePopup::_onPrevious);
    _buildArrow(kHouse.x + 400, &PetHousePopup::_onNext);
}

void PetHousePopup::_buildArrow(float x, CCControlSelector action) {
    ControlButton* arrow = ControlButton::createWithFrame("pethouse_arrow_left_on", this, action);
    if (x > kHouse.x) arrow->flipBackground(1);
    arrow->setPressZoom(true);
    arrow->setPosition(x, kHouse.y);
    addControl(arrow, 5);
}

// --- the page

void PetHousePopup::_buildPage() {
    if (_page) _page->removeFromParent();
    _foods.clear();
    _clock = nullptr;
    getContentNode()->addChild(_page = CCNode::create(), 1);
    _getItem()->updateTimer();
    if (_getItem()->getFoodId() > 0 && _getItem()->getRemaining() < 1) _getItem()->clearFood();
    _buildPicture();
    if (!_getPet()) return;
    _buildPanel();
    _buildLoyalty();
    _buildCompanionButton();
    _buildFoods();
}

void PetHousePopup::_addText(const std::string& text, float fontSize, const CCSize& room, const CCPoint& place) {
    Textfield* field = Textfield::create(text, TextStyle(0, fontSize), TextStroke(4));
    if (!field) return;
    field->setScale(utils::getNodeFitScaleCapped(field, room, 1));
    field->setPosition(place);
    _page->addChild(field);
}

void PetHousePopup::_buildPicture() {
    const PetDataItem* item = _getItem();
    _petNode = PetManager::getInstance()->createPetNode(item->getId(), item->getLevel());
    _petNode->setPosition(kHouse.x, kHouse.y - 310 + _petNode->getContentSize().height / 2);
    _page->addChild(_petNode);
    CCSprite* pot = AssetManager::getInstance()->createSprite(item->isFed() ? "pethouse_potfull" : "pethouse_pot");
    if (!pot) return;
    pot->setPosition(kHouse + CCPoint(300, -270));
    _page->addChild(pot);
    if (!item->isFed()) return;
    _clock = Textfield::create("", TextStyle(0, 52), TextStroke(4));
    _clock->setPosition(pot->getPosition() + CCPoint(0, 95));
    _page->addChild(_clock);
    _onSecond(0);
}

void PetHousePopup::_buildPanel() {
    const PetDataItem* item = _getItem();
    if (CCScale9Sprite* ground = AssetManager::getInstance()->createScale9WithInsets("pethouse_petbg", {50, 50, 8, 8})) {
        ground->setPreferredSize({620, 700});
        ground->setPosition(kPanel);
        _page->addChild(ground);
    }
    _addText(_getPet()->getName(), 72, {540, 90}, kPanel + CCPoint(0, 285));
    _addText(TextManager::getTextWithArgs("PetHouseLevel", {std::to_string(item->getLevel())}), 46, {540, 60}, kPanel + CCPoint(0, 220));
    _addText(TextManager::getText("PetHouseAbility"), 46, {540, 60}, kPanel + CCPoint(0, 20));
    float y = kPanel.y - 55;
    for (const PetReward& reward : _getPet()->getRewards()) {
        PetSkillGauge* gauge = PetSkillGauge::create(reward, item->getLevel());
        gauge->setPosition(kPanel.x, y);
        _page->addChild(gauge);
        y -= 70;
    }
}

// How much of what the next level takes is there already.
void PetHousePopup::_buildLoyalty() {
    const PetDataItem* item = _getItem();
    const bool isGrown = item->getLevel() >= PetDataItem::kMaxLevel;
    const int needed = _getPet()->getLoyaltyForLevel(item->getLevel()), earned = needed - item->getLoyalty();
    const float share = isGrown || needed < 1 ? 1 : static_cast<float>(std::clamp(earned, 0, needed)) / static_cast<float>(needed);
    const auto addBar = [this](const char* frame, float width) {
        CCScale9Sprite* bar = AssetManager::getInstance()->createScale9WithInsets(frame, {28, 28, 4, 4});
        if (!bar) return;
        bar->setPreferredSize({std::max(width, 60.0f), kGauge.size.height});
        bar->setAnchorPoint(CCPointZero);
        bar->setPosition(kPanel + kGauge.origin);
        _page->addChild(bar);
    };
    addBar("pethouse_gaugebg", kGauge.size.width);
    if (share > 0) addBar("pethouse_gaugecontent", kGauge.size.width * share);
    const CCPoint middle = kPanel + CCPoint(kGauge.getMidX(), kGauge.getMidY());
    _addText(isGrown ? TextManager::getText("GaugeMaxed") : std::to_string(earned) + "/" + std::to_string(needed), 42, {360, 50}, middle);
    if (CCSprite* heart = AssetManager::getInstance()->createSprite("pethouse_heart")) {
        heart->setScale(1.6f);
        heart->setPosition(middle - CCPoint(kGauge.size.width / 2, 0));
        _page->addChild(heart);
    }
}

void PetHousePopup::_buildCompanionButton() {
    const bool isEquipped = Player::getInstance()->isPetEquipped(_getItem()->getId());
    const std::string title = TextManager::toUpperCase(TextManager::getText(isEquipped ? "PetHouseUnequipBtn" : "PetHouseEquipBtn"));
    ControlButton* button =
        ControlButton::createColoredWithTitle(title, isEquipped ? kButtonBlue : kButtonGreen, {480, 130}, this, &PetHousePopup::_onCompanion);
    button->setTouchPriority(-128);
    button->setPosition(kPanel.x, kPanel.y - 260);
    _page->addChild(button);
}

void PetHousePopup::_buildFoods() {
    if (_getItem()->getLevel() >= PetDataItem::kMaxLevel) {
        _addText(TextManager::getText("PetHouseLevelMax"), 64, {1400, 200}, {0, kFoodY});
        return;
    }
    CCDictionary* foods = FlashVars::getRuleDictionary("pet_foods");
    if (!foods) return;
    std::vector<int> ids;
    for (auto* key : foods->allKeys()->as<CCString>()) ids.push_back(key->intValue());
    std::sort(ids.begin(), ids.end());
    float x = -kFoodStep * static_cast<float>(ids.size() - 1) / 2;
    for (const int id : ids) {
        CCDictionary* food = utils::getDictionaryForKey(foods, std::to_string(id));
        PetFoodButton* button = PetFoodButton::create(id, food, [this](const PetFoodButton* chosen) { _feed(chosen); });
        button->setPosition(x, kFoodY);
        button->refresh(_getItem()->isFed());
        _page->addChild(button);
        _foods.push_back(button);
        x += kFoodStep;
    }
    _addText(TextManager::getText("PetHouseFeedHelp"), 44, {1300, 60}, {0, kFoodY - 175});
}

// --- what the player does

void PetHousePopup::_turnPage(int direction) {
    const int count = static_cast<int>(_pets.size());
    _index = (_index + direction + count) % count;
    _buildPage();
}

void PetHousePopup::_onCompanion(CCObject*, unsigned) {
    const RefPtr<PetHousePopup> self(this);
    Player* player = Player::getInstance();
    const int id = _getItem()->getId();
    if (player->isPetEquipped(id)) {
        player->unequipPet();
    } else {
        player->equipPet(id);
        PetEquippedPopup::create()->open();
    }
    runAction(CCCallFunc::create([this](CCNode*) { _buildPage(); }));
}

void PetHousePopup::_feed(const PetFoodButton* food) {
    PetDataItem* item = _getItem();
    if (food->getTime() > 0) item->setFood(food->getFoodId(), food->getTime());
    const bool hasGrown = Player::getInstance()->addPetLoyalty(item->getId(), food->getLoyalty());
    if (hasGrown) PetLevelUpPopup::create(_getPet(), item->getLevel())->open();
    // The button that was pressed is part of the page.
    runAction(CCCallFunc::create([this](CCNode*) {
        _buildPage();
        _showHearts();
    }));
}

void PetHousePopup::_showHearts() {
    constexpr int kCount = 5;
    for (int i = 0; i < kCount; ++i) {
        CCSprite* heart = AssetManager::getInstance()->createSprite("pethouse_heart");
        if (!heart) return;
        heart->setPosition(kHouse + CCPoint(static_cast<float>(i - 2) * 80, utils::randomFloat(80, 140)));
        heart->setScale(0);
        heart->runAction(CCSequence::create(CCDelayTime::create(0.1f * static_cast<float>(i)),
                                            CCSpawn::create(CCScaleTo::create(0.5f, 2.4f), CCMoveBy::create(0.5f, {0, 50})),
                                            CCSpawn::create(CCScaleTo::create(0.5f, 0), CCMoveBy::create(0.5f, {0, 100})), CCRemoveSelf::create()));
        _page->addChild(heart, 10);
    }
}

void PetHousePopup::_onSecond(float) {
    if (VideoAdHelper::getInstance()->isPlaying()) return;  // its food button waits for the end
    PetDataItem* item = _getItem();
    item->updateTimer();
    if (_clock && item->getRemaining() < 1) return _buildPage();
    if (_clock) _clock->setString(utils::formatClock(item->getRemaining(), 3));
    for (PetFoodButton* food : _foods) food->refresh(item->isFed());
}

}  // namespace vorlane
