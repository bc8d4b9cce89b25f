#pragma once

#include "vorlane.h"

namespace vorlane {

class Popup;

// Celebrates a new level.
class LevelUpPopup {
public:
    static Popup* create(bool hasRankUp, bool energyRefilled) { return nullptr; }  // null: nothing to show
};

}  // namespace vorlane
