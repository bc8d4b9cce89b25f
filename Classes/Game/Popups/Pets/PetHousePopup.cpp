/*
 * Shows the adopted pets one at a time, and feeds and equips them. The constructor takes over the
 * list of items and builds the lasting frame; _buildPage() then makes room, panel and foods for
 * the pet at _index, and does so again after a turned page, a gained level or a change of
 * companion. Feeding runs from onFoodChosen() through the room's serve() to _onServed(). Disabled
 * buttons are the shared sign that something is under way: the tick of each second, drags and the
 * end of a touch then do nothing.
 */
#include "Popups/Pets/PetHousePopup.h"

#include <algorithm>
#include <cmath>

#include "Content/FlashVars.h"
#include "Font/Textfield.h"
#include "Managers/Pets/PetData.h"
#include "Managers/Pets/PetManager.h"
#include "Player/Player.h"
#include "Popups/Pets/PetHousePanel.h"
#include "Popups/Pets/PetHouseRoom.h"
#include "Popups/Pets/PetLoyaltyGauge.h"
#include "Popups/Pets/PetShopPopup.h"
#include "Popups/Pets/petPopups.h"
#include "Popups/Rewards/NewsTeller.h"
#include "Text/TextManager.h"
#include "Util/utils.h"
#include "Widget/ControlButton.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

constexpr int kWidth = 1728, kHeight = 1370;
constexpr CCSize kRoomSize{1716, 1254};
constexpr CCPoint kRoom{0, -52}, kPanel{536, 120};
// Spans x from -800 to 240 and y from -440 to 460. The panel begins at about 241, which is 536
// less half of its width of 590, so touches on it stay outside.
constexpr CCRect kAnimalArea{-800, -440, 1040, 900};  // where a finger moves it
constexpr float kFoodY = -445, kFoodStep = 330;
// A way between the two does neither: the animal just goes back to its place.
constexpr float kTap = 15, kSwipe = 100;  // up to here a touch is a tap, from there on it leads to another pet

}  // namespace

PetHousePopup* PetHousePopup::create(int petId) { return autoreleased(new PetHousePopup(petId)); }

PetHousePopup::PetHousePopup(int petId) : Popup(kBlue, kWidth, kHeight, kCloseButton) {
    // Filled before _buildFrame(), which decides by the number of pets whether there are touches
    // and arrows. No list counts as no pets.
    if (CCArray* pets = Player::getInstance()->getAdoptedPets()) {
        for (auto* pet : pets->as<PetDataItem>()) _pets.push_back(pet);
    }
    _buildFrame();
    // _getItem() needs at least one pet. With none, there is neither page nor tick, and
    // _buildFrame() has left out the touch layer.
    if (_pets.empty()) return;
    _index = _findPet(petId);
    _buildPage();
    schedule(&PetHousePopup::_onSecond, 1);
}

std::vector<std::string> PetHousePopup::getResourceNames() { return {"pets/bark_01", "pets/bark_02", "pets/bark_03", "ho/ho_clue"}; }

// Tries the wanted pet, then the first one below the highest level, then the first of all. A
// search without a hit gives the count: with three pets, an unknown id gives 3, and if only the
// first pet is fully grown the second search gives 1. The list must not be empty.
int PetHousePopup::_findPet(int petId) const {
    const auto find = [this](auto fits) { return static_cast<int>(std::find_if(_pets.begin(), _pets.end(), fits) - _pets.begin()); };
    const int count = static_cast<int>(_pets.size());
    int index = find([=](const PetDataItem* pet) { return pet->getId() == petId; });
    if (index == count) index = find([](const PetDataItem* pet) { return pet->getLevel() < PetDataItem::kMaxLevel; });
    return index == count ? 0 : index;
}

// May be null. _buildPage() and layerTouchEnded() check for that, and _greet() and _onShop() are
// reached only behind those checks.
const Pet* PetHousePopup::_getPet() const { return PetManager::getInstance()->getPet(_getItem()->getId()); }

// --- what stays

void PetHousePopup::_buildFrame() {
    addRibbon(TextManager::getText("PetHouseTitle"));
    utils::scaleToSize(addSprite(getContentNode(), "pethouse_house", kRoom), kRoomSize.width, kRoomSize.height);
    if (_pets.empty()) return;
    SimpleLayer* touches = SimpleLayer::create("", false);
    touches->setDelegate(this);
    touches->setTouchPriority(-11);
    touches->setTouchEnabled(true);
    addChild(touches);
    // A single pet has nothing to turn to. _pageNumber then stays null, which _buildPage() allows
    // for.
    if (_pets.size() < 2) return;
    _buildArrow(-785, &PetHousePopup::_onPrevious);
    _buildArrow(165, &PetHousePopup::_onNext);
    _pageNumber = addLabel(getContentNode(), "", TextStyle(60), TextStroke(5), {0, 480});
}

