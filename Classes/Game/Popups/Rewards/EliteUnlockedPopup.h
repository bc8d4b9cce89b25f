#pragma once

#include "Popup/ComposedPopup.h"
#include "Widget/LoadedSheet.h"

namespace vorlane {

// The gold medal of the case has opened its elite mode.
class EliteUnlockedPopup : public ComposedPopup {
public:
    static EliteUnlockedPopup* create();

    std::string getName() const override { return "EliteUnlockedPopup"; }
    void buildContent() override;

private:
    EliteUnlockedPopup() : ComposedPopup(kReward, 1140, kCloseButton | kTapOutside | kCityThemed) {}
    void _addPicture(CCNode* picture);

    const LoadedSheet _sheet{"data/app/ui/popup/elite/elitemodeunlocked_popup.plist"};
};

}  // namespace vorlane
