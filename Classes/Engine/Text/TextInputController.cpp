/*
 * Runs a system text field for typing a name over the game's own picture. The field asks this
 * delegate about each change, about the return key and about the end of editing; an accepted
 * return hands the text to the callback. The field is created hidden, so showTextfield and
 * showKeyboard are both needed before the player can see it and type.
 */
#include "Text/TextInputController.h"

#include <algorithm>

#include "Font/FontAtlas.h"
#include "Font/FontManager.h"
#include "Text/Language.h"
#include "Util/utilsText.h"
#include "cocos2d/director/CCDirector.h"
#include "cocos2d/director/CCEGLView.h"
#include "cocos2d/files/CCUnicode.h"

namespace vorlane {

namespace {

constexpr float kFontSize = 120;
const std::u16string kForbidden = u"{}@#$%^&*()[]<>/\\\"+_=|~";

// Counted in UTF-16 units, like the texts it is compared with.
std::size_t getLongestText() { return isCJKLanguage() ? 11 : 18; }

// The system field lies in window pixels: the design point is converted to UI coordinates, scaled,
// and moved by the corner of the viewport.
CCPoint toPixels(const CCPoint& point) {
    const CCEGLView* view = CCEGLView::sharedOpenGLView();
    return view->getViewPortRect().origin + CCDirector::sharedDirector()->convertToUI(point) * view->getScaleX();
}

}  // namespace

TextInputController* TextInputController::create(const CCPoint& center, float width, Confirmed confirmed) {
    auto* controller = autoreleased(new TextInputController);
    controller->_center = center;
    controller->_width = width;
    controller->_confirmed = std::move(confirmed);
    controller->_field = RefPtr<os::TextField>::adopt(new os::TextField);
    controller->_field->setHidden(true);
    // The field gets a bare pointer back to the controller, which is why the destructor takes it
    // away again.
    controller->_field->setDelegate(controller);
    return controller;
}

TextInputController::~TextInputController() {
    // textFieldShouldEndEditing answers with this flag, so it must be true before the field is
    // told to give up the keyboard, or the answer would be no.
    _isConfirmed = true;
    _field->resignFirstResponder();
    _field->setDelegate(nullptr);
}

int TextInputController::_getFontId() const { return isCJKLanguage() ? 2 : 0; }

void TextInputController::showTextfield() { _field->setHidden(false); }

void TextInputController::showKeyboard() {
    const float scale = CCEGLView::sharedOpenGLView()->getScaleY();
    const std::vector<std::string> files = FontManager::getInstance()->getFontFiles(_getFontId(), false);
    _field->setTextColor({35, 60, 78});
    _field->setFont(FontManager::getFontFolder() + files.front(), kFontSize * scale);
    _field->setRoom(_width * CCEGLView::sharedOpenGLView()->getScaleX());
    _field->setCenter(toPixels(_center + CCPoint(0, isCJKLanguage() ? 13 : 0)));
    _field->becomeFirstResponder();
}

void TextInputController::hideKeyboard() {
    _field->resignFirstResponder();
    // Hands over the text as typed: blanks at its ends are still there, because
    // textFieldShouldReturn trims only for its test.
    if (_confirmed) _confirmed(_field->getText());
}

void TextInputController::end() {
    _isConfirmed = true;
    _field->resignFirstResponder();
    _field->setHidden(true);
}

// Without a font only the forbidden signs are refused. A newline passes here, so that the return
// key isn't blocked as a character.
bool TextInputController::_isAllowed(char16_t unit) const {
    if (kForbidden.find(unit) != std::u16string::npos) return false;
    const Font* font = FontManager::getInstance()->getFont(_getFontId());
    if (!font || unit == u'\n') return true;
    // The unit has to be in the atlas before its letter definition is read below.
    font->getFontAtlas()->addCharacters({unit}, true);
    // A space draws nothing and would count as empty below, so the font itself is asked.
    if (ccIsSpace(unit)) return font->hasGlyph(unit);
    return !font->getFontAtlas()->getLetterDefinition(unit)->empty;  // missing, or a sign that the font names but doesn't draw
}

// One refused unit refuses the whole replacement, as when pasting.
bool TextInputController::textFieldShouldChangeCharacters(os::TextField* field, int start, int length, const std::u16string& replacement) {
    if (!std::all_of(replacement.begin(), replacement.end(), [this](char16_t unit) { return _isAllowed(unit); })) return false;
    std::u16string text;
    ccUtf8ToUtf16(field->getText(), text);
    // The replaced length is added to the limit rather than subtracted from the text, so nothing
    // unsigned can go below zero. With a limit of 18, a full text may swap 3 units for 3: 21 <=
    // 21.
    const bool isShortEnough = text.size() + replacement.size() <= getLongestText() + static_cast<std::size_t>(length);
    // A newline gets through even when the text is full; otherwise a name of full length couldn't
    // be confirmed by it.
    return isShortEnough || replacement.find(u'\n') != std::u16string::npos;
}

bool TextInputController::textFieldShouldReturn(os::TextField* field) {
    if (utils::trim(field->getText()).empty()) return false;
    _isConfirmed = true;
    hideKeyboard();
    return true;
}

}  // namespace vorlane
