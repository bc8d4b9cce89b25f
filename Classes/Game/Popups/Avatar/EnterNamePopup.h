#pragma once

#include "vorlane.h"

namespace vorlane {

class Popup;

// Asks for the player's name.
class EnterNamePopup {
public:
    static Popup* create() { return nullptr; }  // null: nothing to show
};

}  // namespace vorlane
