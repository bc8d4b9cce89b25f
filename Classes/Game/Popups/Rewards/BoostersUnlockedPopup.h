#pragma once

#include "Popup/ComposedPopup.h"
#include "Widget/LoadedSheet.h"

namespace vorlane {

// Presents the boosters, which can be used from now on. The next choice of boosters points them out.
class BoostersUnlockedPopup : public ComposedPopup {
public:
    static BoostersUnlockedPopup* create();

    std::string getName() const override { return "BoostersUnlockedPopup"; }
    void close() override;
    void buildContent() override;

private:
    BoostersUnlockedPopup() : ComposedPopup(kReward, 1118, kCloseButton | kTapOutside | kCityThemed) {}
    void _addNames();

    const LoadedSheet _sheet{"data/app/ui/popup/boosters/boosters_unlocked.plist"};
};

}  // namespace vorlane