void PetHousePopup::_buildArrow(float x, CCControlSelector action) {
    ControlButton* arrow = ControlButton::createWithFrame("pethouse_arrow_left_on", this, action);
    // There is one picture, pointing left; the arrow on the right half shows it mirrored.
    if (x > 0) arrow->flipBackground(1);
    arrow->setCountsEachClick();
    arrow->setPressZoom(true);
    arrow->setPosition(x, 60);
    addControl(arrow, 5);
}

// --- the page

void PetHousePopup::_buildPage() {
    // Room, panel and food buttons are children of the page and go with it, so the bare pointers
    // to them are cleared or replaced here before anything uses them again.
    if (_page) _page->removeFromParent();
    _foods.clear();
    _panel = nullptr;
    _page = addGroup(getContentNode(), CCPointZero, 1);
    // Kept for _onServed(), which compares it with the item's level to see whether the meal
    // brought a new one.
    _shownLevel = _getItem()->getLevel();
    _page->addChild(_room = PetHouseRoom::create(_getPet(), _getItem()));
    if (_pageNumber) _pageNumber->setString(std::to_string(_index + 1) + "/" + std::to_string(_pets.size()));
    // Without the pet's data the page is only its room: _panel stays null and no foods are
    // offered.
    if (!_getPet()) return;
    _page->addChild(_panel = PetHousePanel::create(_getPet(), _getItem(), {[this] { _onCompanion(); }, [this] { _onShop(); }}));
    _panel->setPosition(kPanel);
    _buildFoods();
    // Brings the meal and the foods up to date without waiting for the next tick. While a page
    // turns this does nothing, as the buttons are off; _turnPage() calls it again at its end.
    _onSecond(0);
}

void PetHousePopup::_buildFoods() {
    if (_shownLevel >= PetDataItem::kMaxLevel) {
        addLabel(_page, TextManager::getText("PetHouseLevelMax"), TextStyle(64), TextStroke(5), {0, kFoodY - 110}, {1400, 200});
        return;
    }
    CCDictionary* foods = FlashVars::getRuleDictionary("pet_foods");
    if (!foods) return;
    std::vector<int> ids;
    for (auto* key : foods->allKeys()->as<CCString>()) ids.push_back(key->intValue());
    // Sorted as numbers, so that 10 comes after 9; as text it would come before.
    std::sort(ids.begin(), ids.end());
    // Centres the row: four foods start at -330 * 3 / 2 = -495 and go on at -165, 165 and 495.
    float x = -kFoodStep * static_cast<float>(ids.size() - 1) / 2;
    for (const int id : ids) {
        PetFoodButton* food = PetFoodButton::create(id, utils::getDictionaryForKey(foods, std::to_string(id)), _getItem(), this);
        food->setPosition(x, kFoodY);
        _page->addChild(food);
        _foods.push_back(food);
        x += kFoodStep;
    }
    addLabel(_page, TextManager::getText("PetHouseFeedHelp"), TextStyle(42), TextStroke(4), {0, kFoodY - 186}, {1300, 50});
}

// While something is under way, it says itself how it ends.
void PetHousePopup::_onSecond(float) {
    if (!areButtonsEnabled()) return;
    PetDataItem* item = _getItem();
    item->updateTimer();
    // A meal is over once less than a second remains. It is cleared before the refreshes below, so
    // that room and foods see the item without it.
    if (item->getFoodId() > 0 && item->getRemaining() < 1) item->clearFood();
    _room->refresh();
    for (PetFoodButton* food : _foods) food->refresh();
}

// --- another pet

void PetHousePopup::_turnPage(int direction) {
    // Has to match kSlideTime in PetHouseRoom.cpp: with a shorter wait the page would be replaced
    // while the animal is still on its way out.
    constexpr float kSlideTime = 0.3f;
    // Off for both halves, 0.6 seconds in all, so that no swipe starts a second turn and no tick
    // refreshes a room that is about to go.
    disableButtons();
    _room->slideOut(direction);
    runAction(CCSequence::create(CCDelayTime::create(kSlideTime), CCCallFunc::create([this, direction](CCNode*) {
                                     const int count = static_cast<int>(_pets.size());
                                     // The count is added because % keeps a negative sign in C++.
                                     // Of three pets, going back from 0 gives (0 - 1 + 3) % 3 = 2,
                                     // and going on from 2 gives 6 % 3 = 0.
                                     _index = (_index + direction + count) % count;
                                     _buildPage();
                                     _room->slideIn(direction);
                                 }),
                                 CCDelayTime::create(kSlideTime), CCCallFunc::create([this](CCNode*) {
                                     enableButtons();
                                     _onSecond(0);
                                 })));
}

