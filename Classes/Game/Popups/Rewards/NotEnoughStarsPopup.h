#pragma once

#include "Popup/ComposedPopup.h"
#include "Widget/LoadedSheet.h"

namespace vorlane {

// Answers an action that costs more stars than the player has in this case. Its button leads to the scenes where some can be won.
class NotEnoughStarsPopup : public ComposedPopup {
public:
    static NotEnoughStarsPopup* create();

    std::string getName() const override { return "NotEnoughStarsPopup"; }
    void buildContent() override;
    void onButtonClicked(CCObject* sender, unsigned event) override;

private:
    NotEnoughStarsPopup() : ComposedPopup(kBlue, 1118, kCloseButton | kTapOutside | kCityThemed) {}
    void _buildPicture();

    const LoadedSheet _sheet{"data/app/ui/popup/notenoughstars/notenoughstars_popup.plist"};
};

}  // namespace vorlane
