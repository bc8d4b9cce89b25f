/*
 * Shows the player's current rank with its badge, sound and an offer to share it. The content
 * reads name and badge from the player when it is built, so the new rank has to be set by then.
 */
#include "Popups/Rewards/RankUpPopup.h"

#include "Player/Player.h"
#include "Popups/Rewards/prizes.h"
#include "Popups/Social/ShareOffer.h"
#include "Sound/SoundManager.h"
#include "Text/TextManager.h"
#include "Util/utils.h"
#include "cocos2d/nodes/CCSprite.h"

namespace vorlane {

RankUpPopup* RankUpPopup::create() { return autoreleased(new RankUpPopup); }

RankUpPopup::RankUpPopup() : ComposedPopup(kReward, 920, kCloseButton | kTapOutside | kCityThemed) {}

void RankUpPopup::open() {
    ComposedPopup::open();
    SoundManager::getInstance()->playEffect("common/ui_levelup");
}

void RankUpPopup::buildContent() {
    const std::string rank = Player::getInstance()->getRankName();
    addTitle(TextManager::getText("RankUpTitle"));
    getTitle()->fitToWidth(CCSize(isRussianLanguage() ? 704 : 880, 9999));
    addIllustration(720, 512, 30);
    addPrizeLight(getIllustration()->getFront(), "rankup_shine", 2, "rankup_particle_star");
    // Added after the light, so that it lies on top. Without a badge the light stays alone.
    if (CCSprite* badge = createRankBadge(Player::getInstance()->getRank())) {
        utils::scaleToHeight(badge, 450, true);
        getIllustration()->getFront()->addChild(badge);
        presentPrize(badge);
    }
    addDescription(TextManager::getTextWithArgs("RankUpDescription", {rank}), 720);
    // Finds the rank by its text, so this must be the same string that was put into the
    // description.
    getDescription()->setTextColor(rank, {244, 179, 15});
    ShareOffer::addTo(this, {"BtnShare", "rankup_potato_chips", {540, 130}, 20, 20}, MessageCenter::kNewRank);
}

}  // namespace vorlane
