/*
 * Reads the catalogue of avatar items, notes which sheet of art holds each frame, and answers
 * questions about items from these two tables. loadShopItems has to run before a query can find an
 * item, and loadItemPlists before an item counts as having art. Queries over the whole catalogue
 * walk getItemIds and turn each id into an item with getItem. When the archive of elite items has
 * arrived, both loaders run again, so that the same queries see what it brought.
 */
#include "Managers/Avatar/AvatarManager.h"

#include <cstdlib>

#include "Content/FlashVars.h"
#include "Json/CCJSONConverter.h"
#include "Json/contentJSON.h"
#include "Managers/Avatar/AvatarData.h"
#include "Managers/Avatar/AvatarItem.h"
#include "Player/Player.h"
#include "Util/Endpoints.h"
#include "Util/FileUtils.h"
#include "Util/utilsData.h"
#include "cocos2d/base/CCArray.h"
#include "cocos2d/base/CCValues.h"

namespace vorlane {

namespace {

const std::string kItemPrefix = "item_";
// Each name is the start of numbered sheets. The elite families come last, so a frame name found
// in both kinds ends up pointing to the elite sheet.
const char* const kSheetFamilies[] = {"avatar_accessories",       "avatar_clothes",       "avatar_faces",       "avatar_hair",
                                      "elite_avatar_accessories", "elite_avatar_clothes", "elite_avatar_faces", "elite_avatar_hair"};

std::string getKey(int id) { return kItemPrefix + std::to_string(id); }

CCDictionary* readContent(const std::string& name) {
    return CCJSONConverter::sharedConverter()->dictionaryFromString(readContentJSON("avatar/" + name));
}

}  // namespace

AvatarManager* AvatarManager::getInstance() {
    static auto* manager = new AvatarManager;
    return manager;
}

void AvatarManager::loadShopItems() {
    _catalogue = readContent("shop_items.json");
    _unlockingNodes = readContent("shop_items_unlock.json");
}

// Rebuilds both tables from nothing, so that sheets that are gone leave no frames behind and sizes
// aren't added twice on a second run.
void AvatarManager::loadItemPlists() {
    _sheetsByFrame.clear();
    _artSizes.clear();
    for (const std::string family : kSheetFamilies) {
        for (int i = 0;; ++i) {
            const std::string sheet = family + "_" + std::to_string(i) + ".plist";
            const std::string path = FileUtils::resolveContentPath("avatar/" + sheet);
            // Sheets are numbered from 0 without gaps: the first number that is missing ends the
            // family, and a sheet after a gap would not be found.
            if (path.empty()) break;
            CCDictionary* frames = utils::getDictionaryForKey(CCDictionary::createWithContentsOfFile(path), "frames");
            if (!frames) continue;
            for (auto* frame : frames->allKeys()->as<CCString>()) _sheetsByFrame[frame->getString()] = sheet;
            // Textures of 1000 and 250 bytes give "/1000/250". The slash keeps neighbouring sizes
            // apart, so a changed size or another sheet changes the whole string, which the
            // picture caches compare.
            _artSizes += "/" + std::to_string(FileUtils::getFileSize(FileUtils::resolveContentPath("avatar/" + _getTextureName(sheet))));
        }
    }
    // Goes through _sheetsByFrame, so it has to wait until the loops have filled it.
    loadArtAhead();
}

int AvatarManager::getItemId(const std::string& key) {
    const std::size_t place = key.find(kItemPrefix);
    // "item_12" gives 12. atoi stops at the first letter that is no digit, and gives 0 when no
    // number follows the prefix.
    return place == std::string::npos ? -1 : std::atoi(key.c_str() + place + kItemPrefix.size());
}

AvatarItem* AvatarManager::getItem(int id) const {
    CCDictionary* record = utils::getDictionaryForKey(_catalogue, getKey(id));
    return record ? AvatarItem::create(id, record) : nullptr;
}

AvatarItem* AvatarManager::getItemByKey(const std::string& key) const {
    const int id = getItemId(key);
    return id < 0 ? nullptr : getItem(id);
}

std::vector<int> AvatarManager::getItemIds() const {
    std::vector<int> ids;
    if (!_catalogue) return ids;
    // The loops below use getItem's result for these ids without a check, which relies on keys
    // shaped as getKey builds them.
    for (auto* key : _catalogue->allKeys()->as<CCString>()) ids.push_back(getItemId(key->getString()));
    return ids;
}

bool AvatarManager::hasItemArt(int id) const {
    const AvatarItem* item = getItem(id);
    // For hair only the front frame decides; the back one isn't asked for.
    return item && _sheetsByFrame.count(item->getFrontFrame()) > 0;
}

// --- what unlocks items

CCArray* AvatarManager::getItemsForLevel(int level) const {
    CCArray* keys = CCArray::create();
    for (const int id : getItemIds()) {
        if (getItem(id)->getUnlockLevel() == level) keys->addObject(CCString::create(getKey(id)));
    }
    return keys;
}

// Expects that the new medal is counted already. It takes that one off again and keeps the items
// whose requirement fails without it and holds with it. With a third silver medal just won, before
// holds 2 silver ones, so an item for 3 is listed and one for 2 isn't.
CCArray* AvatarManager::getItemsUnlockedByRing(int medal) const {
    const Player* player = Player::getInstance();
    int before[3];
    for (int i = 0; i < 3; ++i) before[i] = player->getMedals(kBronzeRing + i) - (medal == kBronzeRing + i);
    CCArray* keys = CCArray::create();
    for (const int id : getItemIds()) {
        CCDictionary* requirement = getItem(id)->getUnlockRing();
        if (!requirement || player->meetsMedalRequirement(requirement, before) || !player->meetsMedalRequirement(requirement)) continue;
        keys->addObject(CCString::create(getKey(id)));
    }
    return keys;
}

CCDictionary* AvatarManager::getUnlockingNode(int itemId) const { return utils::getDictionaryForKey(_unlockingNodes, getKey(itemId)); }

int AvatarManager::getHotItemCount() const {
    const AvatarData* avatar = Player::getInstance()->getAvatarData();
    int count = 0;
    for (const int id : getItemIds()) {
        const AvatarItem* item = getItem(id);
        count += item->isInStore() && item->getHotOrder() != 0 && !avatar->isOwned(id) && !avatar->isEquipped(id);
    }
    return count;
}

int AvatarManager::getSexChangeCost() { return FlashVars::getRuleInt("sex_change_cost"); }

// --- the archive of elite items

bool AvatarManager::needsEliteDownload(bool* hasRingItems) const {
    bool found = false, hasArt = false;
    for (const int id : getItemIds()) {
        if (!getItem(id)->needsRings()) continue;
        // One ring item with art is enough to make the download needless. hasRingItems tells apart
        // the two reasons for false: no such items, or art that is there.
        found = true;
        hasArt |= hasItemArt(id);
    }
    if (hasRingItems) *hasRingItems = found;
    return found && !hasArt;
}

std::string AvatarManager::getEliteAddress() { return getEndpoints().features + "elite_avatar.7z"; }

bool AvatarManager::isEliteDownloading() { return FileDownloadManager::getInstance()->isDownloading(getEliteAddress()); }

bool AvatarManager::startEliteDownload() {
    FileDownloadManager* downloads = FileDownloadManager::getInstance();
    const std::string folder = FileUtils::getContentUpdatePath() + "avatar/";
    // Registered before the start, so that the end is reported here however soon it comes.
    downloads->addDelegate(this);
    FileUtils::createDirectory(folder, true);
    return downloads->startDownload(getEliteAddress(), folder);
}

void AvatarManager::onFileDownloadFinished(const std::string& url, DownloadState state) {
    // Delegates hear of other downloads too.
    if (url != getEliteAddress()) return;
    if (state == DownloadState::Done) {
        loadShopItems();
        loadItemPlists();
    }
    // Done after a failure as well; the next startEliteDownload registers again.
    FileDownloadManager::getInstance()->removeDelegate(this);
}

}  // namespace vorlane
