#pragma once

#include "Popup/ComposedPopup.h"
#include "Widget/LoadedSheet.h"

namespace vorlane {

// Asks whether to leave the case screen for the city map. Somebody of the city says it, in front of the map.
class BackToMapPopup : public ComposedPopup {
public:
    static BackToMapPopup* create();

    std::string getName() const override { return "BackToMapPopup"; }
    void buildContent() override;
    void onButtonClicked(CCObject* sender, unsigned event) override;

private:
    BackToMapPopup() : ComposedPopup(kBlue, 1110, kCloseButton | kTapOutside) {}
    void _addMap();
    void _addSpeaker();
    void _addBubble();
    void _addButtons();
    void _onCancel(CCObject* sender, unsigned event) { close(); }

    const LoadedSheet _sheet{"data/app/ui/popup/backtomap/backtomap_popup.plist"};
};

}  // namespace vorlane
