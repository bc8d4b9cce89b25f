/*
 * Turns a catalogue record into an item and answers the questions of the shop and the avatar about
 * it. The constructor copies the fields once, and after that only the new mark changes, through
 * refreshIsNew. isCompatibleWith decides what AvatarData::equip takes off, while isVisible and
 * compare choose and order what the shop shows, the former with the help of the player's state.
 */
#include "Managers/Avatar/AvatarItem.h"

#include <set>
#include <tuple>

#include "Managers/Avatar/AvatarData.h"
#include "Managers/Avatar/AvatarManager.h"
#include "Player/Player.h"
#include "Util/utilsData.h"
#include "cocos2d/base/CCDictionary.h"

namespace vorlane {

// The item is autoreleased, so whoever keeps it must retain it.
AvatarItem* AvatarItem::create(int id, CCDictionary* record) { return autoreleased(new AvatarItem(id, record)); }

AvatarItem* AvatarItem::createUnderwear(int gender) {
    AvatarItem* item = create(0, nullptr);
    item->_gender = gender;
    item->_category = item->_type = "clothes";
    item->_symbol = "underwear_" + std::to_string(gender);
    return item;
}

AvatarItem::AvatarItem(int id, CCDictionary* record)
    : _id(id),
      _gender(utils::getIntForKey(record, "item_gender")),
      _category(utils::getStringForKey(record, "item_category")),
      _type(utils::getStringForKey(record, "item_type")),
      _symbol(utils::getStringForKey(record, "item_symbol")),
      _isReward(utils::getIntForKey(record, "item_is_a_reward") != 0),
      _isInStore(utils::getIntForKey(record, "item_is_in_store") != 0),
      _currency(utils::getIntForKey(record, "item_currency")),
      _price(utils::getIntForKey(record, "item_price")),
      _unlockLevel(utils::getIntForKey(record, "item_unlock_level")),
      _hotOrder(utils::getIntForKey(record, "item_hot_order")),
      _unlockRing(utils::getDictionaryForKey(record, "item_unlock_ring")) {
    // Without a requirement the three counts stay at -1.
    if (!_unlockRing) return;
    _goldRings = utils::getIntForKey(_unlockRing, "gold");
    _silverRings = utils::getIntForKey(_unlockRing, "silver");
    _bronzeRings = utils::getIntForKey(_unlockRing, "bronze");
}

// Tries the highest medal first: 0 gold, 3 silver and 5 bronze give kSilverRing and 3.
std::pair<int, int> AvatarItem::getRingRequirement() const {
    if (_goldRings > 0) return {kGoldRing, _goldRings};
    if (_silverRings > 0) return {kSilverRing, _silverRings};
    if (_bronzeRings > 0) return {kBronzeRing, _bronzeRings};
    return {-1, -1};
}

bool AvatarItem::isWornOnFace() const {
    static const std::set<std::string> kTypes = {"scar", "tattoo", "facial_hair", "glasses", "mask"};
    return kTypes.count(_type) > 0;
}

void AvatarItem::refreshIsNew() { _isNew = Player::getInstance()->isNewItem(_id); }

// Two items of one type exclude each other, and so do a mask and glasses although their types
// differ. The answer is the same whichever of the two is asked.
bool AvatarItem::isCompatibleWith(const AvatarItem* other) const {
    if (!other) return true;
    const bool maskAndGlasses = (_type == "mask" && other->_type == "glasses") || (_type == "glasses" && other->_type == "mask");
    return _type != other->_type && !maskAndGlasses;
}

bool AvatarItem::isVisible() const {
    // Comes first, since an item without art stays hidden even if the player owns it.
    if (!AvatarManager::getInstance()->hasItemArt(_id)) return false;
    if (needsRings()) return true;
    if (!_isReward && _isInStore) return true;
    // What remains are rewards and items not in the store, which show once they are owned, worn or
    // unlocked by a case.
    const Player* player = Player::getInstance();
    const AvatarData* avatar = player->getAvatarData();
    return avatar->isOwned(_id) || avatar->isEquipped(_id) || player->isAvatarItemUnlockedByCase(_id);
}

// Relies on the stored new mark, so refreshIsNew has to run before sorting.
bool AvatarItem::compare(const AvatarItem* a, const AvatarItem* b) {
    if (!a || !b) return false;
    const auto order = [](const AvatarItem* item) {
        // Compared from left to right, lower first. The mark is negated because false sorts before
        // true: at equal hot order, a new item for 500 precedes an old one for 100. The id at the
        // end settles ties.
        return std::make_tuple(item->_hotOrder, !item->_isNew, item->_price, item->_unlockLevel, item->_goldRings, item->_silverRings,
                               item->_bronzeRings, item->_id);
    };
    return order(a) < order(b);
}

}  // namespace vorlane
