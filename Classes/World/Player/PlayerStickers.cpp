// The player's part of the sticker albums. Which stickers are new is known until the program ends.

#include <algorithm>

#include "Case/CurrentCity.h"
#include "Case/District.h"
#include "Managers/Stickers/StickerCollection.h"
#include "Player/Player.h"
#include "Player/storedValues.h"
#include "Util/utilsData.h"

namespace vorlane {

void Player::setStickersCase(int caseId, const std::string& owned, bool save) {
    putText(utils::getDictionaryForKey(_gameState, "stickers_case", true, true), std::to_string(caseId), owned);
    if (save) saveGameState();
}

std::string Player::getStickersCase(int caseId) const { return utils::getStringForKey(getStickersCaseDictionary(), std::to_string(caseId)); }

CCDictionary* Player::getStickersCaseDictionary() const { return utils::getDictionaryForKey(_gameState, "stickers_case"); }

void Player::setStickersPack(CCDictionary* packs, bool save) {
    if (!packs) return;
    _gameState->setObject(packs, "stickers_pack");
    if (save) saveGameState();
}

CCDictionary* Player::getStickersPack() { return utils::getDictionaryForKey(_gameState, "stickers_pack", true, true); }

void Player::setStickersDust(int dust, bool save) {
    putInt(_gameState, "stickers_dust", dust);
    if (save) saveGameState();
}

int Player::getStickersDust() const { return utils::parseIntForKey(_gameState, "stickers_dust"); }

void Player::addStickersXp(int xp, bool save) {
    putInt(_gameState, "stickers_xp", getStickersXp() + xp);
    if (save) saveGameState();
}

int Player::getStickersXp() const { return utils::parseIntForKey(_gameState, "stickers_xp"); }

// --- new ones

void Player::addNewSticker(const StickerId& sticker) {
    const std::string key = StickerCollection::makeStickerKey(sticker);
    if (!key.empty() && !_isNewStickerKey(key)) _newStickers.push_back(key);
}

void Player::removeNewSticker(const StickerId& sticker) {
    const std::string key = StickerCollection::makeStickerKey(sticker);
    _newStickers.erase(std::remove(_newStickers.begin(), _newStickers.end(), key), _newStickers.end());
}

bool Player::_isNewStickerKey(const std::string& key) const {
    return std::find(_newStickers.begin(), _newStickers.end(), key) != _newStickers.end();
}

bool Player::isStickerNew(const StickerId& sticker) const {
    return StickerCollection::getInstance()->isStickerOwned(sticker) && _isNewStickerKey(StickerCollection::makeStickerKey(sticker));
}

// The first one by case and place that the player owns and whose case fits; without an album when there is none.
StickerId Player::_findNewSticker(const std::function<bool(int caseId)>& fits) const {
    StickerId first;
    for (const std::string& key : _newStickers) {
        const StickerId sticker = StickerCollection::parseStickerKey(key);
        if (sticker.album != "C" || !StickerCollection::getInstance()->isStickerOwned(sticker) || !fits(sticker.caseId)) continue;
        if (first.album.empty() || std::pair(sticker.caseId, sticker.index) < std::pair(first.caseId, first.index)) first = sticker;
    }
    return first;
}

int Player::getNewStickersCount() const {
    const auto isOwned = [](const std::string& key) { return StickerCollection::getInstance()->isStickerKeyOwned(key); };
    return static_cast<int>(std::count_if(_newStickers.begin(), _newStickers.end(), isOwned));
}

bool Player::hasNewStickersInCase(int caseId) const {
    return !_findNewSticker([=](int each) { return each == caseId; }).album.empty();
}

bool Player::hasNewStickersInCity(int cityId) const { return !getFirstNewStickerInCity(cityId).empty(); }

bool Player::hasNewStickersInDistrict(int cityId, int districtId, District* district) const {
    if (!district) district = CurrentCity::getDistrictOfCity(cityId, districtId);
    return district && !_findNewSticker([=](int each) { return district->hasCase(each); }).album.empty();
}

std::string Player::getFirstNewStickerInCity(int cityId) const {
    return StickerCollection::makeStickerKey(_findNewSticker([=](int each) { return CurrentCity::getCityIdOfCase(each) == cityId; }));
}

}  // namespace vorlane
