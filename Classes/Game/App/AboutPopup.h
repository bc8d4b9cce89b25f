#pragma once

#include "Popup/Popup.h"
#include "Widget/LoadedSheet.h"

namespace vorlane {

// Opened from the home screen: buttons that lead to pages on the web.
class AboutPopup : public Popup {
public:
    static AboutPopup* create();
    std::string getName() const override { return "PrivacyPopup"; }

private:
    AboutPopup();
    void _onWebsite();
    void _onNewGame();
    void _onPrivacy();
    void _onTerms();
    void _onDeleteAccount();

    const LoadedSheet _sheet{"data/app/ui/popup/settings/settings_popup.plist"};
};

}  // namespace vorlane
