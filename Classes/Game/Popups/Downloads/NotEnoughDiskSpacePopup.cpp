/*
 * Tells the player that the disk is too full and offers two ways out: cancel, or go on to the
 * popup for deleting cases. Both end in _leave(), which blocks the buttons and closes.
 */
#include "Popups/Downloads/NotEnoughDiskSpacePopup.h"

#include "Popups/Downloads/DeleteCasesPopup.h"
#include "Text/TextManager.h"
#include "Widget/ControlButton.h"
#include "Widget/parts.h"

namespace vorlane {

NotEnoughDiskSpacePopup::NotEnoughDiskSpacePopup() : Popup(kBlue, 1100, 650) {
    _buildTexts();
    _cancelButton = _addButton("BtnCancel", kButtonBlue, 1, &NotEnoughDiskSpacePopup::_onCancel);
    _confirmButton = _addButton("VR_NotEnoughSpace_Confirm", kButtonGreen, 0, &NotEnoughDiskSpacePopup::_onConfirm);
}

NotEnoughDiskSpacePopup* NotEnoughDiskSpacePopup::create() { return autoreleased(new NotEnoughDiskSpacePopup); }

void NotEnoughDiskSpacePopup::_buildTexts() {
    addRibbon(TextManager::getText("VR_NotEnoughSpace_Title"));
    addText(this, TextManager::getText("VR_NotEnoughSpace_Desc"), TextStyle(32), TextStroke(), {0, 14}, {950, 230}, 2.2f);
}

// The two meet below the middle.
ControlButton* NotEnoughDiskSpacePopup::_addButton(const std::string& textKey, int color, float anchorX, CCControlSelector selector) {
    ControlButton* button = ControlButton::createColoredWithTitle(TextManager::getText(textKey), color, {500, 160}, this, selector);
    button->setAnchorPoint({anchorX, 0});
    // The anchor is the side that faces the middle: the left button covers x -505 to -5, the right
    // one 5 to 505, with a gap of 10.
    button->setPosition(anchorX == 0 ? 5.0f : -5.0f, -295);
    addControl(button, 0);
    return button;
}

void NotEnoughDiskSpacePopup::_leave() {
    // Without this, a second tap while the popup closes could queue another DeleteCasesPopup.
    _cancelButton->setInteractionBlocked(true);
    _confirmButton->setInteractionBlocked(true);
    close();
}

void NotEnoughDiskSpacePopup::_onConfirm() {
    DeleteCasesPopup::create(true)->enqueue(Popup::kNext);
    _leave();
}

}  // namespace vorlane
