/*
 * Gives a celebrating popup either its usual button or one that shares the news. For a new level
 * or rank the gift keys are fetched first if they aren't there yet, and the buttons wait
 * meanwhile. The reply either releases the share button or puts the usual one in its place. A tap
 * sends the news with its key and closes the popup.
 */
#include "Popups/Social/ShareOffer.h"

#include "Font/Textfield.h"
#include "Managers/Social/FBHelper.h"
#include "Player/Player.h"
#include "Popup/ComposedPopup.h"
#include "Text/TextManager.h"
#include "Util/utils.h"
#include "Widget/ControlButton.h"
#include "Widget/parts.h"
#include "cocos2d/nodes/CCSprite.h"

namespace vorlane {

namespace {

// Of the gift that comes with the news, in those of this level; "" for none.
const char* getKeyName(MessageCenter::Kind news) {
    return news == MessageCenter::kNewLevel ? "levelUp" : news == MessageCenter::kNewRank ? "rankUp" : "";
}

}  // namespace

void ShareOffer::addTo(ComposedPopup* popup, const Look& look, MessageCenter::Kind news) {
    if (!MessageCenter::canTellEverybody()) return popup->addButtons(nullptr, look.marginBottom, look.marginTop);
    auto* offer = autoreleased(new ShareOffer(popup, news));
    // As a child the offer lives as long as the popup, which keeps the target of the button's
    // callback alive.
    popup->addChild(offer);
    popup->addButtons(offer->_createButton(look), look.marginBottom, look.marginTop);
    if (*getKeyName(news) && !FBHelper::getInstance()->getShareReward()) offer->_fetchGift();
}

// The reply may still be on its way when the popup goes; SyncManager must not call a deleted
// delegate.
ShareOffer::~ShareOffer() { SyncManager::getInstance()->cancelDelegate(this); }

ControlButton* ShareOffer::_createButton(const Look& look) {
    constexpr float kGap = 8;
    ControlButton* button = ControlButton::createColored(kButtonGreen, this, &ShareOffer::_onShare);
    button->setPreferredSize(look.size);
    Textfield* title = Textfield::createWithStyle(TextManager::toUpperCase(TextManager::getText(look.textKey)), TextStyle(64));
    // An icon takes its share of the width: of 540 units the title may fill 324 beside one, 432
    // alone.
    title->fitInto({look.size.width * (look.iconFrame.empty() ? 0.8f : 0.6f), 100});
    CCSprite* icon = look.iconFrame.empty() ? nullptr : createSprite(look.iconFrame);
    if (icon) {
        utils::scaleToHeight(icon, look.size.height * 0.7f, true);
        // Either part moves aside by half of the other's width and half the gap, which centres the
        // pair. A title of 300 and an icon of 90 come to -49 and 154.
        icon->setPositionX((title->boundingBox().size.width + kGap) / 2);
        title->setPositionX(-(icon->boundingBox().size.width + kGap) / 2);
    }
    button->setContent(title, icon);
    button->addFacebookLogo();
    return button;
}

void ShareOffer::_fetchGift() {
    _popup->getButtons()->setWaiting(true);
    SyncManager::getInstance()->getRewardKeys("level_up", Player::getInstance()->hasNews(News::kRank));
    SyncManager::getInstance()->flush(this);
}

void ShareOffer::onRewardKeysReceived(bool success, CCDictionary*) {
    ComposedPopupButton* buttons = _popup->getButtons();
    // The connection is asked for again, since it can be lost during the wait even if the keys
    // came.
    if (!success || !Player::isFacebookConnectedAndOnline()) buttons->setButton(buttons->createDefaultButton(), 1);
    buttons->setWaiting(false);
}

void ShareOffer::_onShare() {
    const std::string giftKey = utils::getStringForKey(FBHelper::getInstance()->getShareReward(), getKeyName(_news));
    MessageCenter::getInstance()->tellEverybody(_news, giftKey);
    _popup->close();
}

}  // namespace vorlane
