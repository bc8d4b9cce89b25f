#pragma once

#include <functional>

#include "Popup/Popup.h"

namespace vorlane {

// Base of popups that tell a function how they ended.
class PopupWithResultCallback : public Popup {
public:
    enum Result { kMainButton = 0, kClosed = 1 };
    using Callback = std::function<void(Result)>;

    using Popup::Popup;
    void openWithCallback(Callback callback);
    void enqueueWithCallback(Callback callback);

protected:
    void _sendResult(Result result);

private:
    Callback _callback;
};

}  // namespace vorlane
