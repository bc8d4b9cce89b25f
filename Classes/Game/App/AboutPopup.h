#pragma once

#include <vector>

#include "Popup/Popup.h"

namespace vorlane {

// Opened from the home screen: buttons that lead to pages on the web.
class AboutPopup : public Popup {
public:
    static AboutPopup* create();
    ~AboutPopup() override;
    std::string getName() const override { return "PrivacyPopup"; }
    void close() override;
    void enableButtons() override;
    void disableButtons() override;

private:
    AboutPopup();
    void _setBlocked(bool blocked);
    void _onWebsite(CCObject* sender, unsigned event);
    void _onNewGame(CCObject* sender, unsigned event);
    void _onPrivacy(CCObject* sender, unsigned event);
    void _onTerms(CCObject* sender, unsigned event);
    void _onDeleteAccount(CCObject* sender, unsigned event);

    bool _blocked = false;
    std::vector<ControlButton*> _buttons;
};

}  // namespace vorlane
