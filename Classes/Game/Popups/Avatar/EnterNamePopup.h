#pragma once

#include "Popup/Popup.h"
#include "Text/TextInputController.h"
#include "Widget/LoadedSheet.h"

namespace vorlane {

// Asks for the player's name. It goes away only with one.
class EnterNamePopup : public Popup {
public:
    static EnterNamePopup* create();

    std::string getName() const override { return "EnterNamePopup"; }
    void open() override;

protected:
    void onOpenAnimationDone() override;

private:
    EnterNamePopup();
    void _onField();
    void _onOkay();
    void _submit(const std::string& text);

    LoadedSheet _sheet;
    ControlButton* _field = nullptr;
    RefPtr<TextInputController> _input;
    bool _isSubmitted = false;
};

}  // namespace vorlane
