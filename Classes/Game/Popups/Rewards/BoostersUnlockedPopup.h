#pragma once

#include "vorlane.h"

namespace vorlane {

class Popup;

// Tells that boosters can be used from now on.
class BoostersUnlockedPopup {
public:
    static Popup* create() { return nullptr; }  // null: nothing to show
};

}  // namespace vorlane
