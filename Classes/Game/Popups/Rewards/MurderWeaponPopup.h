#pragma once

#include "Popups/Rewards/UnlockPopup.h"

namespace vorlane {

// Announces what the victim was killed with.
class MurderWeaponPopup {
public:
    static Popup* create(Node* weapon) { return UnlockPopup::create(weapon); }
};

}  // namespace vorlane
