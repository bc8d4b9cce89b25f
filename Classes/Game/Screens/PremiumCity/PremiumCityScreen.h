#pragma once

#include <optional>
#include <vector>

#include "Managers/Shop/PurchaseManager.h"
#include "Popup/Popup.h"
#include "Widget/Layer.h"
#include "Widget/LoadedSheet.h"

namespace vorlane {

class MapAnimatedButton;
class PremiumCityCaseList;

// The special cases: a city that has a list of its cases in place of a map. They are bought there, by the case or by the season,
// downloaded and played. Each lets the player into its first chapter before.
class PremiumCityScreen : public Layer, public PurchaseRequestDelegate, public PopupDelegate {
public:
    // The map button leads back to the other city. The list opens at the case and points at it; -1: at its top.
    static PremiumCityScreen* create(int premiumCityId, int returnCityId, int focusCaseId);
    ~PremiumCityScreen() override;
    void build() override;
    Layer* createAgain() override;
    std::vector<std::string> getSoundEffects() override { return {}; }

    // --- from the rows
    void playCase(int caseId);  // or download it before
    void buyCase(int caseId);
    void buySeason(int seasonId);
    static void startCaseDownload(int caseId);

    void refreshSlots();  // something was bought elsewhere
    void onPurchaseResult(bool success) override;
    void popupDidClose(Popup* popup) override { _isBusy = false; }

private:
    PremiumCityScreen(int premiumCityId, int returnCityId, int focusCaseId);
    void _buildGround();
    void _buildBand();
    void _buildTrain();
    static void _addSmoke(CCNode* train, const CCPoint& chimney);
    static void _addLamplight(CCNode* train, const CCPoint& lamp);
    void _setBlocked(bool blocked);
    void _buy(const std::string& productId, const std::vector<int>& caseIds);
    void _offerDownload(int caseId);
    void _onMap();

    const int _cityId, _returnCityId, _focusCaseId;
    std::optional<LoadedSheet> _sheet;  // from when it is shown
    bool _isBusy = false;               // with one case: its rows wait
    std::vector<int> _boughtCases;      // once the store has answered

    // children
    PremiumCityCaseList* _list = nullptr;
    MapAnimatedButton* _mapButton = nullptr;
};

}  // namespace vorlane
