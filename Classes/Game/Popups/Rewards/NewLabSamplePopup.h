#pragma once

#include "Popups/Rewards/UnlockPopup.h"

namespace vorlane {

// Announces something for the laboratory.
class NewLabSamplePopup {
public:
    static Popup* create(Node* sample) { return UnlockPopup::create(sample); }
};

}  // namespace vorlane
