/*
 * Stacks a title, a picture, a text and one green button from top to bottom, with texts looked up
 * by key; the button's handler, onButtonClicked, is not declared here but comes from the base
 * popup.
 */
#include "Popups/Map/ComingSoonPopup.h"

#include "Text/TextManager.h"
#include "Widget/ControlButton.h"

namespace vorlane {

ComingSoonPopup* ComingSoonPopup::create() { return autoreleased(new ComingSoonPopup); }

void ComingSoonPopup::buildContent() {
    addTitle(TextManager::getText("ComingSoon"), 0, 0);
    getTitle()->fitToWidth({1074, 500});
    addIllustration(1024, 470, 0);
    getIllustration()->setPicture("popup_comingsoon_illus");
    addDescription(TextManager::getText("VR_WaitNextCity"), 1300, 30, 20);
    const std::string title = TextManager::toUpperCase(TextManager::getText("BtnContinue"));
    addButtons(ControlButton::createColoredWithTitle(title, kButtonGreen, {740, 170}, this, &ComingSoonPopup::onButtonClicked), 0);
}

}  // namespace vorlane
