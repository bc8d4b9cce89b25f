#pragma once

#include "Popup/ComposedPopup.h"
#include "Widget/LoadedSheet.h"

namespace vorlane {

// Tells that the next city is still being built.
class ComingSoonPopup : public ComposedPopup {
public:
    static ComingSoonPopup* create();
    std::string getName() const override { return "ComingSoonPopup"; }
    void buildContent() override;

private:
    ComingSoonPopup() : ComposedPopup(kBlue, 1470, kCloseButton | kTapOutside | kCityThemed) {}

    const LoadedSheet _sheet{"data/app/ui/popup/comingsoon/comingsoon_popup.plist"};
};

}  // namespace vorlane
