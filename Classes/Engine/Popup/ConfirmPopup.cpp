/*
 * Turns stored texts into a question with two buttons and reports the answer as a bool to a weakly
 * held target. create only stores the texts; buildContent makes the widgets from them, so the
 * confirm colour has to be set before it runs. Both buttons end in _answer, which leaves the
 * closing to the receiver.
 */
#include "Popup/ConfirmPopup.h"

#include "Text/TextManager.h"
#include "Widget/ControlButton.h"

namespace vorlane {

ConfirmPopup::ConfirmPopup() : ComposedPopup(kBlue, 1200) {}

ConfirmPopup* ConfirmPopup::create(const std::string& title, const std::string& description, const std::string& subtitle,
                                   const std::string& confirmText, const std::string& cancelText) {
    auto* popup = autoreleased(new ConfirmPopup);
    popup->_titleText = title;
    popup->_descriptionText = description;
    popup->_subtitleText = subtitle;
    popup->_confirmText = confirmText;
    popup->_cancelText = cancelText;
    return popup;
}

void ConfirmPopup::setCallback(CCObject* target, ConfirmCallback callback) {
    _target = target;
    _callback = callback;
}

void ConfirmPopup::buildContent() {
    addTitle(_titleText, 0, 0);
    if (!_subtitleText.empty()) addSubtitle(_subtitleText, 0, -20, 1170, 1.6f);
    addDescription(_descriptionText, 1100, 0, 30, false);
    addButtons(_createButton(_confirmText, "BtnConfirm", _confirmColor, &ConfirmPopup::_onConfirm), 0, 60);
    ControlButton* cancel = _createButton(_cancelText, "BtnCancel", kButtonBlue, &ConfirmPopup::_onCancel);
    getButtons()->setSecondButton(cancel, 1);
    setWayOut(cancel);
}

ControlButton* ConfirmPopup::_createButton(const std::string& text, const std::string& usualKey, int color, CCControlSelector selector) {
    const std::string title = TextManager::toUpperCase(text.empty() ? TextManager::getText(usualKey) : text);
    ControlButton* button = ControlButton::createColoredWithTitle(title, color, CCSize(550, 130), this, selector);
    button->setDecides();
    return button;
}

void ConfirmPopup::_answer(bool confirmed) {
    // Turned off before the callback, so that a second tap can't answer again.
    disableButtons();
    // The strong reference keeps the target alive through the call. If it has gone already, the
    // answer is dropped.
    const RefPtr<CCObject> target = _target.get();
    if (target && _callback) _callback(target, this, confirmed);
}

}  // namespace vorlane
