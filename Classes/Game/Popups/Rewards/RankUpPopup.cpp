#include "Popups/Rewards/RankUpPopup.h"

#include "Player/Player.h"
#include "Popups/Rewards/rankBadge.h"
#include "Popups/Social/ShareOffer.h"
#include "Popups/Rewards/prizeLight.h"
#include "Sound/SoundManager.h"
#include "Text/TextManager.h"
#include "Util/utils.h"
#include "Widget/AssetManager.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

const std::string kSheet = "data/app/ui/popup/rankup/rankup_popup.plist";

}  // namespace

RankUpPopup* RankUpPopup::create() { return autoreleased(new RankUpPopup); }

RankUpPopup::RankUpPopup() : ComposedPopup(kGrey, 920, kCloseButton | kTapOutside | kCityThemed) {
    utils::loadSpriteSheet(kSheet);
}

RankUpPopup::~RankUpPopup() { utils::unloadSpriteSheet(kSheet); }

void RankUpPopup::open() {
    ComposedPopup::open();
    SoundManager::getInstance()->playEffect("common/ui_levelup");
}

void RankUpPopup::buildContent() {
    addTitle(TextManager::getText("RankUpTitle"));
    getTitle()->fitToWidth(CCSize(isRussianLanguage() ? 704 : 880, 9999));
    addIllustration(720, 512, 30);
    _buildIllustration();
    _addDescription();
    const auto share = [](const FBHelper::Completion& end) { FBHelper::getInstance()->shareRankUp(end); };
    ShareOffer* offer = ShareOffer::addTo(this, {"BtnShare", "rankup_potato_chips", {540, 130}, 20, 20}, share);
    if (offer) offer->fetchGift(true);
}

void RankUpPopup::_addDescription() {
    const std::string rank = Player::getInstance()->getRankName();
    addDescription(TextManager::getTextWithArgs("RankUpDescription", {rank}), 720);
    getDescription()->setTextColor(rank, {244, 179, 15});
}

void RankUpPopup::_buildIllustration() {
    ComposedPopupIllustration* picture = getIllustration();
    addPrizeLight(picture, "rankup_shine", 2, "rankup_particle_star", 200);
    if (CCSprite* badge = createRankBadge(Player::getInstance()->getRank())) {
        utils::scaleToHeight(badge, 450, true);
        picture->addNode(badge, CCPointZero, 0, false);
    }
}

}  // namespace vorlane
