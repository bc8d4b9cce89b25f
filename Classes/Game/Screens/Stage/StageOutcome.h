#pragma once

#include <optional>

#include "Managers/Pets/Pet.h"
#include "Player/StageScore.h"
#include "cocos2d/base/CCArray.h"
#include "vorlane.h"

namespace vorlane {

// What a play of a scene brought, for the screen that counts it up. It is already in the player's record.
struct StageOutcome {
    static constexpr int kPointsPerHint = 20000;

    int accuracyScore = 0;  // of the finds
    int timeScore = 0;
    int hintsLeft = 0;
    bool perfect = false;  // every find brought all that it could

    StageScore before;           // how far the player was
    int starPointsBefore = 0;    // collected for the stars of the scene
    RefPtr<CCArray> starPoints;  // that each star takes, or null
    StageResult result;
    int starsWon = 0;
    std::optional<PetReward> find;  // of the player's pet; it may be points

    int getPetBonus() const { return find && find->kind == PetReward::Score ? find->quantity : 0; }
    int getTotalScore() const { return accuracyScore + timeScore + hintsLeft * kPointsPerHint; }  // without the pet's
};

}  // namespace vorlane
