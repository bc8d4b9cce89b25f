#pragma once

#include <string>

#include "cocos2d/base/CCDictionary.h"
#include "vorlane.h"

namespace vorlane {

class AvatarItem;
class User;

// The catalogue of avatar items, and the pictures of avatars.
class AvatarManager {
public:
    static AvatarManager* getInstance();

    void loadShopItems();
    static int getItemId(const std::string& key);           // of "item_12"; -1 when it isn't one
    AvatarItem* getItem(int id) const;                      // or null
    AvatarItem* getItemByKey(const std::string& key) const;  // or null
    CCArray* getItemsForLevel(int level) const;             // keys of those that it unlocks; or null
    CCArray* getItemsUnlockedByRing(int medal) const { return nullptr; }  // keys of those that the last one brought; or null
    bool isItemUnlocked(int id) const { return getItem(id) != nullptr; }
    CCDictionary* getUnlockingNode(int itemId) const;       // "case_id" and "node_id"; or null
    int getHotItemCount() const { return 0; }               // highlighted in the shop, and not the player's

    CCNode* createTeammateAvatar(User* user, bool mipmap);

private:
    AvatarManager() = default;

    RefPtr<CCDictionary> _catalogue, _unlockingNodes;
    RefPtr<CCDictionary> _keysByLevel;
};

}  // namespace vorlane
