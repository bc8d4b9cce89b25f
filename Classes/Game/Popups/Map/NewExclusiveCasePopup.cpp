/*
 * Advertises one case of a premium city under a ribbon, with the case's name over a wide picture,
 * and a button that goes to that case. The constructor builds everything from the two ids, which
 * are kept for the button. Opening the popup also raises a counter of the player, so creating one
 * without opening it counts nothing.
 */
#include "Popups/Map/NewExclusiveCasePopup.h"

#include "App/VorlaneGame.h"
#include "Case/Case.h"
#include "Font/Textfield.h"
#include "Player/Player.h"
#include "Text/TextManager.h"
#include "Util/FileUtils.h"
#include "Util/utils.h"
#include "Widget/ControlButton.h"
#include "Widget/LoadedSheet.h"
#include "Widget/parts.h"
#include "cocos2d/nodes/CCSprite.h"

namespace vorlane {

namespace {

const std::string kFolder = "data/app/ui/popup/downloadcity/";
constexpr CCRect kPicture{-836, -316, 1672, 651};

}  // namespace

NewExclusiveCasePopup* NewExclusiveCasePopup::create(int premiumCityId, int caseId) {
    return autoreleased(new NewExclusiveCasePopup(premiumCityId, caseId));
}

NewExclusiveCasePopup::NewExclusiveCasePopup(int premiumCityId, int caseId)
    : Popup(kBlue, 1680, 1170, kCloseButton | kTapOutside), _cityId(premiumCityId), _caseId(caseId) {
    _buildPicture();
    addRibbon(TextManager::getText("VR_PremiumCity_NewCaseTitle"));
    // The name stands in the gap above the picture, whose upper edge is at -316 + 651 = 335;
    // centred on 388 and 80 high, its box reaches down to 348.
    addLabel(this, Case::getNameForId(caseId), TextStyle(64), TextStroke(4), {0, 388}, {1420, 80});
    ControlButton* button = ControlButton::createColoredWithTitle(TextManager::toUpperCase(TextManager::getText("VR_BtnPlayNow")), kButtonGreen,
                                                                  {550, 152}, this, &NewExclusiveCasePopup::_onPlay);
    button->setPositionY(-440);
    addControl(button, 0);
}

void NewExclusiveCasePopup::_buildPicture() {
    // This object lasts only until the method returns, so what needs the sheet's frames has to be
    // created here.
    const LoadedSheet sheet(kFolder + "downloadcity_popup.plist");
    const std::string own = "city_" + std::to_string(_cityId) + "/common/case_preview_" + std::to_string(_caseId) + "_dl_popup.webp";
    const std::string path = FileUtils::resolveContentPath(own);
    const CCPoint middle(kPicture.getMidX(), kPicture.getMidY());
    // The case's own picture is used when it can be resolved, else the general one. If loading
    // fails, the logo and the edges are still drawn.
    if (CCSprite* picture = CCSprite::create(path.empty() ? kFolder + "dl_city_popup_premium_illus.webp" : path)) {
        utils::scaleToSize(picture, kPicture.size.width, kPicture.size.height);
        picture->setPosition(middle);
        getContentNode()->addChild(picture);
    }
    CCSprite* logo = addSprite(getContentNode(), "dl_city_popup_premium_logo", {kPicture.getMaxX() - 10, kPicture.getMinY() + 12});
    // With the anchor in the lower right corner, the logo grows up and to the left when scaled and
    // keeps its distance of 10 and 12 from the picture's edges.
    logo->setAnchorPoint({1, 0});
    logo->setScale(1.1f);
    addPictureEdges(getContentNode(), kPicture);
}

void NewExclusiveCasePopup::open() {
    Player::getInstance()->incrementPremiumCasePopupSeen();
    Popup::open();
}

void NewExclusiveCasePopup::_onPlay() {
    // Both ids are members, so they are used before close(), after which nothing here touches the
    // popup.
    VorlaneGame::getInstance()->goToPremiumCity(_cityId, _caseId);
    close();
}

}  // namespace vorlane
