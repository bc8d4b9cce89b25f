/*
 * Turns sticker keys into ids and back, looks up which stickers are owned, and adds packs.
 * Ownership and pack counts lie with the player and are read anew for each call.
 */
#include "Managers/Stickers/StickerCollection.h"

#include <cstdlib>

#include "Player/Player.h"
#include "Util/FileUtils.h"
#include "Util/utils.h"
#include "cocos2d/base/CCDictionary.h"
#include "cocos2d/base/CCValues.h"

namespace vorlane {

namespace {

constexpr char kCaseAlbum[] = "C";
constexpr int kXpForPacks = 5;

}  // namespace

StickerCollection* StickerCollection::getInstance() {
    static auto* collection = new StickerCollection;
    return collection;
}

StickerId StickerCollection::parseStickerKey(const std::string& key) {
    const std::vector<std::string> parts = utils::split(key, "_");
    if (parts.size() != 2 || parts[0].empty()) return {};
    // "C12_3" becomes album "C", case 12, index 3. Where digits are missing atoi gives 0, and
    // isStickerOwned refuses index 0.
    return {parts[0].substr(0, 1), std::atoi(parts[0].c_str() + 1), std::atoi(parts[1].c_str())};
}

std::string StickerCollection::makeStickerKey(const StickerId& sticker) {
    if (sticker.album.empty()) return "";
    return sticker.album + std::to_string(sticker.caseId) + "_" + std::to_string(sticker.index);
}

std::string StickerCollection::getCollectionFolder() { return FileUtils::getContentUpdatePath() + "features/stickers/collection/"; }

bool StickerCollection::isStickerOwned(const StickerId& sticker) const {
    // Indexes start at 1; a lower one would wrap round to a huge place in the subtraction below.
    if (sticker.album != kCaseAlbum || sticker.index < 1) return false;
    const std::vector<bool> owned = utils::bitsFromString(Player::getInstance()->getStickersCase(sticker.caseId));
    const auto place = static_cast<std::size_t>(sticker.index - 1);
    // Sticker 1 is the first bit. One beyond the end of the bits counts as not owned.
    return place < owned.size() && owned[place];
}

bool StickerCollection::isUnlocked() const {
    constexpr int kCase = 2, kSilver = 2;
    return Player::getInstance()->getCaseMedal(kCase) >= kSilver;
}

void StickerCollection::addPacks(const StickerPackId& pack, int count, bool withXp) {
    if (count <= 0) return;
    Player* player = Player::getInstance();
    CCDictionary* packs = player->getStickersPack();
    CCDictionary* ofSource = utils::getDictionaryForKey(packs, pack.source, true, true);
    const std::string key = std::to_string(pack.caseId);
    // Counts lie by source, then by case: 2 packs on top of 3 give 5.
    ofSource->setObject(CCInteger::create(utils::parseIntForKey(ofSource, key) + count), key);
    player->setStickersPack(packs, true);
    // The XP doesn't depend on count: three packs at once bring 5, like a single one.
    if (withXp) player->addStickersXp(kXpForPacks, true);
}

}  // namespace vorlane
