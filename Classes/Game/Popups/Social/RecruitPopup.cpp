#include "Popups/Social/RecruitPopup.h"

#include "Content/FlashVars.h"
#include "Managers/Social/MessageCenter.h"
#include "Player/Player.h"
#include "Popups/Rewards/NewsTeller.h"
#include "Text/TextManager.h"
#include "Widget/ControlButton.h"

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

void RecruitPopup::_onInvite() { send(MessageCenter::kInvitation, {}); }

// Whoever joins while the player waits is welcomed at once; the next visit to the map does it for the others.
void RecruitPopup::onSent() {
    Player::getInstance()->takeRecruitRewards();
    NewsTeller::getInstance()->tellOnly(News::kRecruit);
}

}  // namespace vorlane
