#include "Popups/Rewards/NotEnoughStarsPopup.h"

#include "Case/CurrentCity.h"
#include "Screens/Case/stagesToImprove.h"
#include "Text/TextManager.h"
#include "Util/utils.h"
#include "Widget/AssetManager.h"
#include "cocos2d/nodes/CCSprite.h"

namespace vorlane {

NotEnoughStarsPopup* NotEnoughStarsPopup::create() {
    auto* popup = new NotEnoughStarsPopup;
    popup->autorelease();
    return popup;
}

NotEnoughStarsPopup::NotEnoughStarsPopup()
    : ComposedPopup(kBlue, 1118, true, true, true),
      _sheet(utils::getCityResourcePath("data/app/ui/popup/notenoughstars/notenoughstars_popup.plist")) {
    utils::loadSpriteSheet(_sheet);
}

NotEnoughStarsPopup::~NotEnoughStarsPopup() { utils::unloadSpriteSheet(_sheet); }

void NotEnoughStarsPopup::buildContent() {
    addTitle(TextManager::getText("StarPopupNotEnough"), 0);
    getTitle()->fitToWidth(CCSize(880, 9999));
    addIllustration(880, 624, 20, 0, 30);
    getIllustration()->setPicture(AssetManager::getInstance()->createSprite("notenoughstars_background"), true);
    addDescription(TextManager::getText("StarPopupPlay"), 1098, 0, true, 30, 0, 0);
    addButtons(nullptr, 0, 0, 1);
}

void NotEnoughStarsPopup::onButtonClicked(CCObject*, unsigned) {
    showStagesToImprove(CurrentCity::getInstance()->isCurrentCaseElite());
    close();
}

}  // namespace vorlane
