/*
 * Keeps the rules of the sticker albums: which stickers exist, which pages are open, when
 * something is complete and which pack comes next. The object has no data of its own and reads and
 * writes everything through Player. The stickers of a case are stored as a text of bits, and
 * completeness is counted from these bits, first for a case, then a city, then the whole
 * collection. Packs are numbers stored by source and then by case.
 */
#include "Managers/Stickers/StickerCollection.h"

#include <algorithm>
#include <cstdlib>

#include "Case/Case.h"
#include "Case/CurrentCity.h"
#include "Content/CityDownloadManager.h"
#include "Content/FeatureDownloadManager.h"
#include "Content/FlashVars.h"
#include "Player/Player.h"
#include "Text/TextManager.h"
#include "Util/FileUtils.h"
#include "Util/utils.h"
#include "cocos2d/base/CCArray.h"
#include "cocos2d/base/CCDictionary.h"
#include "cocos2d/base/CCValues.h"

namespace vorlane {

namespace {

constexpr char kCaseAlbum[] = "C";
constexpr int kXpForPacks = 5;
// A source that isn't listed here is neither counted by getPackCount() nor found by
// getNextPackToOpen().
const char* const kSources[] = {"trade", "buy", "win"};  // which packs are opened first

Player* player() { return Player::getInstance(); }

CCDictionary* getPacksOf(const std::string& source) { return utils::getDictionaryForKey(player()->getStickersPack(), source, false, true); }

// The cases that a dictionary is ordered by.
std::vector<int> readKeys(CCDictionary* byCase) {
    std::vector<int> cases;
    // The loop below takes the keys for strings, so a dictionary with integer keys has to be
    // turned away first.
    if (!byCase || byCase->hasIntegerKeys()) return cases;
    for (auto* key : byCase->allKeys()->as<CCString>()) cases.push_back(key->intValue());
    return cases;
}
// A negative number counts as none, so that it can't lower the sum of the others.
int countPacks(CCDictionary* ofSource, int caseId) { return std::max(0, utils::parseIntForKey(ofSource, std::to_string(caseId))); }

}  // namespace

StickerCollection* StickerCollection::getInstance() {
    static auto* collection = new StickerCollection;
    return collection;
}

// --- stickers

StickerId StickerCollection::parseStickerKey(const std::string& key) {
    const std::vector<std::string> parts = utils::split(key, "_");
    if (parts.size() != 2 || parts[0].empty()) return {};
    // "C102_7" is split into "C102" and "7", which gives album "C", case 102 and place 7. Where
    // there is no number atoi gives 0, and hasPlace() then refuses the sticker.
    return {parts[0].substr(0, 1), std::atoi(parts[0].c_str() + 1), std::atoi(parts[1].c_str())};
}

std::string StickerCollection::makeStickerKey(const StickerId& sticker) {
    if (sticker.album.empty()) return "";
    return sticker.album + std::to_string(sticker.caseId) + "_" + std::to_string(sticker.index);
}

bool StickerCollection::hasPlace(const StickerId& sticker) {
    // The page of case 1 ends at 44, so "C1_45" has no place while "C2_45" has one.
    return sticker.album == kCaseAlbum && sticker.caseId > 0 && sticker.index >= 1 && sticker.index <= getCaseStickerCount(sticker.caseId);
}

// Case 1 has no rare stickers, as its page ends before place 48.
bool StickerCollection::isRare(const StickerId& sticker) { return sticker.album == kCaseAlbum && sticker.index >= 48 && sticker.index <= 53; }

bool StickerCollection::isUpright(const StickerId& sticker) { return sticker.album == kCaseAlbum && sticker.index >= 1 && sticker.index <= 5; }

std::string StickerCollection::getStickerTitle(const StickerId& sticker) {
    const std::string key = makeStickerKey(sticker) + "_title";
    return TextManager::hasText(key) ? TextManager::getText(key) : "";
}

// --- which the player owns

std::vector<bool> StickerCollection::getOwnedBits(const StickerId& sticker) const {
    if (sticker.album != kCaseAlbum) return {};
    return utils::bitsFromString(player()->getStickersCase(sticker.caseId));
}

void StickerCollection::setOwnedBits(const StickerId& sticker, const std::vector<bool>& owned, bool save) {
    const std::string text = utils::bitsToString(owned);
    // An empty text isn't written, and the stored page stays as it is.
    if (sticker.album == kCaseAlbum && !text.empty()) player()->setStickersCase(sticker.caseId, text, save);
}

bool StickerCollection::isStickerOwned(const StickerId& sticker) const {
    // Has to come before the subtraction below, where place 0 would become a huge unsigned number.
    if (sticker.index < 1) return false;
    const std::vector<bool> owned = getOwnedBits(sticker);
    const auto place = static_cast<std::size_t>(sticker.index - 1);
    // Sticker 7 is bit 6. The stored text may be shorter than the page, and what lies beyond its
    // end counts as missing.
    return place < owned.size() && owned[place];
}

void StickerCollection::addSticker(const StickerId& sticker, bool save) {
    // A sticker without a place brings nothing, not even XP.
    if (!hasPlace(sticker)) return;
    if (!isStickerOwned(sticker)) {
        std::vector<bool> owned = getOwnedBits(sticker);
        // The list only ever grows: with 5 bits stored, sticker 7 makes it 7 long, while a list of
        // 59 keeps its length.
        owned.resize(std::max<std::size_t>(owned.size(), sticker.index));
        owned[sticker.index - 1] = true;
        setOwnedBits(sticker, owned, save);
        player()->addNewSticker(sticker);
    }
    // A double gets here too: it changes no bits and isn't marked as new, but brings its 1 XP.
    player()->addStickersXp(1, save);
}

int StickerCollection::getOwnedCount(int caseId) const {
    // The place is 0 because only the album and the case matter for reading a whole page.
    const std::vector<bool> owned = getOwnedBits({kCaseAlbum, caseId, 0});
    return static_cast<int>(std::count(owned.begin(), owned.end(), true));
}

bool StickerCollection::areCasesComplete(const std::vector<int>& cases) const {
    // all_of is true for an empty list, so a city without cases would otherwise count as complete.
    return !cases.empty() && std::all_of(cases.begin(), cases.end(), [this](int caseId) { return isCaseComplete(caseId); });
}

bool StickerCollection::isCityComplete(int cityId) const {
    // A city that isn't on the device is never reported as complete, and its data isn't loaded.
    if (cityId < 1 || !CityDownloadManager::getInstance()->isCityInstalled(cityId)) return false;
    City city;
    city.load(cityId);
    return areCasesComplete(city.getAvailableCases());
}

bool StickerCollection::isAlbumFull(int cityId) const {
    City city;
    city.load(cityId);
    std::vector<int> cases = city.getAvailableCases();
    const auto isShut = [this](int caseId) { return !isCaseUnlockingCollection(caseId); };
    // Only open pages are left to be checked. With four of six cases open, four full pages make
    // the album full, though the city isn't complete. With none open the list is empty and the
    // answer is no.
    cases.erase(std::remove_if(cases.begin(), cases.end(), isShut), cases.end());
    return areCasesComplete(cases);
}

bool StickerCollection::isComplete() const {
    int cityId = 1;
    while (CurrentCity::isCityAvailable(cityId) && isCityComplete(cityId)) ++cityId;
    // The loop ends at the first city that is either incomplete or not there. Only in the second
    // case have all cities before it been found complete.
    return !CurrentCity::isCityAvailable(cityId);
}

int StickerCollection::countCompleteCases() const {
    int count = 0;
    // Only cases with a stored page are looked at. The others own nothing and can't be complete.
    for (const int caseId : readKeys(player()->getStickersCaseDictionary())) count += isCaseComplete(caseId) ? 1 : 0;
    return count;
}

// --- what is open

bool StickerCollection::isUnlocked() const { return player()->getCaseMedal(2) >= kSilverMedal; }

bool StickerCollection::isCaseUnlockingCollection(int caseId) const {
    return caseId >= 1 && player()->getCaseMedal(caseId) >= (caseId == 1 ? kBronzeMedal : kSilverMedal);
}

std::vector<int> StickerCollection::getUnlockedCities() const {
    std::vector<int> cities;
    for (int cityId = 1; CurrentCity::isCityAvailable(cityId); ++cityId) {
        // The first city opens with case 2, city 3 with case 301.
        if (isCaseUnlockingCollection(getUnlockCaseId(cityId))) cities.push_back(cityId);
    }
    return cities;
}

bool StickerCollection::isAnyCaseUnlockingCollection(const std::vector<int>& cases) const {
    return std::any_of(cases.begin(), cases.end(), [this](int caseId) { return isCaseUnlockingCollection(caseId); });
}

bool StickerCollection::isContentReady() const { return FeatureDownloadManager::getInstance()->isFeatureInstalled("stickers"); }

// --- packs

int StickerCollection::getPacksWonPerDifficulty(int caseId) const {
    const Case* played = CurrentCity::getInstance()->getCase(caseId);
    // A replay is checked first, so an elite case played again counts as "collection". A case that
    // the current city doesn't know counts as "story".
    const std::string difficulty = player()->hasReplayedCase(caseId) ? "collection" : played && played->isElite() ? "elite" : "story";
    return FlashVars::getInt("collection_packs_won_per_difficulty." + difficulty);
}

int StickerCollection::getPackCase(int caseId) {
    // For a premium city this is case 2, which also opens the first city's pages.
    return CurrentCity::isPremiumCity(CurrentCity::getCityIdOfCase(caseId)) ? getUnlockCaseId(1) : caseId;
}

void StickerCollection::addPacks(const StickerPackId& pack, int count, bool withXp) {
    if (count <= 0) return;
    CCDictionary* packs = player()->getStickersPack();
    CCDictionary* ofSource = utils::getDictionaryForKey(packs, pack.source, true, true);
    const std::string key = std::to_string(pack.caseId);
    // Adds to the packs already there: 2 and a count of 3 make 5.
    ofSource->setObject(CCInteger::create(utils::parseIntForKey(ofSource, key) + count), key);
    player()->setStickersPack(packs, true);
    if (withXp) player()->addStickersXp(kXpForPacks, true);
}

void StickerCollection::removePack(const StickerPackId& pack, bool save) {
    CCDictionary* ofSource = getPacksOf(pack.source);
    const std::string key = std::to_string(pack.caseId);
    const int count = utils::parseIntForKey(ofSource, key);
    if (count <= 0) return;
    // The last pack takes its key along, so no zeros pile up in the dictionary.
    if (count == 1) ofSource->removeObjectForKey(key);
    else ofSource->setObject(CCInteger::create(count - 1), key);
    player()->setStickersPack(player()->getStickersPack(), save);
}

int StickerCollection::getPackCount() const {
    int count = 0;
    for (const char* source : kSources) {
        for (const int caseId : readKeys(getPacksOf(source))) count += countPacks(getPacksOf(source), caseId);
    }
    return count;
}

StickerPackId StickerCollection::getNextPackToOpen() const {
    for (const char* source : kSources) {
        // Sources are tried in the order of kSources, and within one the highest case wins. With
        // won packs for case 20 and bought ones for cases 3 and 12, the bought one for 12 is next.
        // Since the search starts from 0, only cases above 0 are found.
        int highest = 0;
        for (const int caseId : readKeys(getPacksOf(source))) {
            if (countPacks(getPacksOf(source), caseId) > 0) highest = std::max(highest, caseId);
        }
        if (highest > 0) return {source, highest};
    }
    return {};
}

// --- dust

int StickerCollection::getDust() const { return player()->getStickersDust(); }
void StickerCollection::setDust(int dust, bool save) { player()->setStickersDust(dust, save); }

void StickerCollection::tradeDustForPack(const StickerPackId& pack, int cost) {
    // The dust isn't saved by itself. addPacks() saves right after it, when the pack is there as
    // well. A traded pack brings no XP.
    setDust(std::max(0, getDust() - cost), false);
    addPacks(pack, 1, false);
}

// --- art, sounds, pictures

std::string StickerCollection::getArt(const std::string& name) { return FeatureDownloadManager::getFeaturePath("stickers") + "/gui/" + name; }
std::string StickerCollection::getSound(const std::string& name) { return "feature:stickers:sound/" + name; }

std::string StickerCollection::getCollectionFolder() { return FeatureDownloadManager::getFeaturePath("stickers") + "/collection/"; }

std::string StickerCollection::getStickerImagePath(const StickerId& sticker, bool folderOnly) {
    // "C301_7", of city 3, lies in "city_3/C301_7.jpg". For other albums the folder's name has no
    // number.
    const std::string folder = "city_" + (sticker.album == kCaseAlbum ? std::to_string(CurrentCity::getCityIdOfCase(sticker.caseId)) : "");
    return folderOnly ? folder : folder + "/" + makeStickerKey(sticker) + ".jpg";
}

void StickerCollection::prepareStickerFolders(const StickerId& sticker) {
    const std::string folder = getCollectionFolder() + getStickerImagePath(sticker, true);
    if (!FileUtils::isDirectory(folder)) FileUtils::createDirectory(folder, true);
}

}  // namespace vorlane
