/*
 * Makes a title node for the caller to place, and adds coloured strips straight to a given parent.
 */
#include "Popup/popupParts.h"

#include "Effect/QBDrawNode.h"
#include "Font/Textfield.h"
#include "Popup/Popup.h"
#include "Text/TextManager.h"
#include "Util/utils.h"

namespace vorlane {

Textfield* createPopupTitle(const std::string& textKey, const CCSize& room, float maxScale, bool cityThemed) {
    TextStyle style(0, 64);
    style.upperCase = true;
    Textfield* title = Textfield::createWithGradient(TextManager::getText(textKey), style, TextStroke::defaultShadow,
                                                     utils::getCityTextStyle(0, cityThemed));
    if (title) title->setScale(utils::getNodeFitScaleCapped(title, room, maxScale));
    return title;
}

void addPictureEdges(const Popup* popup, CCNode* parent, const CCRect& picture) {
    // The strips lie outside the picture and are as high as the content margin of kBlue, whatever
    // the popup: with a margin of 20, a picture from y 100 to 300 gets strips at 300 to 320 and 80
    // to 100.
    const float height = Popup::getContentMargin(Popup::kBlue).height;
    QBDrawNode *above = QBDrawNode::create(), *below = QBDrawNode::create();
    above->drawRect(CCRect(picture.getMinX(), picture.getMaxY(), picture.size.width, height), popup->getPanelColor());
    below->drawRect(CCRect(picture.getMinX(), picture.getMinY() - height, picture.size.width, height), popup->getPanelLightColor());
    parent->addChild(above);
    parent->addChild(below);
}

}  // namespace vorlane
