#pragma once

#include "Managers/Rewards/RewardItemData.h"
#include "vorlane.h"

namespace vorlane {

class Popup;

// Shows a reward that a dialog has brought.
class SQRewardPopup {
public:
    static Popup* create(const RewardItemData& reward) { return nullptr; }  // null: nothing to show
};

}  // namespace vorlane
