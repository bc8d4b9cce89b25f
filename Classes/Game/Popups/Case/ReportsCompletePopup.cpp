/*
 * Shows the writers of the reports in a row of slots, above a button that goes on. The constructor
 * lays out everything. Only that button runs the callback; closing the popup in another way does
 * not.
 */
#include "Popups/Case/ReportsCompletePopup.h"

#include "Popups/Case/reportSlots.h"
#include "Text/TextManager.h"
#include "Util/utils.h"
#include "Widget/ControlButton.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

constexpr float kMoulding = 310, kDesk = -290;  // upper edges
constexpr float kSlotY = -94, kSlotDistance = 380;

}  // namespace

ReportsCompletePopup* ReportsCompletePopup::create(const std::vector<std::string>& writers, std::function<void()> goOn) {
    return autoreleased(new ReportsCompletePopup(writers, std::move(goOn)));
}

ReportsCompletePopup::ReportsCompletePopup(const std::vector<std::string>& writers, std::function<void()> goOn)
    : Popup(kBlue, 1350, 1120, kCloseButton | kTapOutside), _goOn(std::move(goOn)) {
    addTypingRoom(getContentNode(), {static_cast<float>(getWidth()), static_cast<float>(getHeight())}, kMoulding, kDesk, 1);
    addReportTitle(this, "policeChief", "MsgReportsDone", kMoulding);
    addLabel(this, TextManager::getText("MsgReportsDoneInfo"), TextStyle(51), TextStroke(), {0, 200}, {1250, 160});
    for (int i = 0; i < kReportCount; ++i) {
        // With fewer writers than slots the rest get an empty name, and writers beyond
        // kReportCount are not shown.
        CCNode* slot = createReportSlot(i < static_cast<int>(writers.size()) ? writers[static_cast<std::size_t>(i)] : "", i);
        // Index 1 stands in the middle: the slots go to -380, 0, 380 and so on.
        slot->setPosition(static_cast<float>(i - 1) * kSlotDistance, kSlotY);
        addChild(slot);
    }
    const std::string goOnText = TextManager::toUpperCase(TextManager::getText("BtnGoToNextCase"));
    ControlButton* button = ControlButton::createColoredWithTitle(goOnText, kButtonGreen, {720, 160}, this, &ReportsCompletePopup::_onNextCase);
    button->setPositionY(-440);
    addControl(button, 0);
}

void ReportsCompletePopup::_onNextCase() {
    // A second tap during the closing animation would otherwise run the callback again.
    if (getState() == kClosing) return;
    close();
    _goOn();
}

}  // namespace vorlane
