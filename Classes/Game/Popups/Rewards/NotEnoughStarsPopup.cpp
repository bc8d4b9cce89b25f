#include "Popups/Rewards/NotEnoughStarsPopup.h"

#include "Case/CurrentCity.h"
#include "Screens/Case/stagesToImprove.h"
#include "Text/TextManager.h"
#include "Util/utils.h"
#include "Widget/AssetManager.h"
#include "cocos2d/nodes/CCSprite.h"

namespace vorlane {

NotEnoughStarsPopup* NotEnoughStarsPopup::create() { return autoreleased(new NotEnoughStarsPopup); }

NotEnoughStarsPopup::NotEnoughStarsPopup()
    : ComposedPopup(kBlue, 1118, kCloseButton | kTapOutside | kCityThemed),
      _sheet(utils::getCityResourcePath("data/app/ui/popup/notenoughstars/notenoughstars_popup.plist")) {
    utils::loadSpriteSheet(_sheet);
}

NotEnoughStarsPopup::~NotEnoughStarsPopup() { utils::unloadSpriteSheet(_sheet); }

void NotEnoughStarsPopup::buildContent() {
    addTitle(TextManager::getText("StarPopupNotEnough"), 0);
    getTitle()->fitToWidth(CCSize(880, 9999));
    addIllustration(880, 624, 20);
    getIllustration()->setPicture(AssetManager::getInstance()->createSprite("notenoughstars_background"), true);
    addDescription(TextManager::getText("StarPopupPlay"), 1098, 30);
    addButtons(nullptr, 0);
}

void NotEnoughStarsPopup::onButtonClicked(CCObject*, unsigned) {
    showStagesToImprove(CurrentCity::getInstance()->isCurrentCaseElite());
    close();
}

}  // namespace vorlane
