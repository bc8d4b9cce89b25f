#include "Popups/Rewards/RankUpPopup.h"

#include "Player/Player.h"
#include "Popups/Rewards/rankBadge.h"
#include "Popups/Social/ShareOffer.h"
#include "Sound/SoundManager.h"
#include "Text/TextManager.h"
#include "Util/utils.h"
#include "Widget/AssetManager.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

const std::string kSheet = "data/app/ui/popup/rankup/rankup_popup.plist";

}  // namespace

RankUpPopup* RankUpPopup::create() {
    auto* popup = new RankUpPopup;
    popup->autorelease();
    return popup;
}

RankUpPopup::RankUpPopup() : ComposedPopup(kGrey, 920, true, true, true) {
    utils::loadSpriteSheet(kSheet);
    setBorderColor({133, 213, 255});
}

RankUpPopup::~RankUpPopup() { utils::unloadSpriteSheet(kSheet); }

void RankUpPopup::open(bool push) {
    ComposedPopup::open(push);
    SoundManager::getInstance()->playEffect("common/ui_levelup");
}

void RankUpPopup::buildContent() {
    addTitle(TextManager::getText("RankUpTitle"));
    getTitle()->fitToWidth(CCSize(isRussianLanguage() ? 704 : 880, 9999));
    addIllustration(720, 512, 30, 0, 30);
    _buildIllustration();
    _addDescription();
    const auto share = [](const FBHelper::Completion& end) { FBHelper::getInstance()->shareRankUp(end); };
    ShareOffer* offer = ShareOffer::addTo(this, {"BtnShare", "rankup_potato_chips", {540, 130}, 20, 20}, share);
    if (offer) offer->fetchGift(true);
}

void RankUpPopup::_addDescription() {
    const std::string rank = Player::getInstance()->getRankName();
    addDescription(TextManager::getTextWithArgs("RankUpDescription", {rank}), 720, 0, true, 0, 0, 0);
    getDescription()->setTextColor(rank, {244, 179, 15});
}

void RankUpPopup::_buildIllustration() {
    ComposedPopupIllustration* picture = getIllustration();
    if (CCSprite* shine = AssetManager::getInstance()->createSprite("rankup_shine")) {
        shine->setScale(2);
        shine->runAction(CCRepeatForever::create(CCRotateBy::create(5, 360)));
        picture->addNode(shine, CCPointZero, 0, false);
    }
    _stars = CCNode::create();
    _stars->runAction(CCRepeatForever::create(CCSequence::create(CCDelayTime::create(0.3f), CCCallFunc::create(this, &RankUpPopup::_spawnStar))));
    picture->addNode(_stars, CCPointZero, 0, false);
    if (CCSprite* badge = createRankBadge(Player::getInstance()->getRank())) {
        utils::scaleToHeight(badge, 450, true);
        picture->addNode(badge, CCPointZero, 0, false);
    }
}

void RankUpPopup::_spawnStar() {
    constexpr float kReach = 200;
    CCSprite* star = AssetManager::getInstance()->createSprite("rankup_particle_star");
    if (!star) return;
    star->setPosition(utils::randomFloat(-kReach, kReach), utils::randomFloat(-kReach, kReach));
    star->setScale(utils::randomFloat(0.3f, 0.7f));
    star->runAction(CCRepeatForever::create(CCRotateBy::create(utils::randomFloat(1, 2), 360)));
    star->runAction(CCSequence::create(CCFadeOut::create(utils::randomFloat(0.3f, 1)), CCRemoveSelf::create()));
    _stars->addChild(star);
}

}  // namespace vorlane
