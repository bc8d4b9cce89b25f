#pragma once

#include <functional>

#include "cocos2d/base/CCGeometry.h"
#include "system/TextField.h"
#include "vorlane.h"

namespace vorlane {

// Lets the player type a name at a point of the screen: only characters that the game can draw, no markup, and not too many.
class TextInputController : public CCObject, public os::TextFieldDelegate {
public:
    using Confirmed = std::function<void(const std::string& text)>;

    static TextInputController* create(const CCPoint& center, float width, Confirmed confirmed);  // design points
    ~TextInputController() override;

    void showTextfield();
    void showKeyboard();
    void hideKeyboard();  // and tells what was typed
    std::string getText() const { return _field->getText(); }
    void end();  // takes both away and tells nothing more

    bool textFieldShouldChangeCharacters(os::TextField* field, int start, int length, const std::u16string& replacement) override;
    bool textFieldShouldReturn(os::TextField* field) override;  // an empty name is not confirmed
    bool textFieldShouldEndEditing(os::TextField* field) override { return _isConfirmed; }

private:
    int _getFontId() const;
    bool _isAllowed(char16_t unit) const;

    RefPtr<os::TextField> _field;
    CCPoint _center;
    float _width = 0;
    Confirmed _confirmed;
    bool _isConfirmed = false;
};

}  // namespace vorlane
