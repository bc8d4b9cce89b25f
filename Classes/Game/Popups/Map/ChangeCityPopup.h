#pragma once

#include <vector>

#include "Content/CityDownloadManager.h"
#include "Popup/Popup.h"
#include "Widget/LoadedSheet.h"

namespace vorlane {

class ChangeCityPopupSlot;

// The cities that the player has reached, the last one first. He flies to one, or downloads it before.
class ChangeCityPopup : public Popup, public CityDownloadManagerDelegate {
public:
    // The starter, which isn't held, begins downloads. The list opens at the arrow's city; 0: at the present one, without an arrow.
    static ChangeCityPopup* create(CityDownloadManagerDelegate* starter, int arrowCity = 0);
    ~ChangeCityPopup() override;
    std::string getName() const override { return "ChangeCityPopup"; }
    static bool isCityListed(int cityId);

    void onCityDownloadProgress(int cityId, bool isEstimate, float percent) override;
    void onCityDownloadFinished(int cityId, DownloadState state) override;

private:
    ChangeCityPopup(CityDownloadManagerDelegate* starter, int arrowCity);
    void _buildList(int focusCity);
    void _buildWay();
    ChangeCityPopupSlot* _findSlot(int cityId) const;  // null when the city isn't listed
    void _travelTo(int cityId);

    const LoadedSheet _sheet{"data/app/ui/popup/changecity/changecity_popup.plist"};
    const float _top;  // edge of the popup
    const WeakDelegate<CityDownloadManagerDelegate> _starter;
    std::vector<ChangeCityPopupSlot*> _slots;  // children of the list
};

}  // namespace vorlane
