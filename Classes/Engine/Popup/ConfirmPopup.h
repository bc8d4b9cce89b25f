#pragma once

#include "Popup/ComposedPopup.h"

namespace vorlane {

class ConfirmPopup;
using ConfirmCallback = CCMemberSelector<ConfirmPopup*, bool>;  // the popup, and whether it was confirmed

// Asks a question with a confirm and a cancel button. The one who is told closes it.
class ConfirmPopup : public ComposedPopup {
public:
    // Empty button texts: the usual ones.
    static ConfirmPopup* create(const std::string& title, const std::string& description, const std::string& subtitle = "",
                                const std::string& confirmText = "", const std::string& cancelText = "");
    void setCallback(CCObject* target, ConfirmCallback callback);
    void setConfirmColor(int color) { _confirmColor = color; }  // red where something is lost

    std::string getName() const override { return "ConfirmPopup"; }
    void buildContent() override;

private:
    ConfirmPopup();
    ControlButton* _createButton(const std::string& text, const std::string& usualKey, int color, CCControlSelector selector);
    void _onConfirm(CCObject* sender, unsigned event) { _answer(true); }
    void _onCancel(CCObject* sender, unsigned event) { _answer(false); }
    void _answer(bool confirmed);

    std::string _titleText, _descriptionText, _subtitleText, _confirmText, _cancelText;
    int _confirmColor = 0;
    WeakPtr<CCObject> _target;
    ConfirmCallback _callback;
};

}  // namespace vorlane
