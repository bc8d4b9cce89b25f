#pragma once

#include <set>
#include <string>

namespace vorlane {

// Told which button of the system's alert was pressed. Has to take itself back (forget) before it goes.
class NativeMessagePopupDelegate {
public:
    virtual ~NativeMessagePopupDelegate() = default;
    virtual void onOtherButton() {}
    virtual void onCancelButton() {}
};

// The system's own alert, for where the game's popups can't be shown yet. Others may come before it is answered; a delegate has one at a time.
class NativeMessagePopup {
public:
    static NativeMessagePopup* getInstance();

    // An empty title leaves the other button out.
    void show(NativeMessagePopupDelegate* delegate, const std::string& title, const std::string& message, const std::string& cancelTitle,
              const std::string& otherTitle, bool preferOther);
    void forget(NativeMessagePopupDelegate* delegate);

private:
    std::set<NativeMessagePopupDelegate*> _waiting;  // for an answer; not held
};

}  // namespace vorlane
