/*
 * Announces several unlocked avatar items as one outfit, worn together by a single figure. The
 * rewards are reduced to item ids and one total price before the popup is made, so the popup
 * itself needs nothing more from them.
 */
#include "Popups/Avatar/NewAvatarOutfitPopup.h"

#include "Managers/Avatar/AvatarItem.h"
#include "Managers/Avatar/AvatarManager.h"
#include "Popups/Avatar/newItemParts.h"
#include "Text/TextManager.h"
#include "Widget/parts.h"
#include "cocos2d/nodes/CCSprite.h"

namespace vorlane {

NewAvatarOutfitPopup* NewAvatarOutfitPopup::create(const std::vector<RewardItemData>& rewards) {
    std::vector<int> ids;
    int price = 0;
    for (const RewardItemData& reward : rewards) {
        const AvatarItem* item = AvatarManager::getInstance()->getItemByKey(reward.type);
        // Rewards without an avatar item are left out: two items at 300 and 500 and one unknown
        // key give two ids and a price of 800.
        if (!item) continue;
        ids.push_back(item->getId());
        price += item->getPrice();
    }
    // Callers must expect null when no reward was an avatar item.
    if (ids.empty()) return nullptr;
    return autoreleased(new NewAvatarOutfitPopup(std::move(ids), price));
}

NewAvatarOutfitPopup::NewAvatarOutfitPopup(std::vector<int> ids, int price)
    : ComposedPopup(kReward, 920, kCloseButton | kTapOutside | kCityThemed), _ids(std::move(ids)), _price(price) {}

void NewAvatarOutfitPopup::buildContent() {
    addTitle(TextManager::getText("NewOutfitTitle"));
    getTitle()->fitToWidth(CCSize(700, 9999));
    addIllustration(720, 512, 30);
    newItemParts::addFigure(getIllustration(), _ids);
    addDescription(TextManager::getText("NewOutfitDescription"), 880, 20);
    addButtons(nullptr, 20);
    addHint(TextManager::getText("ItemPopupFindInAvatarShop"), 500, 20, 0);
    getHint()->setIcon("newavataritem_shopicon");
}

void NewAvatarOutfitPopup::onContentLaidOut() {
    // A total of 0 shows no flag, but the icon below is added in either case.
    if (_price > 0) newItemParts::addPriceFlag(getIllustration(), _price);
    addSprite(getIllustration()->getFront(), "newavataritem_elite_icon", {-290, 185});
}

}  // namespace vorlane
