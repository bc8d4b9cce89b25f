#pragma once

#include <string>

namespace vorlane {

// Told which button of the system's alert was pressed. Has to take itself back (forget) before it goes.
class NativeMessagePopupDelegate {
public:
    virtual ~NativeMessagePopupDelegate() = default;
    virtual void onOtherButton() {}
    virtual void onCancelButton() {}
};

// The system's own alert, for where the game's popups can't be shown yet. One at a time has a delegate.
class NativeMessagePopup {
public:
    static NativeMessagePopup* getInstance();

    // An empty title leaves the other button out.
    void show(NativeMessagePopupDelegate* delegate, const std::string& title, const std::string& message, const std::string& cancelTitle,
              const std::string& otherTitle, bool preferOther);
    void forget(NativeMessagePopupDelegate* delegate);

private:
    NativeMessagePopupDelegate* _delegate = nullptr;
};

}  // namespace vorlane
