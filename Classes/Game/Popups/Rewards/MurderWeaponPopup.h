#pragma once

#include "Popups/Rewards/UnlockPopup.h"

namespace vorlane {

// Announces what the victim was killed with.
class MurderWeaponPopup : public UnlockPopup {
public:
    static MurderWeaponPopup* create(Node* node);

    std::string getName() const override { return "MurderWeaponPopup"; }
    void buildContent() override;

private:
    using UnlockPopup::UnlockPopup;
};

}  // namespace vorlane
