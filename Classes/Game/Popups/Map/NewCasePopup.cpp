/*
 * Builds a framed scene with a speaker and a speech bubble, above a single button that restarts
 * the game. All of it is laid out once, in the constructor, from fixed rectangles in the popup's
 * own coordinates. The picture and the speaker depend on the current city. The picture has a
 * fallback from the sheet, while the speaker is looked up by city number alone.
 */
#include "Popups/Map/NewCasePopup.h"

#include "App/VorlaneGame.h"
#include "Font/Textfield.h"
#include "Text/TextManager.h"
#include "Util/FileUtils.h"
#include "Util/utils.h"
#include "Widget/ControlButton.h"
#include "Widget/parts.h"
#include "cocos2d/nodes/CCScale9Sprite.h"
#include "cocos2d/nodes/CCSprite.h"

namespace vorlane {

namespace {

constexpr CCRect kPicture{-710, -355, 1420, 740};
constexpr float kArtScale = 2;
constexpr CCPoint kBubblePlace{-120, -110};
constexpr CCSize kBubble{384, 176};

}  // namespace

NewCasePopup* NewCasePopup::create() { return autoreleased(new NewCasePopup); }

NewCasePopup::NewCasePopup() : Popup(kBlue, 1420, 1230, kCloseButton | kTapOutside) {
    addRibbon(TextManager::getText("VR_NewCaseTitle"));
    _buildPicture();
    _buildBubble();
    ControlButton* button = ControlButton::createColoredWithTitle(TextManager::toUpperCase(TextManager::getText("VR_NewCaseButton")), kButtonGreen,
                                                                  {620, 150}, this, &NewCasePopup::_onRestart);
    button->setPositionY(-490);
    addControl(button, 0);
}

// Somebody of the city, in front of a street or of the city's own picture.
void NewCasePopup::_buildPicture() {
    const std::string own = FileUtils::resolveContentPath(utils::resolveResourcePath("common:bg_breakroom", ".webp"));
    CCSprite* ground = addSprite(getContentNode(), "popup_newcase_bg", {kPicture.getMidX(), kPicture.getMidY()});
    // An empty path means that the city has no picture of its own, and the street stays. The file
    // has to be loaded before scaleToSize, because the scale follows from the size of the image
    // then in the sprite.
    if (!own.empty()) ground->initWithFile(own);
    utils::scaleToSize(ground, kPicture.size.width - 4, kPicture.size.height);
    addPictureEdges(getContentNode(), kPicture);
    CCSprite* speaker = addSprite(this, "popup_newcase_chara_city" + std::to_string(utils::getCityId()), {-640, kPicture.getMinY()});
    speaker->setScale(kArtScale);
    speaker->setAnchorPoint(CCPointZero);
}

void NewCasePopup::_buildBubble() {
    // The panel is laid out at half size and then doubled, so its corners grow with the art; 384 x
    // 176 covers 768 x 352 on screen.
    CCScale9Sprite* bubble = addPanel(this, "popup_newcase_bubble", kBubble, kBubblePlace, {98, 89, 2, 2});
    bubble->setScale(kArtScale);
    bubble->setAnchorPoint(CCPointZero);
    const CCSize size = kBubble * kArtScale;
    // The bubble is placed by its lower left corner but the text by its middle: (-120, -110) plus
    // (384 + 20, 176 + 6) gives (284, 72).
    const CCPoint place = kBubblePlace + CCPoint(size.width / 2 + 20, size.height / 2 + 6);
    addText(this, TextManager::getText("VR_NewCaseCityDesc"), TextStyle(32, ccBLACK), TextStroke::none, place, {size.width - 160, size.height - 60},
            1.8f);
}

void NewCasePopup::_onRestart() { VorlaneGame::getInstance()->restart(); }

}  // namespace vorlane
