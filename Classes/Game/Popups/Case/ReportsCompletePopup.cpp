#include "Popups/Case/ReportsCompletePopup.h"

#include "Popups/Case/reportSlots.h"
#include "Text/TextManager.h"
#include "Util/utils.h"
#include "Widget/ControlButton.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

constexpr CCRect kPicture{-673, -310, 1346, 620};
constexpr float kSlotDistance = 334, kSlotY = -100;
constexpr float kFirstPause = 1.5f, kPause = 1.2f;  // seconds before a writer is shown

}  // namespace

ReportsCompletePopup* ReportsCompletePopup::create(const std::vector<std::string>& writers, std::function<void()> goOn) {
    return autoreleased(new ReportsCompletePopup(writers, std::move(goOn)));
}

ReportsCompletePopup::ReportsCompletePopup(const std::vector<std::string>& writers, std::function<void()> goOn)
    : Popup(kBlue, 1350, 1120, kCloseButton | kTapOutside), _writers(writers), _goOn(std::move(goOn)) {
    _buildPicture();
    addReportTitle(this, "policeChief", "MsgReportsDone", kPicture.getMaxY());
    addLabel(this, TextManager::getText("MsgReportsDoneInfo"), TextStyle(51), TextStroke(), {0, 200}, {1250, 160});
    for (int i = 0; i < kReportCount; ++i) _showSlot(i, "");
    const std::string goOnText = TextManager::toUpperCase(TextManager::getText("BtnGoToNextCase"));
    ControlButton* button = ControlButton::createColoredWithTitle(goOnText, kButtonGreen, {720, 160}, this, &ReportsCompletePopup::_onNextCase);
    button->setPositionY(-440);
    addControl(button, 0);
    utils::callAfterDelay(this, &ReportsCompletePopup::_revealNext, kFirstPause);
}

void ReportsCompletePopup::_buildPicture() {
    utils::scaleToSize(addSprite(getContentNode(), "reportspopup_bg"), kPicture.size.width, kPicture.size.height);
    addPictureEdges(getContentNode(), kPicture);
}

void ReportsCompletePopup::_showSlot(int index, const std::string& writer) {
    CCNode* slot = createReportSlot(writer, index);
    slot->setPosition(static_cast<float>(index - 1) * kSlotDistance, kSlotY);
    addChild(slot);
    if (writer.empty()) {
        _slots.push_back(slot);
        return;
    }
    CCNode*& shown = _slots[static_cast<std::size_t>(index)];
    shown->removeFromParent();
    shown = slot;
    slot->setScale(0.8f);
    slot->runAction(CCEaseBackOut::create(CCScaleTo::create(0.3f, 1)));
}

void ReportsCompletePopup::_revealNext() {
    if (_revealed == kReportCount || _revealed == static_cast<int>(_writers.size())) return;
    _showSlot(_revealed, _writers[static_cast<std::size_t>(_revealed)]);
    ++_revealed;
    utils::callAfterDelay(this, &ReportsCompletePopup::_revealNext, kPause);
}

void ReportsCompletePopup::_onNextCase() {
    if (getState() == kClosing) return;
    close();
    _goOn();
}

}  // namespace vorlane
