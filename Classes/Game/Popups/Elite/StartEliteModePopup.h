#pragma once

#include <vector>

#include "Managers/Rewards/RewardItemData.h"
#include "Popup/Popup.h"
#include "Widget/LoadedSheet.h"

namespace vorlane {

// Offers another play of a solved case, in elite mode or for the collection, and tells what the stars that are left will become.
class StartEliteModePopup : public Popup {
public:
    static StartEliteModePopup* create(bool collectionMode);

    std::string getName() const override { return "StartEliteModePopup"; }
    bool wasStarted() const { return _wasStarted; }  // once it has closed

private:
    explicit StartEliteModePopup(bool collectionMode);
    void _buildStage();
    void _buildPicture();
    void _buildConversion(int stars, const std::vector<RewardItemData>& prizes);
    void _buildButton();
    void _onStart();

    const LoadedSheet _sheet{"data/app/ui/popup/elite/startelite_popup.plist"};
    const bool _collectionMode;
    bool _wasStarted = false;
};

}  // namespace vorlane