bool PetHousePopup::layerTouchBegan(Layer*, CCTouch* touch, CCEvent*) {
    const CCPoint place = getContentNode()->convertToNodeSpace(touch->getLocation());
    // Measured in the content node, as in the moves and at the end, so that the differences are in
    // the popup's own units.
    _touchX = place.x;
    return kAnimalArea.containsPoint(place);
}

void PetHousePopup::layerTouchMoved(Layer*, CCTouch* touch, CCEvent*) {
    if (!areButtonsEnabled()) return;
    const float way = getContentNode()->convertToNodeSpace(touch->getLocation()).x - _touchX;
    const float beyond = std::max(0.0f, std::abs(way) - kSwipe);  // there it follows more slowly
    // The first 100 count in full, the next 100 by half, and then it stands still: 60 stays 60,
    // 160 becomes 130, and 300 becomes 150. The sign of the way is put back at the end.
    _room->drag(std::copysign(std::min(std::abs(way), kSwipe) + std::min(beyond, kSwipe) / 2, way));
}

void PetHousePopup::layerTouchEnded(Layer* layer, CCTouch* touch, CCEvent* event) {
    if (!areButtonsEnabled()) return;
    const float way = getContentNode()->convertToNodeSpace(touch->getLocation()).x - _touchX;
    // A finger going right brings the previous pet. letGo() is left out here, as slideOut()
    // carries the animal on from where the finger left it. With a single pet a long swipe falls
    // through, and the animal returns.
    if (std::abs(way) > kSwipe && _pets.size() > 1) return _turnPage(way > 0 ? -1 : 1);
    if (std::abs(way) < kTap && _getPet()) _greet();
    layerTouchCancelled(layer, touch, event);
}

void PetHousePopup::layerTouchCancelled(Layer*, CCTouch*, CCEvent*) { _room->letGo(); }

void PetHousePopup::_greet() {
    _room->greet();
    _getPet()->playSound();
}

// --- feeding

// The pet has eaten at once, whatever comes between; then it is shown.
void PetHousePopup::onFoodChosen(const PetFoodButton* food) {
    disableButtons();
    PetDataItem* item = _getItem();
    if (food->getTime() > 0) item->setFood(food->getFoodId(), food->getTime());
    // A Bought food adds no loyalty here. For the others the level may rise with this call, while
    // the page still shows the old one until _onServed().
    if (food->getKind() != PetFoodButton::Bought) Player::getInstance()->addPetLoyalty(item->getId(), food->getLoyalty());
    // Button and room are both children of _page, and the room stays at its origin, so the
    // button's position is valid in the room as it is.
    _room->serve(food->getFoodId(), food->getKind() == PetFoodButton::Timed, food->getPosition() + CCPoint(0, 60), [this] { _onServed(); });
}

void PetHousePopup::_onServed() {
    _panel->getLoyaltyGauge()->playFill();
    // Waits 0.8 seconds, 0.5 for the gauge to fill and 0.3 to look at it, because a new page would
    // take the gauge away.
    runAction(CCSequence::create(CCDelayTime::create(PetLoyaltyGauge::kFillTime + 0.3f), CCCallFunc::create([this](CCNode*) {
                                     // Comes before the rest, since _onSecond() does nothing while
                                     // the buttons are off, even when _buildPage() calls it.
                                     enableButtons();
                                     // At the same level the page is still right and needs only a
                                     // refresh. A new level changes the panel, the gauges and
                                     // perhaps the foods, so the page is built anew.
                                     if (_getItem()->getLevel() == _shownLevel) return _onSecond(0);
                                     _buildPage();
                                     NewsTeller::getInstance()->tellNext();
                                 })));
}

// --- who comes along

// The button that was pressed is part of the page.
void PetHousePopup::_onCompanion() {
    Player* player = Player::getInstance();
    const int id = _getItem()->getId();
    const bool goesAlong = !player->isPetEquipped(id);
    if (goesAlong) player->equipPet(id);
    else player->unequipPet();
    // An action without delay runs at a later step of the action manager, when the button's
    // handler has returned. Rebuilding right here would remove the button in the middle of its own
    // event.
    runAction(CCCallFunc::create([this, goesAlong](CCNode*) {
        _buildPage();
        if (goesAlong) PetEquippedPopup::create()->open();
    }));
}

void PetHousePopup::_onShop() {
    // Queued before closing, so that the shop is already waiting when this popup goes.
    PetShopPopup::create(_getPet()->getShop())->enqueue(Popup::kNext);
    close();
}

}  // namespace vorlane
