/*
 * Keeps the function before the popup opens or is queued, so that a later result finds it; without
 * one, nothing is told.
 */
#include "Popup/PopupWithResultCallback.h"

namespace vorlane {

void PopupWithResultCallback::openWithCallback(Callback callback) {
    _callback = std::move(callback);
    Popup::open();
}

void PopupWithResultCallback::enqueueWithCallback(Callback callback) {
    _callback = std::move(callback);
    enqueue(kLast);
}

void PopupWithResultCallback::_sendResult(Result result) {
    if (_callback) _callback(result);
}

}  // namespace vorlane
