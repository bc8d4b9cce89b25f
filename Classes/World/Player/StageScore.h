#pragma once

namespace vorlane {

// How far the player is on one scene of a case.
struct StageScore {
    int high = 0;      // the best play
    int current = -1;  // points still missing for the next star; -1 before the first play, 0 with all five
    int stars = 0;
};

// What one play of a scene brought.
struct StageResult {
    bool improved = false;  // a new high score
    int xp = 0;
    int coins = 0;
};

}  // namespace vorlane
