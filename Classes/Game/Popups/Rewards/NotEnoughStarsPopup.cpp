/*
 * Puts a title, a picture and a text above a single button for a player who is short of stars. The
 * button hands over to the stages that can be improved, elite or not as the current case is, and
 * then closes the popup.
 */
#include "Popups/Rewards/NotEnoughStarsPopup.h"

#include "Case/CurrentCity.h"
#include "Screens/Case/stagesToImprove.h"
#include "Text/TextManager.h"
#include "Widget/parts.h"
#include "cocos2d/nodes/CCSprite.h"

namespace vorlane {

NotEnoughStarsPopup* NotEnoughStarsPopup::create() { return autoreleased(new NotEnoughStarsPopup); }

void NotEnoughStarsPopup::buildContent() {
    addTitle(TextManager::getText("StarPopupNotEnough"), 0);
    getTitle()->fitToWidth(CCSize(880, 9999));
    addIllustration(880, 624, 20);
    _buildPicture();
    addDescription(TextManager::getText("StarPopupPlay"), 1098, 30);
    addButtons(nullptr, 0);
}

void NotEnoughStarsPopup::_buildPicture() {
    getIllustration()->setPicture(createCelebration("popup_grey_background"), true);
    CCNode* picture = getIllustration()->getFront();
    addSprite(picture, "notenoughstars_next", {330, 126});
    // The anchor at the bottom centre and y -312, half of the illustration's height of 624, stand
    // the figure on the lower edge.
    addSprite(picture, "notenoughstars_painter", {10, -312})->setAnchorPoint({0.5f, 0});
    addSprite(picture, "notenoughstars_won", {-300, 120});
}

void NotEnoughStarsPopup::onButtonClicked(CCObject*, unsigned) {
    showStagesToImprove(CurrentCity::getInstance()->isCurrentCaseElite());
    close();
}

}  // namespace vorlane
