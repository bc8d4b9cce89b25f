/*
 * Keeps each adopted pet's level, missing loyalty and current meal, and turns them into
 * dictionaries and back. PetData holds the records by id and passes feeding on to them, while the
 * loyalty steps and the longest meal are read from the rules when needed. A pet that the rules
 * don't list stays in the map and is saved again, but lookups and lists leave it out. The end of a
 * meal is stored as a point in time; the seconds left are a snapshot that goes stale until
 * updateTimer runs.
 */
#include "Managers/Pets/PetData.h"

#include <algorithm>

#include "Content/FlashVars.h"
#include "Managers/Rewards/TrophyManager.h"
#include "Player/Player.h"
#include "Util/utilsData.h"
#include "Util/utilsMath.h"
#include "cocos2d/base/CCArray.h"
#include "cocos2d/base/CCDictionary.h"
#include "cocos2d/base/CCValues.h"

namespace vorlane {

namespace {

// What only another version of the game knows stays adopted, but nobody sees it.
bool isKnown(int petId) { return FlashVars::getRuleDictionary("pets." + std::to_string(petId)) != nullptr; }

CCArray* getLoyaltyTable(int petId) { return FlashVars::getRuleArray("pets." + std::to_string(petId) + ".loyalty"); }

}  // namespace

// --- one pet

PetDataItem::PetDataItem(int id) : _id(id), _loyalty(utils::getIntAtIndex(getLoyaltyTable(id), 0)) {}

PetDataItem::PetDataItem(int id, CCDictionary* saved)
    : _id(id),
      _level(utils::parseIntForKey(saved, "level")),
      _loyalty(utils::parseIntForKey(saved, "loyalty")),
      _foodId(utils::parseIntForKey(saved, "food_id")),
      _feedTime(utils::parseLongForKey(saved, "feed_time")),
      _firstUse(utils::getBoolForKey(saved, "first_use")) {
    if (_feedTime < 1) return;
    _remaining = static_cast<int>(_feedTime - utils::currentTime());
    // A meal that ended while the game was closed is dropped here: an end of 1000 read at 1200
    // leaves -200.
    if (_remaining <= 0) clearFood();
}

CCDictionary* PetDataItem::toDictionary() const {
    CCDictionary* saved = CCDictionary::create();
    saved->setObject(CCInteger::create(_level), "level");
    saved->setObject(CCInteger::create(_loyalty), "loyalty");
    saved->setObject(CCLong::create(_feedTime), "feed_time");
    saved->setObject(CCInteger::create(_foodId), "food_id");
    saved->setObject(CCBool::create(_firstUse), "first_use");
    return saved;
}

// Points pay off the missing loyalty step by step and can cross several levels. With a table of
// 10, 20, a new pet fed 25 pays 10, reaches level 2 with 20 missing, and pays the other 15, so 5
// remain.
bool PetDataItem::feed(int points) {
    CCArray* table = getLoyaltyTable(_id);
    const int before = _level;
    while (points > 0) {
        const int taken = std::min(_loyalty, points);
        const bool full = _loyalty <= points;
        _loyalty -= taken;
        points -= taken;
        if (full && _level < kMaxLevel) {
            ++_level;
            // The table counts from 0 and levels from 1, so this is what the level just reached
            // needs for the next.
            if (table) _loyalty = utils::getIntAtIndex(table, _level - 1);
        }
        // At the top level _loyalty isn't filled up again, so points would stop falling and the
        // loop wouldn't end. What is left over is lost.
        if (_level == kMaxLevel) break;
    }
    return _level > before;
}

void PetDataItem::setFood(int foodId, int duration) {
    _foodId = foodId;
    _feedTime = utils::currentTime() + duration;
    _remaining = duration;
}

void PetDataItem::clearFood() { _foodId = _remaining = 0, _feedTime = 0; }

// No meal lasts longer than it can, whatever the clock said when it began.
void PetDataItem::updateTimer() {
    // Once _remaining has run out it isn't worked out again; the food id stays until clearFood or
    // a new meal.
    if (_feedTime < 1 || _foodId < 1 || _remaining < 1) return;
    const int longest = FlashVars::getRuleInt("pet_foods." + std::to_string(_foodId) + ".time");
    const int64_t now = utils::currentTime();
    // With a longest time of 600 at 1000, an end of 5000 becomes 1600. A rule of 0 sets no limit.
    if (longest > 0 && _feedTime > now + longest) {
        _feedTime = now + longest;
        Player::getInstance()->saveGameState();  // else it would begin anew with each start
    }
    _remaining = static_cast<int>(_feedTime - now);
}

// --- all pets

PetData* PetData::create() { return autoreleased(new PetData); }

PetData* PetData::createWithDictionary(CCDictionary* saved) {
    PetData* data = create();
    data->initWithDictionary(saved);
    return data;
}

void PetData::initWithDictionary(CCDictionary* saved) {
    _adopted.clear();
    _equipped = utils::parseIntForKey(saved, "equipped");
    for (const auto& [id, record] : utils::getRecords(utils::getDictionaryForKey(saved, "adopted"))) {
        _adopted[id] = RefPtr<PetDataItem>::adopt(new PetDataItem(id, record));
    }
}

CCDictionary* PetData::toDictionary() const {
    CCDictionary* adopted = CCDictionary::create();
    // Goes over the map itself, not getAdoptedItems, or pets unknown to the rules would be lost
    // with the next save.
    for (const auto& [id, pet] : _adopted) adopted->setObject(pet->toDictionary(), std::to_string(id));
    CCDictionary* saved = CCDictionary::create();
    saved->setObject(CCInteger::create(_equipped), "equipped");
    saved->setObject(adopted, "adopted");
    return saved;
}

bool PetData::adopt(int id) {
    // An unknown pet counts here too, so its saved progress isn't overwritten by a new record.
    if (_adopted.count(id)) return false;
    _adopted[id] = RefPtr<PetDataItem>::adopt(new PetDataItem(id));
    TrophyManager::getInstance()->checkUnlocks();
    return true;
}

PetDataItem* PetData::getItem(int id) const {
    const auto pet = _adopted.find(id);
    return pet == _adopted.end() || !isKnown(id) ? nullptr : pet->second.get();
}

CCArray* PetData::getAdoptedItems() const {
    CCArray* items = CCArray::create();
    for (const auto& [id, pet] : _adopted) {
        if (isKnown(id)) items->addObject(pet);
    }
    return items;
}

bool PetData::equip(int id) {
    // Unknown pets are refused as well, because isAdopted asks getItem. The pet equipped before
    // then stays.
    if (!isAdopted(id)) return false;
    _equipped = id;
    return true;
}

bool PetData::feed(int id, int points) {
    PetDataItem* pet = getItem(id);
    const bool grown = pet && pet->feed(points);
    if (grown) TrophyManager::getInstance()->checkUnlocks();
    return grown;
}

int PetData::countHungry() const {
    int count = 0;
    for (auto* pet : getAdoptedItems()->as<PetDataItem>()) {
        // Renewed first, since the next line relies on the seconds left. This can save the game
        // when a meal is shortened.
        pet->updateTimer();
        count += pet->getLevel() < PetDataItem::kMaxLevel && (pet->getFoodId() <= 0 || pet->getRemaining() < 1);
    }
    return count;
}

}  // namespace vorlane
