#pragma once

#include <functional>
#include <string>
#include <vector>

#include "Popup/Popup.h"
#include "Widget/LoadedSheet.h"

namespace vorlane {

// All reports on the last case are written: shows by whom, one after the other, and leads on to the next case.
class ReportsCompletePopup : public Popup {
public:
    static ReportsCompletePopup* create(const std::vector<std::string>& writers, std::function<void()> goOn);
    std::string getName() const override { return "ReportsCompletePopup"; }

private:
    ReportsCompletePopup(const std::vector<std::string>& writers, std::function<void()> goOn);
    void _onNextCase();

    const LoadedSheet _sheet{"data/app/ui/popup/reports/reports_popup.plist"};
    const std::function<void()> _goOn;
};

}  // namespace vorlane
