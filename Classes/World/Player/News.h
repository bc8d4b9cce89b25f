#pragma once

#include <string>

namespace vorlane {

// Something that the player has won and that a popup is still to tell him of. The kinds stand in the order of their popups.
struct News {
    enum Kind {
        kWelcomeBack,
        kRecruit,
        kGift,
        kPrize,
        kMasteredScene,
        kBonusScene,
        kLevel,
        kRank,
        kLevelClothes,
        kBoosters,
        kMedal,
        kRingClothes,
        kStickerPacks,
        kStickerPages,
        kEliteMode,
        kPetLevel,
        kPetEvolution,
        kPetShop
    };

    Kind kind = kPrize;
    int caseId = 0;  // that has brought it
    int number = 0;  // of the scene, level, medal or shop; or how many
    // A gift; the type of a prize; a piece of clothing; the part of the case that has brought sticker packs; the pet; who has joined.
    std::string detail = "";

    bool operator==(const News& other) const {
        return kind == other.kind && caseId == other.caseId && number == other.number && detail == other.detail;
    }
};

}  // namespace vorlane
