#pragma once

#include "Popup/Popup.h"

namespace vorlane {

class PopupTitle;
class Textfield;

// A short message, with or without a title, an "OK" button and a spinner.
class MessagePopup : public Popup {
public:
    enum { kOkButton = 8, kSpinner = 16 };  // further features

    static MessagePopup* create(const std::string& title, const std::string& message, int style, int textWidth, int features = 0);
    std::string getName() const override { return "MessagePopup"; }
    virtual void onOkButtonClicked(CCObject* sender, unsigned event) { close(); }

protected:
    MessagePopup(int style, int features) : Popup(style, 0, 0, features) {}
    void _build(const std::string& title, const std::string& message, int textWidth, int features);

private:
    PopupTitle* _title = nullptr;
    Textfield* _message = nullptr;
    ControlButton* _okButton = nullptr;
    CCNode* _spinner = nullptr;
};

// Tells the player to wait. Its owner closes it.
class InProgressPopup : public Popup {
public:
    static InProgressPopup* create(const std::string& text);
    std::string getName() const override { return "InProgressPopup"; }

protected:
    explicit InProgressPopup(const std::string& text);
};

}  // namespace vorlane
