/*
 * Edits a line of text in UTF-16 units and draws it with a blinking caret in the director's
 * overlay. Keyboard input arrives at static methods, which pass it to the one field that is first
 * responder. Typing and deleting meet in _replace, which asks the delegate, changes the text and
 * moves the caret; each change ends in _redraw, which builds letters and caret anew. Text that an
 * input method is still composing is kept apart and only drawn.
 */
#include "system/TextField.h"

#include <SDL.h>

#include <algorithm>

#include "cocos2d/actions/CCComposedActions.h"
#include "cocos2d/actions/CCInstantActions.h"
#include "cocos2d/director/CCDirector.h"
#include "cocos2d/director/CCEGLView.h"
#include "cocos2d/files/CCUnicode.h"
#include "cocos2d/nodes/CCLayer.h"
#include "system/Application.h"
#include "system/Label.h"

using namespace cocos2d;

namespace os {

namespace {

constexpr float kCaretWidth = 6, kCaretHeight = 1;  // design points; a share of the letters' size
constexpr float kBlink = 0.5f;                      // seconds

// Not held. The destructor clears it, so it doesn't point to a field that is gone.
TextField* firstResponder = nullptr;

std::u16string toUnits(const std::string& text) {
    std::u16string units;
    ccUtf8ToUtf16(text, units);
    return units;
}

bool isInsidePair(const std::u16string& text, int place) {
    // Letters beyond the 16-bit range take two units, the second between DC00 and DFFF. A place in
    // front of such a unit would cut the letter in half.
    return place > 0 && place < static_cast<int>(text.size()) && (text[place] & 0xFC00) == 0xDC00;
}

}  // namespace

struct TextField::State {
    std::u16string text, composed;
    int caret = 0;
    LabelStyle style;
    float room = 0;  // design points; 0: any
    TextFieldDelegate* delegate = nullptr;
    RefPtr<CCNode> node = CCNode::create();  // holds letters and caret; stands on the centre
};

TextField::TextField() : _state(std::make_unique<State>()) { CCDirector::sharedDirector()->getOverlay()->addChild(_state->node); }

TextField::~TextField() {
    // Ends typing without asking the delegate, because a field that is being destroyed can't stay.
    if (isFirstResponder()) {
        firstResponder = nullptr;
        SDL_StopTextInput();
    }
    _state->node->removeFromParent();
}

void TextField::setCenter(const CCPoint& pixels) {
    const CCPoint view = CCEGLView::sharedOpenGLView()->convertFromPixels(pixels);
    _state->node->setPosition(CCDirector::sharedDirector()->convertToGL(view));
}

void TextField::setFont(const std::string& file, float size) {
    _state->style.font = file;
    // Label multiplies by the same scale, so the letters come out at the pixels asked for.
    _state->style.size = size / CCEGLView::sharedOpenGLView()->getScaleY();
    _redraw();
}

void TextField::setRoom(float width) {
    _state->room = width / CCEGLView::sharedOpenGLView()->getScaleX();
    _redraw();
}

void TextField::setTextColor(const ccColor3B& color) {
    _state->style.color = color;
    _redraw();
}

void TextField::setHidden(bool hidden) { _state->node->setVisible(!hidden); }

void TextField::setText(const std::string& text) {
    // Set by the program, so the delegate isn't asked. The caret goes to the end, since its old
    // place may lie beyond the new text.
    _state->text = toUnits(text);
    _moveCaret(static_cast<int>(_state->text.size()));
}

std::string TextField::getText() const { return ccUtf16ToUtf8(_state->text); }
bool TextField::isFirstResponder() const { return firstResponder == this; }
void TextField::setDelegate(TextFieldDelegate* delegate) { _state->delegate = delegate; }

void TextField::becomeFirstResponder() {
    if (firstResponder && !isFirstResponder()) firstResponder->resignFirstResponder();
    // Still set if the other field's delegate refused to let go, or if this field has the typing
    // already.
    if (firstResponder) return;
    firstResponder = this;
    SDL_StartTextInput();
    _redraw();
}

void TextField::resignFirstResponder() {
    // The delegate may release the field while it is asked; this keeps it alive until the method
    // is through.
    const RefPtr<TextField> held = this;
    if (!isFirstResponder() || (_state->delegate && !_state->delegate->textFieldShouldEndEditing(this))) return;
    firstResponder = nullptr;
    SDL_StopTextInput();
    _state->composed.clear();
    _redraw();
}

void TextField::type(const std::string& text) {
    const RefPtr<TextField> field = firstResponder;
    if (!field) return;
    // The finished text takes the place of what was being composed; otherwise both would show.
    field->_state->composed.clear();
    field->_replace(field->_state->caret, field->_state->caret, toUnits(text));
}

void TextField::paste() {
    char* copied = SDL_GetClipboardText();
    const std::string text = copied ? copied : "";
    SDL_free(copied);
    type(text.substr(0, text.find_first_of("\r\n")));
}

void TextField::compose(const std::string& text) {
    if (!firstResponder) return;
    firstResponder->_state->composed = toUnits(text);
    firstResponder->_redraw();
}

void TextField::press(Key key, bool isHeld) {
    const RefPtr<TextField> field = firstResponder;
    // A field takes repeated keys, so holding Backspace goes on deleting.
    if (field) return field->_press(key);
    if (isHeld) return;
    if (key == Key::Escape) os::press(os::Key::Escape);
    else if (key == Key::Return) os::press(os::Key::Return);
}

void TextField::_press(Key key) {
    const int caret = _state->caret;
    switch (key) {
        // At the start of the text the step leads nowhere, the range is empty and _replace returns
        // without asking the delegate.
        case Key::Backspace: _replace(_step(-1), caret, u""); break;
        case Key::Delete: _replace(caret, _step(1), u""); break;
        case Key::Left: _moveCaret(_step(-1)); break;
        case Key::Right: _moveCaret(_step(1)); break;
        case Key::Home: _moveCaret(0); break;
        case Key::End: _moveCaret(static_cast<int>(_state->text.size())); break;
        case Key::Return:
            if (_state->delegate) _state->delegate->textFieldShouldReturn(this);
            break;
        case Key::Escape: resignFirstResponder(); break;
    }
}

void TextField::_replace(int start, int end, const std::u16string& replacement) {
    if (start == end && replacement.empty()) return;
    // Drawn again even when refused, as type() has already cleared the composed text and it must
    // vanish from the screen.
    if (_state->delegate && !_state->delegate->textFieldShouldChangeCharacters(this, start, end - start, replacement)) return _redraw();
    _state->text.replace(start, end - start, replacement);
    _moveCaret(start + static_cast<int>(replacement.size()));
}

// The place one letter before or behind the caret.
int TextField::_step(int direction) const {
    int place = std::clamp(_state->caret + direction, 0, static_cast<int>(_state->text.size()));
    // Goes on in the same direction to leave a pair: with "a" and an emoji, units 0 to 2, a step
    // back from 3 lands on 2, inside the pair, and ends at 1.
    if (isInsidePair(_state->text, place)) place += direction;
    return place;
}

void TextField::_moveCaret(int place) {
    _state->caret = place;
    _redraw();
}

void TextField::_redraw() {
    const std::u16string before = _state->text.substr(0, _state->caret) + _state->composed;
    Label* label = Label::create(ccUtf16ToUtf8(before + _state->text.substr(_state->caret)), _state->style);
    _state->node->removeAllChildren();
    _state->node->addChild(label);
    const float width = label->getSize().width;
    // Scales the node, so the caret shrinks with the letters: 800 points in a room of 500 give
    // 0.625.
    _state->node->setScale(_state->room > 0 && width > _state->room ? _state->room / width : 1);
    if (!isFirstResponder()) return;

    // The text in front of the caret is measured as a label of its own. The line is centred on the
    // node, so 80 points out of 200 put the caret at -20. The node's scale applies later, so both
    // widths are unscaled.
    const float left = Label::create(ccUtf16ToUtf8(before), _state->style)->getSize().width - width / 2;
    const ccColor3B color = _state->style.color;
    const float height = _state->style.size * kCaretHeight;
    CCNode* caret = CCLayerColor::create({color.r, color.g, color.b, 255}, kCaretWidth, height);
    caret->setPosition(left, -height / 2);
    caret->runAction(CCRepeatForever::create(CCSequence::create(CCDelayTime::create(kBlink), CCToggleVisibility::create())));
    _state->node->addChild(caret);
}

}  // namespace os
