#pragma once

#include "vorlane.h"

namespace vorlane {

class StageNode;

// What happened in the scene that is being played, or was played last, as far as trophies count it.
struct TrophyStageData {
    StageNode* stage = nullptr;
    int score = 0;
    int playTime = 0;        // seconds
    int sixthItemTime = -1;  // the same; -1: fewer were found
    int itemsFound = 0;
    int keyItems = 0;
    int timeAttackStars = 0;
    int tilts = 0;  // times that the player had to calm down
    bool partnerHasAllHints = false;
    bool hintUsed = false;
    bool alphabetical = false;  // all items were found, in the order of their names
};

}  // namespace vorlane
