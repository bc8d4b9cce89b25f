/*
 * Builds a popup that explains with a picture and a text. The picture reads from left to right,
 * with the stage at -200, the arrow between and the medals at 200, all in front of a shine. The
 * okay button goes to the inherited onButtonClicked().
 */
#include "Popups/Rewards/HowToGainMedalsPopup.h"

#include "Text/TextManager.h"
#include "Widget/ControlButton.h"
#include "Widget/parts.h"
#include "cocos2d/nodes/CCSprite.h"

namespace vorlane {

HowToGainMedalsPopup* HowToGainMedalsPopup::create() { return autoreleased(new HowToGainMedalsPopup); }

void HowToGainMedalsPopup::buildContent() {
    addTitle(TextManager::getText("PetHowToGetGoldMedalsTitle"), 0, 0);
    getTitle()->fitToWidth({810, 9999});
    addIllustration(760, 460, 0);
    CCNode* picture = getIllustration()->getFront();
    addShine(picture, "howtogainmedals_shine", CCPointZero, 5)->setScale(2);
    addSprite(picture, "howtogainmedals_arrow");
    addSprite(picture, "howtogainmedals_stage_pic", {-200, 0})->setScale(2);
    addSprite(picture, "howtogainmedals_medals", {200, 0})->setScale(2);

    addDescription(TextManager::getText("PetHowToGetGoldMedalsDescription"), 1018, 10, 10, false, 0, 5);
    // Colour and icon are set on the description, so addDescription() has to come first.
    getDescription()->setMarkedColor({244, 179, 15});
    getDescription()->setIcon("howtogainmedals_goldmedal", 0.8f);
    const std::string title = TextManager::toUpperCase(TextManager::getText("BtnOkay"));
    addButtons(ControlButton::createColoredWithTitle(title, kButtonGreen, {430, 140}, this, &HowToGainMedalsPopup::onButtonClicked), 0);
}

}  // namespace vorlane
