#pragma once

#include "Popup/ComposedPopup.h"
#include "Widget/LoadedSheet.h"

namespace vorlane {

// Celebrates what a case has earned: a medal, or a ring when it was played again.
class NewMedalPopup : public ComposedPopup {
public:
    static NewMedalPopup* create(int medal, int caseId);  // null where there is no such medal

    std::string getName() const override { return "NewMedalPopup"; }
    void buildContent() override;
    void close() override;

private:
    NewMedalPopup(int medal, int caseId);

    const LoadedSheet _sheet{"data/app/ui/popup/newmedal/newmedal_popup.plist"};
    const int _medal, _caseId;
};

}  // namespace vorlane
