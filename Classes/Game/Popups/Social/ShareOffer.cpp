#include "Popups/Social/ShareOffer.h"

#include "Font/Textfield.h"
#include "Popup/ComposedPopup.h"
#include "Text/TextManager.h"
#include "Util/utils.h"
#include "Widget/ControlButton.h"
#include "Widget/parts.h"
#include "cocos2d/nodes/CCSprite.h"

namespace vorlane {

void ShareOffer::addTo(ComposedPopup* popup, const Look& look, MessageCenter::Kind news) {
    ControlButton* button = nullptr;
    if (MessageCenter::getInstance()->canTellEverybody()) {
        auto* offer = autoreleased(new ShareOffer(popup, news));
        popup->addChild(offer);
        button = offer->_createButton(look);
    }
    popup->addButtons(button, look.marginBottom, look.marginTop);
}

ControlButton* ShareOffer::_createButton(const Look& look) {
    constexpr float kGap = 8;
    ControlButton* button = ControlButton::createColored(kButtonGreen, this, &ShareOffer::_onShare);
    button->setPreferredSize(look.size);
    Textfield* title = Textfield::createWithStyle(TextManager::toUpperCase(TextManager::getText(look.textKey)), TextStyle(64));
    title->fitInto({look.size.width * (look.iconFrame.empty() ? 0.8f : 0.6f), 100});
    CCSprite* icon = look.iconFrame.empty() ? nullptr : createSprite(look.iconFrame);
    if (icon) {
        utils::scaleToHeight(icon, look.size.height * 0.7f, true);
        icon->setPositionX((title->boundingBox().size.width + kGap) / 2);
        title->setPositionX(-(icon->boundingBox().size.width + kGap) / 2);
    }
    button->setContent(title, icon);
    button->addFacebookLogo();
    return button;
}

void ShareOffer::_onShare() {
    MessageCenter::getInstance()->tellEverybody(_news);
    _popup->close();
}

}  // namespace vorlane
