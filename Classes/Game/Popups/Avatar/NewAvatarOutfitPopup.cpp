#include "Popups/Avatar/NewAvatarOutfitPopup.h"

#include "Managers/Avatar/AvatarItem.h"
#include "Managers/Avatar/AvatarManager.h"
#include "Player/Player.h"
#include "Popups/Avatar/newItemParts.h"
#include "Text/TextManager.h"
#include "Util/utils.h"
#include "Widget/AssetManager.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

NewAvatarOutfitPopup* NewAvatarOutfitPopup::create(const std::vector<RewardItemData>& rewards) {
    std::vector<int> ids;
    int price = 0;
    bool hasRingItem = false;
    for (const RewardItemData& reward : rewards) {
        const AvatarItem* item = AvatarManager::getInstance()->getItemByKey(reward.type);
        if (!item) continue;
        ids.push_back(item->getId());
        price += item->getPrice();
        hasRingItem |= item->needsRings();
    }
    if (ids.empty()) return nullptr;
    auto* popup = autoreleased(new NewAvatarOutfitPopup(std::move(ids), price, hasRingItem));
    return popup;
}

NewAvatarOutfitPopup::NewAvatarOutfitPopup(std::vector<int> ids, int price, bool hasRingItem)
    : ComposedPopup(kGrey, 920, kCloseButton | kTapOutside | kCityThemed), _ids(std::move(ids)), _price(price), _hasRingItem(hasRingItem) {
}

void NewAvatarOutfitPopup::buildContent() {
    addTitle(TextManager::getText("NewOutfitTitle"));
    getTitle()->fitToWidth(CCSize(700, 9999));
    addIllustration(720, 512, 30);
    ComposedPopupIllustration* picture = getIllustration();
    picture->setPicture(AssetManager::getInstance()->createSprite("newavataritem_bg"), true);
    if (CCSprite* outfit = AvatarManager::getInstance()->createOutfitPicture(_ids, Player::getInstance()->getGender())) {
        picture->addNode(outfit, CCPointZero, 0, false);
    }
    addDescription(TextManager::getText("NewOutfitDescription"), 880, 20);
    addButtons(nullptr, 20);
    addHint(TextManager::getText("NewOutfitHint"), 500, 20, 0);
}

void NewAvatarOutfitPopup::onContentLaidOut() {
    newItemParts::addShopIcon(getHint());
    if (_price > 0) newItemParts::addPriceFlag(getIllustration(), _price);
    CCSprite* mark = _hasRingItem ? AssetManager::getInstance()->createSprite("newavataritem_elite_icon") : nullptr;
    if (mark) getIllustration()->addNode(mark, {-290, 185}, 1, false);
}

}  // namespace vorlane
