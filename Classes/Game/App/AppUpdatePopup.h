#pragma once

#include "Popup/Popup.h"
#include "Widget/LoadedSheet.h"

namespace vorlane {

class AppUpdatePopupDelegate {
public:
    // True at each tap on the update button, false when the popup is closed without it.
    virtual void onUpdateButton(bool update) = 0;

protected:
    ~AppUpdatePopupDelegate() = default;
};

// Tells at the start that a newer version of the game is out. An optional update can be declined with the close button; a forced one
// leaves only the way to the store. Shown before the text files are loaded.
class AppUpdatePopup : public Popup {
public:
    static AppUpdatePopup* create(bool optional);
    std::string getName() const override { return "AppUpdatePopup"; }
    void setUpdateDelegate(AppUpdatePopupDelegate* delegate) { _updateDelegate = delegate; }  // not held

    void close() override;

protected:
    ControlButton* findWayOut() override { return canBeClosed() ? getCloseButton() : nullptr; }  // never the one that leads to the store

private:
    explicit AppUpdatePopup(bool optional);
    void _buildBanner();
    void _buildBands();
    void _buildUpdateButton();
    void _onUpdate();

    const LoadedSheet _sheet{"data/app/ui/popup/appupdate/appupdate_popup.plist"};
    WeakDelegate<AppUpdatePopupDelegate> _updateDelegate;
};

}  // namespace vorlane
