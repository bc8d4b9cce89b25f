#pragma once

#include <memory>
#include <string>

#include "cocos2d/base/CCGeometry.h"
#include "cocos2d/base/CCObject.h"

namespace os {

class TextField;

// Asked before the text of a field changes; positions are in UTF-16 units. False refuses.
class TextFieldDelegate {
public:
    virtual ~TextFieldDelegate() = default;
    virtual bool textFieldShouldChangeCharacters(TextField* field, int start, int length, const std::u16string& replacement) { return true; }
    virtual bool textFieldShouldReturn(TextField* field) { return true; }
    virtual bool textFieldShouldEndEditing(TextField* field) { return true; }
};

// A line of text that the user edits, drawn above the game with its caret and centred on a point.
class TextField : public cocos2d::CCObject {
public:
    TextField();
    ~TextField() override;

    void setCenter(const cocos2d::CCPoint& pixels);     // of the window, from its top left corner
    void setFont(const std::string& file, float size);  // in pixels
    void setRoom(float width);                          // in pixels; a text that is wider gets smaller letters
    void setTextColor(const cocos2d::ccColor3B& color);
    void setHidden(bool hidden);
    void setText(const std::string& text);
    std::string getText() const;
    void becomeFirstResponder();  // typing goes here
    void resignFirstResponder();  // unless the delegate refuses
    bool isFirstResponder() const;
    void setDelegate(TextFieldDelegate* delegate);  // not held

    // What the keyboard does; from the window and from whoever plays the user.
    static void type(const std::string& text);
    static void paste();                           // the first line of the clipboard
    static void compose(const std::string& text);  // shown at the caret while an input method still works on it
    enum class Key { Backspace, Delete, Left, Right, Home, End, Return, Escape };
    // While no text is edited, Escape and Return go to the program; there a key that is held down doesn't repeat.
    static void press(Key key, bool isHeld = false);

private:
    void _press(Key key);
    void _replace(int start, int end, const std::u16string& replacement);
    int _step(int direction) const;
    void _moveCaret(int place);
    void _redraw();

    struct State;
    std::unique_ptr<State> _state;
};

}  // namespace os
