#pragma once

#include <vector>

#include "Popup/Popup.h"
#include "Widget/LoadedSheet.h"

namespace vorlane {

class LuckyCardRow;

// The player's deck of lucky cards: four rows of five. A complete row is traded for its prize.
class LuckyCardPopup : public Popup {
public:
    static LuckyCardPopup* create();

    std::string getName() const override { return "LuckyCardPopup"; }
    void enableButtons() override;

private:
    LuckyCardPopup();
    void _buildHead();
    void _buildRows();
    void _onTraded();

    const LoadedSheet _sheet{"data/app/ui/popup/luckyCard/lucky_card_popup.plist"};
    const LoadedSheet _cardSheet{"data/app/ui/popup/luckyCard/lucky_card.plist"};
    std::vector<LuckyCardRow*> _rows;  // from below
};

}  // namespace vorlane
