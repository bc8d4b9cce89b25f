#include "Popups/Avatar/NewAvatarItemPopup.h"

#include "Managers/Avatar/AvatarItem.h"
#include "Managers/Avatar/AvatarManager.h"
#include "Popups/Avatar/newItemParts.h"
#include "Popups/Rewards/prizeLight.h"
#include "Text/TextManager.h"
#include "Util/utils.h"
#include "Widget/AssetManager.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

NewAvatarItemPopup* NewAvatarItemPopup::create(const RewardItemData& reward) {
    AvatarItem* item = AvatarManager::getInstance()->getItemByKey(reward.type);
    if (!item) return nullptr;
    auto* popup = autoreleased(new NewAvatarItemPopup(item));
    return popup;
}

NewAvatarItemPopup::NewAvatarItemPopup(AvatarItem* item) : ComposedPopup(kGrey, 920, kCloseButton | kTapOutside | kCityThemed), _item(item) {
}

void NewAvatarItemPopup::buildContent() {
    addTitle(TextManager::getText("TitleNewItem"));
    getTitle()->fitToWidth(CCSize(700, 9999));
    addIllustration(720, 512, 30);
    _buildIllustration();
    addButtons(nullptr, 20);
    addHint(TextManager::getText("ItemPopupFindInAvatarShop"), 480, 20, 0);
}

void NewAvatarItemPopup::_buildIllustration() {
    ComposedPopupIllustration* picture = getIllustration();
    picture->setPicture(AssetManager::getInstance()->createSprite("newavataritem_bg"), true);
    addPrizeLight(picture, "newavataritem_shine", 2.4f, "newavataritem_particle_star", 220);
    if (CCSprite* art = AvatarManager::getInstance()->createItemPreview(_item->getId(), AvatarManager::kOnModel)) {
        utils::scaleToHeight(art, 460, true);
        picture->addNode(art, {0, -10}, 0, false);
    }
}

void NewAvatarItemPopup::onContentLaidOut() {
    newItemParts::addShopIcon(getHint());
    if (_item->getPrice() > 0) newItemParts::addPriceFlag(getIllustration(), _item->getPrice());
}

}  // namespace vorlane
