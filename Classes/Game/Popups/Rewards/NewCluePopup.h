#pragma once

#include "Popups/Rewards/UnlockPopup.h"

namespace vorlane {

// Announces something to examine.
class NewCluePopup {
public:
    static Popup* create(Node* clue) { return UnlockPopup::create(clue); }
};

}  // namespace vorlane
