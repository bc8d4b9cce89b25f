#include "Popups/Map/ComingSoonPopup.h"

#include "Text/TextManager.h"
#include "Util/utils.h"
#include "Widget/ControlButton.h"
#include "cocos2d/nodes/CCSprite.h"

namespace vorlane {

namespace {

std::string getSheet() { return utils::getCityResourcePath("data/app/ui/popup/comingsoon/comingsoon_popup.plist"); }

}  // namespace

ComingSoonPopup::ComingSoonPopup() : ComposedPopup(kBlue, 1470, kCloseButton | kTapOutside | kCityThemed) { utils::loadSpriteSheet(getSheet()); }
ComingSoonPopup::~ComingSoonPopup() { utils::unloadSpriteSheet(getSheet()); }

ComingSoonPopup* ComingSoonPopup::create() { return autoreleased(new ComingSoonPopup); }

void ComingSoonPopup::buildContent() {
    addTitle(TextManager::getText("ComingSoon"), 0, 0);
    getTitle()->fitToWidth({1074, 500});
    addIllustration(1024, 470, 0);
    if (CCSprite* picture = CCSprite::createWithSpriteFrameName("popup_comingsoon_illus")) {
        picture->setScale(2);
        getIllustration()->setPicture(picture, true);
    }
    addDescription(TextManager::getText("VR_WaitNextCity"), 1300, 30, 20);
    const std::string title = TextManager::toUpperCase(TextManager::getText("BtnContinue"));
    addButtons(ControlButton::createColoredWithTitle(title, kButtonGreen, {740, 170}, this, &ComingSoonPopup::onButtonClicked), 0);
}

}  // namespace vorlane
