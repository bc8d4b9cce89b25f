#pragma once

#include "vorlane.h"

namespace vorlane {

class Popup;

// Celebrates a medal: 1 bronze, 2 silver, 3 gold.
class NewMedalPopup {
public:
    static Popup* create(int medal) { return nullptr; }  // null: nothing to show
};

}  // namespace vorlane
