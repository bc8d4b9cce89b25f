#pragma once

#include "Popups/Rewards/UnlockPopup.h"

namespace vorlane {

// Announces somebody who may be the killer.
class NewSuspectPopup {
public:
    static Popup* create(Node* suspect) { return UnlockPopup::create(suspect); }
};

}  // namespace vorlane
