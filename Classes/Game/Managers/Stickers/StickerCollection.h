#pragma once

#include <string>

#include "vorlane.h"

namespace vorlane {

// A sticker: its album ("C", that of the cases), the case of its page, and its place there from 1 on.
struct StickerId {
    std::string album;
    int caseId = 0;
    int index = 0;
};

// Sticker packs by where they come from ("win", "buy", "trade") and the case that they are for.
struct StickerPackId {
    std::string source;
    int caseId = -1;
};

// The rules of the sticker albums. What the player has lies in the game state.
class StickerCollection {
public:
    static StickerCollection* getInstance();

    static StickerId parseStickerKey(const std::string& key);  // "C102_7"; without an album when it isn't one
    static std::string makeStickerKey(const StickerId& sticker);
    static std::string getCollectionFolder();  // the pictures, in a folder for each city

    bool isUnlocked() const;  // by the silver medal of the second case
    bool isStickerOwned(const StickerId& sticker) const;
    bool isStickerKeyOwned(const std::string& key) const { return isStickerOwned(parseStickerKey(key)); }
    void addPacks(const StickerPackId& pack, int count, bool withXp);  // saves

private:
    StickerCollection() = default;
};

}  // namespace vorlane
