#include "Popups/Social/RecruitPopup.h"

#include "Content/FlashVars.h"
#include "Managers/Social/MessageCenter.h"
#include "Player/Player.h"
#include "Popups/Rewards/NewsTeller.h"
#include "Popups/Social/NoInternetPopup.h"
#include "Text/TextManager.h"
#include "Widget/ControlButton.h"
#include "cocos2d/nodes/CCSprite.h"

namespace vorlane {

RecruitPopup* RecruitPopup::create() { return autoreleased(new RecruitPopup); }

void RecruitPopup::buildContent() {
    addHeading(TextManager::getText("RecruitTitle"));
    addPhotoBoard(false);
    addDescription(TextManager::getTextWithArgs("RecruitText", {std::to_string(FlashVars::getRuleInt("recruit_player_reward"))}), 1080);
    addButtons(ControlButton::createColoredWithTitle(TextManager::toUpperCase(TextManager::getText("RecruitButton")), kButtonGreen, {560, 130}, this,
                                                     &RecruitPopup::_onInvite),
               0, 40);
}

// Whoever joins while the player waits is welcomed at once; the next visit to the map does it for the others.
void RecruitPopup::_onInvite() {
    getButtons()->setWaiting(true);
    MessageCenter::getInstance()->send(MessageCenter::kInvitation, {}, [self = WeakPtr<RecruitPopup>(this)](bool success) {
        if (!self || self->getState() != kOpen) return;
        self->getButtons()->setWaiting(false);
        if (!success) return NoInternetPopup::create()->open();
        self->close();
        Player::getInstance()->takeRecruitRewards();
        NewsTeller::getInstance()->tellOnly(News::kRecruit);
        if (self->_goOn) self->_goOn();
    });
}

}  // namespace vorlane
