/*
 * Holds an avatar as a gender and two lists of item ids, one worn and one in the wardrobe, and
 * converts them to and from a dictionary. The add and remove methods change one list and check
 * nothing but repeats. equip and unequip build on them to move ids between the lists, and equip
 * asks AvatarManager for the items to find out what clashes.
 */
#include "Managers/Avatar/AvatarData.h"

#include <algorithm>

#include "Managers/Avatar/AvatarItem.h"
#include "Managers/Avatar/AvatarManager.h"
#include "Util/utilsData.h"
#include "cocos2d/base/CCArray.h"
#include "cocos2d/base/CCDictionary.h"
#include "cocos2d/base/CCValues.h"

namespace vorlane {

namespace {

using Ids = std::vector<int>;

void add(Ids& ids, int id) {
    if (!utils::contains(ids, id)) ids.push_back(id);
}

void remove(Ids& ids, int id) {
    const auto place = std::find(ids.begin(), ids.end(), id);
    if (place != ids.end()) ids.erase(place);
}

CCArray* writeIds(const Ids& ids) {
    CCArray* saved = CCArray::create();
    for (const int id : ids) saved->addObject(CCInteger::create(id));
    return saved;
}

}  // namespace

const Ids& AvatarData::getFirstItems(int gender) {
    static const Ids kNone{0, 0, 0}, kMale{12, 84, 89}, kFemale{6, 2, 64};
    // Any gender but 1 and 2 gets three zeros.
    return gender == 1 ? kMale : gender == 2 ? kFemale : kNone;
}

void AvatarData::reset(int gender) {
    _gender = gender;
    resetEquipped(gender, true);
}

void AvatarData::initWithDictionary(CCDictionary* saved) {
    if (!saved) return reset(2);
    _gender = utils::parseIntForKey(saved, "gender");
    _equipped = utils::readInts(utils::getArrayForKey(saved, "equipped"));
    _owned = utils::readInts(utils::getArrayForKey(saved, "owned"));
}

CCDictionary* AvatarData::toDictionary() const {
    CCDictionary* saved = CCDictionary::create();
    saved->setObject(CCInteger::create(_gender), "gender");
    saved->setObject(writeIds(_equipped), "equipped");
    // Left out when empty, so a reader must cope with a missing "owned".
    if (!_owned.empty()) saved->setObject(writeIds(_owned), "owned");
    return saved;
}

void AvatarData::copyFrom(const AvatarData& other) {
    *this = other;
    _owned.clear();
}

void AvatarData::resetEquipped(int gender, bool clearOwned) {
    _equipped = getFirstItems(gender);
    if (clearOwned) _owned.clear();
}

bool AvatarData::isEquipped(int id) const { return utils::contains(_equipped, id); }
void AvatarData::addEquipped(int id) { add(_equipped, id); }
void AvatarData::removeEquipped(int id) { remove(_equipped, id); }

bool AvatarData::hasSameEquipped(const Ids& ids) const {
    // The order doesn't matter. Equal sizes stand in for the check in the other direction, so ids
    // should hold no repeats. An empty list never matches, even when nothing is worn.
    return !ids.empty() && ids.size() == _equipped.size() && std::all_of(ids.begin(), ids.end(), [this](int id) { return isEquipped(id); });
}

bool AvatarData::isOwned(int id) const { return utils::contains(_owned, id); }
void AvatarData::addOwned(int id) { add(_owned, id); }
void AvatarData::removeOwned(int id) { remove(_owned, id); }

// Wearing 6, 2 and 64, equipping an item that clashes only with 2 moves 2 to the wardrobe and puts
// the new id after 6 and 64. An id unknown to the manager is added without displacing anything.
void AvatarData::equip(int id) {
    if (isEquipped(id)) return;
    const AvatarManager* manager = AvatarManager::getInstance();
    if (const AvatarItem* added = manager->getItem(id)) {
        // Loops over a copy, because unequip erases from _equipped.
        for (const int worn : Ids(_equipped)) {
            const AvatarItem* item = manager->getItem(worn);
            if (item && !item->isCompatibleWith(added)) unequip(worn);
        }
    }
    // Taken out of the wardrobe so that the id is never in both lists.
    removeOwned(id);
    addEquipped(id);
}

void AvatarData::unequip(int id) {
    // Without this check, an item that was not worn would get into the wardrobe.
    if (!isEquipped(id)) return;
    removeEquipped(id);
    addOwned(id);
}

void AvatarData::unequipAll() {
    for (const int id : Ids(_equipped)) unequip(id);
}

}  // namespace vorlane
