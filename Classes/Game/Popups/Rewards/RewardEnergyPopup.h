#pragma once

#include "Popup/Popup.h"
#include "Widget/LoadedSheet.h"

namespace vorlane {

// Welcomes a player who has been away for long, and tells of the energy that he has got.
class RewardEnergyPopup : public Popup {
public:
    static RewardEnergyPopup* create(int energy);
    std::string getName() const override { return "RewardEnergyPopup"; }

private:
    explicit RewardEnergyPopup(int energy);
    void _buildPartner();
    void _buildPicture(int energy);
    void _onContinue();

    const LoadedSheet _sheet{"data/app/ui/popup/appupdate/appupdate_popup.plist"};
    ControlButton* _button = nullptr;
};

}  // namespace vorlane
