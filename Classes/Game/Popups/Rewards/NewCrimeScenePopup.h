#pragma once

#include "Popups/Rewards/UnlockPopup.h"

namespace vorlane {

// Announces a scene that can be played from now on.
class NewCrimeScenePopup {
public:
    static Popup* create(Node* stage) { return UnlockPopup::create(stage); }
};

}  // namespace vorlane
