#pragma once

#include <vector>

#include "Popups/Rewards/UnlockPopup.h"

namespace vorlane {

class SuspectNode;

// Tells what has become known: of the killer, or of one suspect, who may be new himself. "Known" is what the player has seen before.
class SuspectProfileUpdatedPopup {
public:
    static Popup* create(const std::vector<Node*>& known, const std::vector<Node*>& found, SuspectNode* suspect, bool isNewSuspect) {
        return UnlockPopup::create(found.front());
    }
};

}  // namespace vorlane
