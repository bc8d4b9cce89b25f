/*
 * Announces one unlocked avatar item. The key in the reward is looked up first, and the popup is
 * only made when there is an item to show. An item that was known before gets a different hint and
 * no price.
 */
#include "Popups/Avatar/NewAvatarItemPopup.h"

#include "Managers/Avatar/AvatarItem.h"
#include "Managers/Avatar/AvatarManager.h"
#include "Popups/Avatar/newItemParts.h"
#include "Text/TextManager.h"

namespace vorlane {

NewAvatarItemPopup* NewAvatarItemPopup::create(const RewardItemData& reward, bool isKnown) {
    AvatarItem* item = AvatarManager::getInstance()->getItemByKey(reward.type);
    if (!item) return nullptr;
    return autoreleased(new NewAvatarItemPopup(item, isKnown));
}

NewAvatarItemPopup::NewAvatarItemPopup(AvatarItem* item, bool isKnown)
    : ComposedPopup(kReward, 920, kCloseButton | kTapOutside | kCityThemed), _item(item), _isKnown(isKnown) {}

void NewAvatarItemPopup::buildContent() {
    addTitle(TextManager::getText("TitleNewItem"));
    // The height is far more than a title needs, so only the width of 700 limits it.
    getTitle()->fitToWidth(CCSize(700, 9999));
    addIllustration(720, 512, 30);
    newItemParts::addFigure(getIllustration(), {_item->getId()});
    addButtons(nullptr, 20);
    addHint(TextManager::getText(_isKnown ? "ItemShopAlreadyUnlocked" : "ItemPopupFindInAvatarShop"), 480, 20, 0);
    getHint()->setIcon("newavataritem_shopicon");
}

void NewAvatarItemPopup::onContentLaidOut() {
    // An item with a price of 0 gets no flag either.
    if (_item->getPrice() > 0 && !_isKnown) newItemParts::addPriceFlag(getIllustration(), _item->getPrice());
}

}  // namespace vorlane
