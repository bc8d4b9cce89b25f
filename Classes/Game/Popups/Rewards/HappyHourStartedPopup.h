#pragma once

#include "Popup/ComposedPopup.h"
#include "Widget/LoadedSheet.h"

namespace vorlane {

class HappyHourClock;

// A happy hour has begun: what it brings, and for how long.
class HappyHourStartedPopup : public ComposedPopup {
public:
    static HappyHourStartedPopup* create();
    ~HappyHourStartedPopup() override;
    std::string getName() const override { return "HappyHourStartedPopup"; }
    void buildContent() override;

private:
    HappyHourStartedPopup();
    void _buildPicture();
    void _onSecond(float dt);

    const LoadedSheet _sheet{"data/app/ui/popup/happyhourstarted/happyhourstarted_popup.plist"};
    HappyHourClock* _clock = nullptr;  // on the picture
};

}  // namespace vorlane
