#include "Popups/Rewards/EliteUnlockedPopup.h"

#include "Case/CurrentCity.h"
#include "Screens/Case/NotePad/notePadArt.h"
#include "Text/TextManager.h"
#include "Util/utils.h"
#include "Widget/parts.h"
#include "cocos2d/nodes/CCSprite.h"

namespace vorlane {

EliteUnlockedPopup* EliteUnlockedPopup::create() { return autoreleased(new EliteUnlockedPopup); }

void EliteUnlockedPopup::buildContent() {
    addTitle(TextManager::getText("VR_EliteModeUnlockedPopupTitle"), 0);
    getTitle()->fitToWidth(CCSize(910, 9999));
    addIllustration(900, 646, 20);
    getIllustration()->setPicture("elitemodeunlocked_popup_bg");
    _addPicture(getIllustration()->getFront());
    addDescription(TextManager::getText("VR_EliteModeUnlockedPopupDesc"), 880, 0, 0, false);
    addButtons(nullptr, 0, 20);
}

// The case in its frame, and the sign of the elite mode in a light of its own.
void EliteUnlockedPopup::_addPicture(CCNode* picture) {
    constexpr CCPoint kPreview{0, -30}, kSign{-150, 170};
    addShine(picture, "elitemodeunlocked_shine", CCPointZero, 8)->setScale(1.25f);
    if (CCSprite* preview = notePadArt::createCasePreview(CurrentCity::getInstance()->getCurrentCaseId())) {
        utils::scaleToWidth(preview, 414, true);
        preview->setPosition(kPreview);
        picture->addChild(preview);
    }
    addSprite(picture, "elitemodeunlocked_popup_case_border", kPreview);
    addShine(picture, "elitemodeunlocked_shine", kSign, 5)->setScale(0.6f);
    addSprite(picture, "elitemodeunlocked_popup_icon", kSign)->setScale(0.9f);
    addSparkles(picture, "data/app/ui/popup/elite/elitemodeunlocked_popup", "elitemodeunlocked_particle_star", kSign, 100, 100, 0.5f, 0.75f);
}

}  // namespace vorlane
