#include "Popup/NativeMessagePopup.h"

#include <utility>
#include <vector>

#include "system/Alert.h"

namespace vorlane {

NativeMessagePopup* NativeMessagePopup::getInstance() {
    static auto* popup = new NativeMessagePopup;
    return popup;
}

void NativeMessagePopup::show(NativeMessagePopupDelegate* delegate, const std::string& title, const std::string& message,
                              const std::string& cancelTitle, const std::string& otherTitle, bool preferOther) {
    _delegate = delegate;
    std::vector<std::string> buttons = {cancelTitle};
    if (!otherTitle.empty()) buttons.push_back(otherTitle);
    os::showAlert(title, message, buttons, preferOther && !otherTitle.empty() ? 1 : 0, [this](int button) {
        if (!_delegate) return;
        if (button == 0) _delegate->onCancelButton();
        else _delegate->onOtherButton();
    });
}

void NativeMessagePopup::forget(NativeMessagePopupDelegate* delegate) {
    if (_delegate == delegate) _delegate = nullptr;
}

}  // namespace vorlane
