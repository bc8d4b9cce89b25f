#include "Popups/Rewards/NotEnoughStarsPopup.h"

#include "Case/CurrentCity.h"
#include "Screens/Case/stagesToImprove.h"
#include "Text/TextManager.h"
#include "cocos2d/nodes/CCSprite.h"

namespace vorlane {

NotEnoughStarsPopup* NotEnoughStarsPopup::create() { return autoreleased(new NotEnoughStarsPopup); }

void NotEnoughStarsPopup::buildContent() {
    addTitle(TextManager::getText("StarPopupNotEnough"), 0);
    getTitle()->fitToWidth(CCSize(880, 9999));
    addIllustration(880, 624, 20);
    getIllustration()->setPicture("notenoughstars_background");
    addDescription(TextManager::getText("StarPopupPlay"), 1098, 30);
    addButtons(nullptr, 0);
}

void NotEnoughStarsPopup::onButtonClicked(CCObject*, unsigned) {
    showStagesToImprove(CurrentCity::getInstance()->isCurrentCaseElite());
    close();
}

}  // namespace vorlane
