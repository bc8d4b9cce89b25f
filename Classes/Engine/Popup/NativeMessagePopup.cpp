/*
 * Shows the system's alert with one or two buttons and passes the answer to a delegate, provided
 * it is still waiting when the answer comes.
 */
#include "Popup/NativeMessagePopup.h"

#include <vector>

#include "system/Alert.h"

namespace vorlane {

NativeMessagePopup* NativeMessagePopup::getInstance() {
    static auto* popup = new NativeMessagePopup;
    return popup;
}

void NativeMessagePopup::show(NativeMessagePopupDelegate* delegate, const std::string& title, const std::string& message,
                              const std::string& cancelTitle, const std::string& otherTitle, bool preferOther) {
    if (delegate) _waiting.insert(delegate);
    std::vector<std::string> buttons = {cancelTitle};
    if (!otherTitle.empty()) buttons.push_back(otherTitle);
    os::showAlert(title, message, buttons, preferOther && !otherTitle.empty() ? 1 : 0, [=](int button) {
        // Erasing doubles as the check: a delegate that was forgotten, or a null one, which is not
        // inserted, isn't found and so isn't called.
        if (_waiting.erase(delegate) == 0) return;
        if (button == 0) delegate->onCancelButton();
        else delegate->onOtherButton();
    });
}

void NativeMessagePopup::forget(NativeMessagePopupDelegate* delegate) { _waiting.erase(delegate); }

}  // namespace vorlane
