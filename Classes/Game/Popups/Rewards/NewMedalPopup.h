#pragma once

#include "Popup/ComposedPopup.h"
#include "Widget/LoadedSheet.h"

namespace vorlane {

// Celebrates what a case has earned. In a case that is played again medals become rings.
class NewMedalPopup : public ComposedPopup {
public:
    static NewMedalPopup* create(int medal);

    std::string getName() const override { return "NewMedalPopup"; }
    void buildContent() override;
    void close() override;

    int getMedal() const { return _medal; }

private:
    explicit NewMedalPopup(int medal);

    const LoadedSheet _sheet{"data/app/ui/popup/newmedal/newmedal_popup.plist"};
    const int _medal;
};

}  // namespace vorlane
