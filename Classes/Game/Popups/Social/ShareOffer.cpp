#include "Popups/Social/ShareOffer.h"

#include "Font/Textfield.h"
#include "Player/Player.h"
#include "Popup/ComposedPopup.h"
#include "Popup/PopupManager.h"
#include "Text/TextManager.h"
#include "Util/utils.h"
#include "Widget/ControlButton.h"
#include "Widget/parts.h"
#include "cocos2d/nodes/CCSprite.h"

namespace vorlane {

ShareOffer* ShareOffer::addTo(ComposedPopup* popup, const Look& look, const Share& share) {
    if (!Player::isFacebookConnectedAndOnline() || !FBHelper::getInstance()->isShareSupported()) {
        popup->addButtons(nullptr, look.marginBottom, look.marginTop);
        return nullptr;
    }
    auto* offer = autoreleased(new ShareOffer(popup, share));
    popup->addChild(offer);
    popup->addButtons(offer->_createButton(look), look.marginBottom, look.marginTop);
    return offer;
}

ShareOffer::~ShareOffer() { SyncManager::getInstance()->cancelDelegate(this); }

ControlButton* ShareOffer::_createButton(const Look& look) {
    constexpr float kGap = 8;
    ControlButton* button = ControlButton::createColored(kButtonGreen, this, &ShareOffer::_onShare);
    button->setPreferredSize(look.size);
    Textfield* title = Textfield::createWithStyle(TextManager::toUpperCase(TextManager::getText(look.textKey)), TextStyle(64));
    title->fitInto({look.size.width * 0.6f, 100});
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

void ShareOffer::fetchGift(bool hasRankUp) {
    if (FBHelper::getInstance()->getShareReward()) return;
    _popup->getButtons()->setWaiting(true);
    SyncManager::getInstance()->getRewardKeys("level_up", hasRankUp);
    SyncManager::getInstance()->flush(this);
}

void ShareOffer::onRewardKeysReceived(bool success, CCDictionary* result) {
    ComposedPopupButton* buttons = _popup->getButtons();
    if (!success || !Player::isFacebookConnectedAndOnline()) buttons->setButton(buttons->createDefaultButton(), 1);
    buttons->setWaiting(false);
}

void ShareOffer::_onShare() {
    _popup->getButtons()->setWaiting(true);
    _share([self = WeakPtr<ShareOffer>(this)](bool success, FBException::ErrorType) {
        if (self) self->_onShared(success);
    });
}

void ShareOffer::_onShared(bool success) {
    _popup->getButtons()->setWaiting(false);
    if (success && PopupManager::getInstance()->getTopPopup() == _popup) _popup->close();
}

}  // namespace vorlane
