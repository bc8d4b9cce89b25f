#pragma once

#include <string>
#include <unordered_map>
#include <vector>

#include "Content/FileDownloadManager.h"
#include "cocos2d/base/CCDictionary.h"
#include "vorlane.h"

namespace vorlane {

class AvatarData;
class AvatarItem;
class User;

// The catalogue of avatar items, and the pictures of avatars and items. All art lies on one canvas, a layer for each kind of item. What was
// drawn once is kept in files, "data/avatars/" of the library, for as long as the avatar looks the same.
class AvatarManager : public FileDownloadManagerDelegate {
public:
    static AvatarManager* getInstance();

    // --- the catalogue (AvatarManager.cpp)
    void loadShopItems();
    void loadItemPlists();                                   // finds out which art there is
    static int getItemId(const std::string& key);            // of "item_12"; -1 when it isn't one
    AvatarItem* getItem(int id) const;                       // or null
    AvatarItem* getItemByKey(const std::string& key) const;  // or null
    std::vector<int> getItemIds() const;                     // in the catalogue's order
    bool hasItemArt(int id) const;

    CCArray* getItemsForLevel(int level) const;        // keys of those that it unlocks
    CCArray* getItemsUnlockedByRing(int medal) const;  // keys of those that the last one of its kind brought; 4 to 6
    bool isItemUnlocked(int id) const { return hasItemArt(id); }
    CCDictionary* getUnlockingNode(int itemId) const;  // "case_id" and "node_id"; or null
    int getHotItemCount() const;                       // highlighted in the shop, and not the player's
    static int getSexChangeCost();

    // Items for elite medals may come as an archive of their own.
    bool needsEliteDownload(bool* hasRingItems = nullptr) const;
    static std::string getEliteAddress();
    static bool isEliteDownloading();
    bool startEliteDownload();  // false when it is under way already
    void onFileDownloadFinished(const std::string& url, DownloadState state) override;

    // --- pictures (AvatarPictures.cpp): 512 x 512 unless a size is given, around their middle
    void loadArtAhead() const;  // begins to, for screens that will draw some
    void loadCaches();
    CCNode* createTeammateAvatar(User* user, bool mipmap);  // from its file when that is still right
    bool hasTeammateAvatar(User* user, bool mustBeLoaded) const;
    CCSprite* createAvatarPicture(const AvatarData& avatar) const { return renderAvatar(avatar, ""); }
    // Saves it as well unless the path is empty. Complete: nothing worn is missing its art.
    CCSprite* renderAvatar(const AvatarData& avatar, const std::string& savePath, bool* complete = nullptr) const;

    // An item on a whole figure, or on the part of it that it belongs to.
    enum ItemPreview { kOnFigure = 0, kOnModel = 1 };
    CCSprite* createItemPreview(int id, int mode) const { return renderItemPreview(id, mode, 512, ""); }  // or null
    CCSprite* renderItemPreview(int id, int mode, int size, const std::string& savePath) const;           // or null
    CCSprite* getShopItemPicture(int id, bool mipmap);  // 256 x 256, from its file when that is still right; or null
    bool isShopItemPictureCached(int id) const;
    bool drawShopItemAhead();                                                      // the next one without a picture; false when all have theirs
    CCSprite* createOutfitPicture(const std::vector<int>& ids, int gender) const;  // without faces; null for no items

private:
    AvatarManager() = default;

    AvatarItem* _getDrawnItem(AvatarItem* worn, int gender) const;
    bool _isAvatarValid(CCDictionary* entry, const AvatarData& avatar) const;
    CCSprite* _drawForCache(const std::string& key, const AvatarData& avatar);
    void _trimAvatarsCache();
    std::string _getSheetHash(int id) const;
    static std::string _getTextureName(const std::string& sheet);

    RefPtr<CCDictionary> _catalogue, _unlockingNodes;
    std::unordered_map<std::string, std::string> _sheetsByFrame;
    std::string _artSizes;  // of all sheets: kept with each picture, it tells whether that shows what has been drawn anew since
    RefPtr<CCDictionary> _avatarsCache, _itemsCache;
};

}  // namespace vorlane
