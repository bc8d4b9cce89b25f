#pragma once

#include "Popup/Popup.h"

namespace vorlane {

// Tells of a new case in a premium city, and leads there.
class NewExclusiveCasePopup : public Popup {
public:
    static NewExclusiveCasePopup* create(int premiumCityId, int caseId);
    std::string getName() const override { return "NewExclusiveCasePopup"; }
    void open() override;  // counted by the player

private:
    NewExclusiveCasePopup(int premiumCityId, int caseId);
    void _buildPicture();
    void _onPlay();

    const int _cityId, _caseId;
};

}  // namespace vorlane
