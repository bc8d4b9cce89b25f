#pragma once

#include "Popup/Popup.h"

namespace vorlane {

// Shown in place of a download for which the disk has no room. Leads to the list of cases that can be deleted.
class NotEnoughDiskSpacePopup : public Popup {
public:
    static constexpr uint64_t kUsualNeed = 50 << 20;  // bytes that most downloads ask for

    static NotEnoughDiskSpacePopup* create();
    std::string getName() const override { return "NotEnoughDiskSpacePopup"; }

private:
    NotEnoughDiskSpacePopup();
    void _buildTexts();
    ControlButton* _addButton(const std::string& textKey, int color, float anchorX, CCControlSelector selector);
    void _leave();
    void _onCancel(CCObject* sender, unsigned event) { _leave(); }
    void _onConfirm();

    ControlButton *_cancelButton, *_confirmButton;
};

}  // namespace vorlane
