#pragma once

#include "Popup/Popup.h"

namespace vorlane {

class Textfield;

// A short message, with or without a title, an "OK" button and a spinner.
class MessagePopup : public Popup {
public:
    static MessagePopup* create(const std::string& title, const std::string& message, int style, int textWidth, bool withOkButton,
                                bool closableByTapOutside, bool withSpinner, bool withCloseButton);
    std::string getName() const override { return "MessagePopup"; }
    void enableButtons() override;
    void disableButtons() override;
    virtual void onOkButtonClicked(CCObject* sender, unsigned event) { close(); }

protected:
    MessagePopup(int style, bool closableByTapOutside, bool withCloseButton);
    void _build(const std::string& title, const std::string& message, int textWidth, bool withOkButton, bool withSpinner);

private:
    Textfield *_title = nullptr, *_message = nullptr;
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
