/*
 * Builds autoreleased items from catalogue records and decides which two can be worn together;
 * whoever keeps an item has to retain it.
 */
#include "Managers/Avatar/AvatarItem.h"

#include "Util/utilsData.h"

namespace vorlane {

AvatarItem* AvatarItem::create(int id, CCDictionary* record) {
    auto* item = new AvatarItem(id, record);
    item->autorelease();
    return item;
}

AvatarItem::AvatarItem(int id, CCDictionary* record)
    : _id(id),
      _gender(utils::getIntForKey(record, "item_gender")),
      _category(utils::getStringForKey(record, "item_category")),
      _type(utils::getStringForKey(record, "item_type")) {}

bool AvatarItem::isCompatibleWith(const AvatarItem* other) const {
    if (!other) return true;
    // Mask and glasses exclude each other in either order, though their types differ.
    const bool maskAndGlasses = (_type == "mask" && other->_type == "glasses") || (_type == "glasses" && other->_type == "mask");
    return _type != other->_type && !maskAndGlasses;
}

}  // namespace vorlane
