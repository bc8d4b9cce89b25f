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
    void _onWebsite(CCObject* sender, unsigned event);
    void _onNewGame(CCObject* sender, unsigned event);
    void _onPrivacy(CCObject* sender, unsigned event);
    void _onTerms(CCObject* sender, unsigned event);
    void _onDeleteAccount(CCObject* sender, unsigned event);

    const LoadedSheet _sheet{"data/app/ui/popup/settings/settings_popup.plist"};
};

}  // namespace vorlane
