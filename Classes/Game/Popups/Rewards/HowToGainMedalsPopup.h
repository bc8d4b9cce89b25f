#pragma once

#include "Popup/ComposedPopup.h"
#include "Widget/LoadedSheet.h"

namespace vorlane {

// Explains where gold medals come from, which open the pet shops.
class HowToGainMedalsPopup : public ComposedPopup {
public:
    static HowToGainMedalsPopup* create();
    std::string getName() const override { return "HowToGainMedalsPopup"; }
    void buildContent() override;

private:
    HowToGainMedalsPopup() : ComposedPopup(kBlue, 1118, kCloseButton | kTapOutside) {}

    const LoadedSheet _sheet{"data/app/ui/popup/howtogainmedals/howtogainmedals_popup.plist"};
};

}  // namespace vorlane
