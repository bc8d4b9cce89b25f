/*
 * Reads the shop catalogue and the unlock records from JSON and answers lookups by id, key or
 * level. loadShopItems fills the dictionaries that the lookups read, so it has to come first.
 * Items aren't kept: each lookup builds a new one from its record.
 */
#include "Managers/Avatar/AvatarManager.h"

#include <cstdlib>

#include "Json/CCJSONConverter.h"
#include "Managers/Avatar/AvatarItem.h"
#include "Util/FileUtils.h"
#include "Util/utilsData.h"
#include "cocos2d/base/CCArray.h"
#include "cocos2d/base/CCValues.h"
#include "cocos2d/nodes/CCNode.h"

namespace vorlane {

namespace {

const std::string kItemPrefix = "item_";

std::string getKey(int id) { return kItemPrefix + std::to_string(id); }

CCDictionary* readContent(const std::string& name) {
    // A path that can't be resolved gives an empty dictionary, so that loading goes on without
    // those records.
    const std::string path = FileUtils::resolveContentPath("avatar/" + name);
    return path.empty() ? CCDictionary::create() : CCJSONConverter::sharedConverter()->dictionaryFromString(FileUtils::readFile(path));
}

}  // namespace

AvatarManager* AvatarManager::getInstance() {
    static auto* manager = new AvatarManager;
    return manager;
}

void AvatarManager::loadShopItems() {
    _catalogue = readContent("shop_items.json");
    _unlockingNodes = readContent("shop_items_unlock.json");
    _keysByLevel = CCDictionary::create();
    // Turns the catalogue round: "item_5" with level 3 goes into the array under "3". A level of 0
    // or less is left out.
    for (auto* key : _catalogue->allKeys()->as<CCString>()) {
        const int level = utils::getIntForKey(utils::getDictionaryForKey(_catalogue, key->getString()), "item_unlock_level");
        if (level > 0) utils::getArrayForKey(_keysByLevel, std::to_string(level), true)->addObject(key);
    }
}

int AvatarManager::getItemId(const std::string& key) {
    // In "item_12" the prefix is at 0, so atoi reads from offset 5 and gives 12. Without digits
    // after the prefix the result is 0, not -1.
    const std::size_t place = key.find(kItemPrefix);
    return place == std::string::npos ? -1 : std::atoi(key.c_str() + place + kItemPrefix.size());
}

AvatarItem* AvatarManager::getItem(int id) const {
    CCDictionary* record = utils::getDictionaryForKey(_catalogue, getKey(id));
    // isItemUnlocked relies on null for an id without a record.
    return record ? AvatarItem::create(id, record) : nullptr;
}

AvatarItem* AvatarManager::getItemByKey(const std::string& key) const {
    const int id = getItemId(key);
    return id < 0 ? nullptr : getItem(id);
}

CCArray* AvatarManager::getItemsForLevel(int level) const { return utils::getArrayForKey(_keysByLevel, std::to_string(level)); }

CCDictionary* AvatarManager::getUnlockingNode(int itemId) const { return utils::getDictionaryForKey(_unlockingNodes, getKey(itemId)); }

CCNode* AvatarManager::createTeammateAvatar(User* user, bool mipmap) { return CCNode::create(); }

}  // namespace vorlane
