// The player's part of the sticker albums.

#include "Case/CurrentCity.h"
#include "Case/District.h"
#include "Managers/Stickers/StickerCollection.h"
#include "Player/Player.h"
#include "Player/storedValues.h"
#include "Util/utilsData.h"

namespace vorlane {

namespace {

constexpr char kNewStickers[] = "new_stickers";

}  // namespace

// All cases share one dictionary, with the case id as text for the key. Without save, a caller can
// change several cases and write the game state once at the end.
void Player::setStickersCase(int caseId, const std::string& owned, bool save) {
    putText(utils::getDictionaryForKey(_gameState, "stickers_case", true, true), std::to_string(caseId), owned);
    if (save) saveGameState();
}

std::string Player::getStickersCase(int caseId) const { return utils::getStringForKey(getStickersCaseDictionary(), std::to_string(caseId)); }

CCDictionary* Player::getStickersCaseDictionary() const { return utils::getDictionaryForKey(_gameState, "stickers_case"); }

void Player::setStickersPack(CCDictionary* packs, bool save) {
    if (!packs) return;
    // The whole dictionary is replaced, not merged: a pack that the new one lacks is gone. Null is
    // ignored and leaves the old one.
    _gameState->setObject(packs, "stickers_pack");
    if (save) saveGameState();
}

// Makes the dictionary when there is none, since callers such as _mergeServerStickers() write
// straight into the result.
CCDictionary* Player::getStickersPack() { return utils::getDictionaryForKey(_gameState, "stickers_pack", true, true); }

void Player::setStickersDust(int dust, bool save) {
    putInt(_gameState, "stickers_dust", dust);
    if (save) saveGameState();
}

int Player::getStickersDust() const { return utils::parseIntForKey(_gameState, "stickers_dust"); }

void Player::addStickersXp(int xp, bool save) {
    // Adds to what is there, unlike setStickersDust(), which takes the new total: 40 and 15 more
    // make 55.
    putInt(_gameState, "stickers_xp", getStickersXp() + xp);
    if (save) saveGameState();
}

int Player::getStickersXp() const { return utils::parseIntForKey(_gameState, "stickers_xp"); }

// --- new ones: noted in the settings by their keys, until the player has seen them in the album

void Player::addNewSticker(const StickerId& sticker) {
    const std::string key = StickerCollection::makeStickerKey(sticker);
    // A sticker for which no key can be made isn't noted. The settings aren't saved here.
    if (!key.empty()) putBool(utils::getDictionaryForKey(_settings, kNewStickers, true, true), key, true);
}

void Player::removeNewSticker(const StickerId& sticker) {
    CCDictionary* stickers = utils::getDictionaryForKey(_settings, kNewStickers);
    if (stickers) stickers->removeObjectForKey(StickerCollection::makeStickerKey(sticker));
}

// Those that the player owns: the account's game may be another one now.
std::vector<StickerId> Player::_getNewStickers() const {
    std::vector<StickerId> stickers;
    CCDictionary* noted = utils::getDictionaryForKey(_settings, kNewStickers);
    if (!noted) return stickers;
    for (auto* key : noted->allKeys()->as<CCString>()) {
        const StickerId sticker = StickerCollection::parseStickerKey(key->getString());
        // A mark whose sticker isn't owned is passed over but not deleted, so it counts again once
        // the sticker is owned.
        if (StickerCollection::getInstance()->isStickerOwned(sticker)) stickers.push_back(sticker);
    }
    return stickers;
}

bool Player::isStickerNew(const StickerId& sticker) const {
    CCDictionary* noted = utils::getDictionaryForKey(_settings, kNewStickers);
    // The same two conditions as in _getNewStickers(), so a sticker is new here exactly when it is
    // in that list.
    return noted && noted->objectForKey(StickerCollection::makeStickerKey(sticker)) && StickerCollection::getInstance()->isStickerOwned(sticker);
}

// The first one by case and place that the player owns and whose case fits; without an album when there is none.
StickerId Player::_findNewSticker(const std::function<bool(int caseId)>& fits) const {
    StickerId first;
    for (const StickerId& sticker : _getNewStickers()) {
        if (!fits(sticker.caseId)) continue;
        // An empty album means that nothing was found yet. Pairs compare the case first and then
        // the index, so place 9 of case 2 comes before place 1 of case 3, whatever the order of
        // the keys in the settings.
        if (first.album.empty() || std::pair(sticker.caseId, sticker.index) < std::pair(first.caseId, first.index)) first = sticker;
    }
    return first;
}

int Player::getNewStickersCount() const { return static_cast<int>(_getNewStickers().size()); }

bool Player::hasNewStickersInCase(int caseId) const {
    return !_findNewSticker([=](int each) { return each == caseId; }).album.empty();
}

// Relies on makeStickerKey() giving an empty key for a sticker without an album, which is what
// _findNewSticker() returns when nothing fits.
bool Player::hasNewStickersInCity(int cityId) const { return !getFirstNewStickerInCity(cityId).empty(); }

bool Player::hasNewStickersInDistrict(int cityId, int districtId, District* district) const {
    // The district can be passed in to spare the search. When none is found either, the check
    // below answers false before the condition would use the null pointer.
    if (!district) district = CurrentCity::getDistrictOfCity(cityId, districtId);
    return district && !_findNewSticker([=](int each) { return district->hasCase(each); }).album.empty();
}

std::string Player::getFirstNewStickerInCity(int cityId) const {
    // A case belongs to the city that CurrentCity names for it, so the answer is the earliest new
    // sticker over all cases of that city.
    return StickerCollection::makeStickerKey(_findNewSticker([=](int each) { return CurrentCity::getCityIdOfCase(each) == cityId; }));
}

}  // namespace vorlane
