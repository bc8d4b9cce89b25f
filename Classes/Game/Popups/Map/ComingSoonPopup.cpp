#include "Popups/Map/ComingSoonPopup.h"

#include "Text/TextManager.h"
#include "Util/utils.h"
#include "Widget/ControlButton.h"
#include "cocos2d/nodes/CCSprite.h"

namespace vorlane {

namespace {

std::string getSheet() { return utils::getCityResourcePath("data/app/ui/popup/comingsoon/comingsoon_popup.plist"); }

}  // namespace

ComingSoonPopup::ComingSoonPopup() : ComposedPopup(kBlue, 1470, true, true, true) { utils::loadSpriteSheet(getSheet()); }
ComingSoonPopup::~ComingSoonPopup() { utils::unloadSpriteSheet(getSheet()); }

ComingSoonPopup* ComingSoonPopup::create() {
    auto* popup = new ComingSoonPopup;
    popup->autorelease();
    return popup;
}

void ComingSoonPopup::buildContent() {
    addTitle(TextManager::getText("ComingSoon"), 0, 0);
    getTitle()->fitToWidth({1074, 500});
    addIllustration(1024, 470, 0, 0, 30);
    if (CCSprite* picture = CCSprite::createWithSpriteFrameName("popup_comingsoon_illus")) {
        picture->setScale(2);
        getIllustration()->setPicture(picture, true);
    }
    addDescription(TextManager::getText("VR_WaitNextCity"), 1300, 0, true, 30, 20, 0);
    const std::string title = TextManager::toUpperCase(TextManager::getText("BtnContinue"));
    addButtons(ControlButton::createColoredWithTitle(title, kButtonGreen, {740, 170}, this, &ComingSoonPopup::onButtonClicked), 0, 0, 1);
}

}  // namespace vorlane
