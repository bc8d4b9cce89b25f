#pragma once

#include "Managers/Rewards/RewardItemData.h"
#include "vorlane.h"

namespace vorlane {

class Popup;

// Shows an avatar item that has been unlocked.
class NewAvatarItemPopup {
public:
    static Popup* create(const RewardItemData& item) { return nullptr; }  // null: nothing to show
};

}  // namespace vorlane
