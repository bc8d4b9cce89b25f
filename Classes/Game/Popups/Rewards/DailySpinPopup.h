#pragma once

#include "vorlane.h"

namespace vorlane {

class Popup;

// The wheel of fortune.
class DailySpinPopup {
public:
    static Popup* create() { return nullptr; }  // null: nothing to show
};

}  // namespace vorlane
