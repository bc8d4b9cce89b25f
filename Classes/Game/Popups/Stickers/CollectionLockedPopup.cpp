/*
 * Builds a popup that names the medal and the case that the sticker album depends on. The
 * constructor puts in the picture, then the text with its medal, the button and the ribbon, so the
 * text lies over the picture. Nothing is checked here: whoever opens the popup decides that the
 * album is locked.
 */
#include "Popups/Stickers/CollectionLockedPopup.h"

#include "Case/Case.h"
#include "Case/CurrentCity.h"
#include "Font/Textfield.h"
#include "Text/TextManager.h"
#include "Util/utils.h"
#include "Widget/ControlButton.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

constexpr int kWidth = 1680, kHeight = 1100;
constexpr float kPictureWidth = 1650, kPictureHeight = 635, kPictureY = 10;
// An id, from which the description takes both the name of the case and its number within the
// city.
constexpr int kUnlockingCase = 2;

}  // namespace

CollectionLockedPopup* CollectionLockedPopup::create() { return autoreleased(new CollectionLockedPopup); }

CollectionLockedPopup::CollectionLockedPopup() : Popup(kBlue, kWidth, kHeight, kCloseButton | kTapOutside) {
    _buildPicture();
    _buildDescription();
    _buildButton();
    addRibbon(TextManager::getText("CollectionUnavailablePopupTitle"));
}

void CollectionLockedPopup::_buildPicture() {
    CCSprite* picture = CCSprite::create("data/app/ui/popup/downloadfeature/dlfeature_popup_stickers_illus.webp");
    // If the file can't be loaded, the popup still gets its edges, text and button.
    if (picture) {
        utils::scaleToSize(picture, kPictureWidth, kPictureHeight);
        picture->setPositionY(kPictureY);
        getContentNode()->addChild(picture);
    }
    // The rectangle starts at its lower left corner, here -825 and -307.5, while the picture is
    // placed by its middle.
    addPictureEdges(getContentNode(), CCRect(-kPictureWidth / 2, kPictureY - kPictureHeight / 2, kPictureWidth, kPictureHeight));
}

void CollectionLockedPopup::_buildDescription() {
    constexpr float kX = 380;
    const std::string medal = TextManager::getText("SilverMedal");
    const std::string number = std::to_string(CurrentCity::getCaseNumberOfCase(kUnlockingCase));
    const TextStyle style(58, {153, 226, 255});
    // Lines break at 780; a height of 0 lets the text grow with its translation.
    Textfield* text =
        Textfield::create(TextManager::getTextWithArgs("CollectionUnavailablePopupDescription2", {medal, number, Case::getNameForId(kUnlockingCase)}),
                          style, TextStroke::defaultShadow, CCSize(780, 0));
    text->setColorForSubstring(medal, {240, 240, 240});
    text->setPosition(kX, kPictureY - 40);
    getContentNode()->addChild(text);
    // Measured from the upper edge of the text, so the medal moves up with more lines: a text 200
    // high around -30 puts it at 146.
    addSprite(getContentNode(), "dlcity_popup_silver_medal", {kX, text->getPositionY() + text->boundingBox().size.height / 2 + 76})->setScale(1.8f);
}

void CollectionLockedPopup::_buildButton() {
    const std::string title = TextManager::toUpperCase(TextManager::getText("BtnOkay"));
    ControlButton* button = ControlButton::createColoredWithTitle(title, kButtonGreen, CCSize(430, 140), this, &CollectionLockedPopup::_onOkay);
    button->setPositionY(-430);
    addControl(button, 1);
}

}  // namespace vorlane
