#pragma once

#include <string>
#include <vector>

#include "vorlane.h"

namespace vorlane {

// A sticker: its album ("C", that of the cases), the case of its page, and its place there from 1 on.
struct StickerId {
    std::string album;
    int caseId = 0;
    int index = 0;
};

// Sticker packs by where they come from ("win", "buy", "trade") and the case that they are for. Without a source it is none.
struct StickerPackId {
    std::string source;
    int caseId = -1;
};

// The rules of the sticker albums. What the player has lies in the game state.
class StickerCollection {
public:
    static StickerCollection* getInstance();

    // --- stickers
    static StickerId parseStickerKey(const std::string& key);  // "C102_7"; without an album when it isn't one
    static std::string makeStickerKey(const StickerId& sticker);
    static bool hasPlace(const StickerId& sticker);  // in an album; nothing else can be collected
    static int getCaseStickerCount(int caseId) { return caseId == 1 ? 44 : 59; }
    static bool isRare(const StickerId& sticker);
    static bool isUpright(const StickerId& sticker);  // the people; all others lie on their side, and have a badge while they are missing
    static std::string getStickerTitle(const StickerId& sticker);  // "" when it has none

    // --- which the player owns
    std::vector<bool> getOwnedBits(const StickerId& sticker) const;  // of its page; the first sticker is the first bit
    void setOwnedBits(const StickerId& sticker, const std::vector<bool>& owned, bool save);
    bool isStickerOwned(const StickerId& sticker) const;
    bool isStickerKeyOwned(const std::string& key) const { return isStickerOwned(parseStickerKey(key)); }
    void addSticker(const StickerId& sticker, bool save);
    void addStickerByKey(const std::string& key, bool save) { addSticker(parseStickerKey(key), save); }
    int getOwnedCount(int caseId) const;
    bool isCaseComplete(int caseId) const { return getOwnedCount(caseId) == getCaseStickerCount(caseId); }
    bool areCasesComplete(const std::vector<int>& cases) const;
    bool isCityComplete(int cityId) const;
    bool isAlbumFull(int cityId) const;  // as far as its pages are open: another pack could only bring doubles
    bool isComplete() const;             // in every city
    int countCompleteCases() const;

    // --- what is open, by medals
    bool isUnlocked() const;                           // the collection as a whole
    bool isCaseUnlockingCollection(int caseId) const;  // also whether the pages of the case are open
    static int getUnlockCaseId(int cityId) { return cityId < 2 ? 2 : cityId * 100 + 1; }
    std::vector<int> getUnlockedCities() const;
    bool hasSeveralCitiesUnlocked() const { return getUnlockedCities().size() > 1; }
    bool isAnyCaseUnlockingCollection(const std::vector<int>& cases) const;
    bool isContentReady() const;  // the feature is on the device

    // --- packs
    int getPacksWonPerDifficulty(int caseId) const;
    static int getPackCase(int caseId);  // whose packs a case brings: special cases have no pages, so theirs are of the first city
    void addPacks(const StickerPackId& pack, int count, bool withXp);  // saves
    void removePack(const StickerPackId& pack, bool save);
    int getPackCount() const;
    StickerPackId getNextPackToOpen() const;
    // Closed packs, around their position; their sheet is kPacksSheet. For screens alone (Popups/Stickers/StickerPackNodes.cpp).
    static CCNodeRGBA* createPackNode(const StickerPackId& pack, bool withShadow);
    static CCNodeRGBA* createPackStackNode(int count, const StickerPackId& pack);  // with the number of its stickers
    static constexpr const char* kPacksSheet = "data/app/ui/stickers_packs/stickers_packs.plist";

    // --- dust of doubles
    int getDust() const;
    void setDust(int dust, bool save);
    void tradeDustForPack(const StickerPackId& pack, int cost);  // saves

    // --- art and sounds of the feature
    static std::string getArt(const std::string& name);    // without an ending
    static std::string getSound(const std::string& name);  // its id

    // --- pictures on disk, in a folder for each city
    static std::string getCollectionFolder();
    static std::string getStickerImagePath(const StickerId& sticker, bool folderOnly = false);  // below that folder
    static void prepareStickerFolders(const StickerId& sticker);

private:
    StickerCollection() = default;
};

}  // namespace vorlane
