/*
 * Takes the player's name through a text input laid over the drawn field. Opening creates the
 * input and calls up the keyboard, but the input's own text is shown only when the popup has come
 * to rest. Both the input's callback and the okay button lead to _submit(), which accepts one
 * name, saves it and closes.
 */
#include "Popups/Avatar/EnterNamePopup.h"

#include "App/CheckpointTracker.h"
#include "Managers/Social/FBHelper.h"
#include "Player/Player.h"
#include "Text/TextManager.h"
#include "Util/utils.h"
#include "Widget/ControlButton.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

constexpr int kVerticalOffset = 350;  // leaves room for a keyboard
constexpr float kFieldWidth = 1520;

}  // namespace

EnterNamePopup* EnterNamePopup::create() { return autoreleased(new EnterNamePopup); }

EnterNamePopup::EnterNamePopup() : Popup(kBlue, 1600, 550), _sheet("data/app/ui/popup/entername/entername_popup.plist") {
    setVerticalOffset(kVerticalOffset);
    addRibbon(TextManager::getText("VR_EnterName"));

    _field = ControlButton::createWithFrame("entername_popup_text_bg", this, &EnterNamePopup::_onField, CCRect(60, 60, 40, 40));
    _field->setPressBrightness(1.2f);
    _field->setTouchAreaExtension(CCSizeZero, CCSizeZero);
    _field->setPreferredSize(CCSize(kFieldWidth, 176));
    _field->setPressZoom(false);
    addControl(_field, 0);

    const std::string text = TextManager::getText("BtnOkay");
    ControlButton* okay = ControlButton::createColoredWithTitle(text, kButtonGreen, CCSize(400, 145), this, &EnterNamePopup::_onOkay);
    okay->setAnchorPoint({0.5f, 1});
    okay->setPositionY(-110);
    addControl(okay, 0);
}

void EnterNamePopup::open() {
    Popup::open();
    CheckpointTracker::getInstance()->passCheckpoint("OPEN_ENTER_NAME_POPUP");
    // Where the field will be: the popup is still on its way.
    const CCSize window = getWindowSize();
    // The popup's middle lies 350 above that of the window, and the field's own height is added to
    // it. In a window 1536 high, a field at 0 gives 768 + 350 = 1118.
    const CCPoint place(window.width / 2, window.height / 2 + kVerticalOffset + _field->getPositionY());
    _input = TextInputController::create(place, kFieldWidth - 120, [this](const std::string& name) { _submit(name); });
    _input->showKeyboard();
}

void EnterNamePopup::onOpenAnimationDone() {
    Popup::onOpenAnimationDone();
    if (_input) _input->showTextfield();
}

void EnterNamePopup::_onField() {
    // Once a name is accepted, a tap on the field no longer brings the keyboard back.
    if (_input && !_isSubmitted) _input->showKeyboard();
}

void EnterNamePopup::_onOkay() {
    if (_input) _submit(_input->getText());
}

void EnterNamePopup::_submit(const std::string& text) {
    // Spaces alone count as no name: "  Ann " is saved as "Ann", while "   " leaves the popup
    // open.
    const std::string name = utils::trim(text);
    if (_isSubmitted || name.empty()) return;
    // Set before the input is ended, so that a further report of the text, from there or from the
    // button, returns at once.
    _isSubmitted = true;
    _input->end();
    Player* player = Player::getInstance();
    player->saveTogether([&] {
        player->saveUserName(name);
        player->setBackupName(name);
    });
    FBHelper::getInstance()->nameAccount(name);
    close();
    CheckpointTracker::getInstance()->passCheckpoint("CLOSE_ENTER_NAME_POPUP");
}

}  // namespace vorlane
