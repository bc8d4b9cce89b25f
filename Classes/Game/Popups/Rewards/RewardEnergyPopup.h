#pragma once

#include "Popup/Popup.h"
#include "Widget/LoadedSheet.h"

namespace vorlane {

class User;

// Welcomes a player who has been away for long, and tells of the energy that he has got.
class RewardEnergyPopup : public Popup {
public:
    static RewardEnergyPopup* create(int energy);
    std::string getName() const override { return "RewardEnergyPopup"; }

protected:
    RewardEnergyPopup(int energy, const std::string& title, const std::string& text);
    void _addPerson(CCNode* person);  // on the picture's upper edge

private:
    void _buildPicture(int energy, const std::string& title, const std::string& text);
    void _onContinue();

    const LoadedSheet _sheet{"data/app/ui/popup/appupdate/appupdate_popup.plist"};
    ControlButton* _button = nullptr;
};

// A neighbour has joined the team, which brings energy.
class RecruitRewardPopup : public RewardEnergyPopup {
public:
    static RecruitRewardPopup* create(const std::string& recruit, int energy);
    std::string getName() const override { return "RecruitRewardPopup"; }

private:
    RecruitRewardPopup(User* recruit, int energy);
};

}  // namespace vorlane
