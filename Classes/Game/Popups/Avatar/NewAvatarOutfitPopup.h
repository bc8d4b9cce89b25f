#pragma once

#include <vector>

#include "Managers/Rewards/RewardItemData.h"
#include "vorlane.h"

namespace vorlane {

class Popup;

// Shows avatar items that have been unlocked together.
class NewAvatarOutfitPopup {
public:
    static Popup* create(const std::vector<RewardItemData>& items) { return nullptr; }  // null: nothing to show
};

}  // namespace vorlane
