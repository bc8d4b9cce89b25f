/*
 * Adds the avatar in festive light and a price flag to the front of a popup's illustration. Both
 * functions only add to the picture they get, so either can be used alone.
 */
#include "Popups/Avatar/newItemParts.h"

#include "Font/Textfield.h"
#include "Managers/Avatar/AvatarData.h"
#include "Managers/Avatar/AvatarManager.h"
#include "Player/Player.h"
#include "Popup/ComposedPopupElements.h"
#include "Popups/Rewards/prizes.h"
#include "Util/utils.h"
#include "Widget/parts.h"
#include "cocos2d/nodes/CCSprite.h"

namespace vorlane::newItemParts {

void addFigure(ComposedPopupIllustration* picture, const std::vector<int>& items) {
    constexpr float kHeight = 490;
    picture->setPicture(createCelebration("newavataritem_bg"), true);
    addPrizeLight(picture->getFront(), "newavataritem_shine", 2.4f, "newavataritem_particle_star");
    // The items go onto a copy, so the player's own avatar stays as it is.
    AvatarData avatar;
    avatar.copyAllFrom(*Player::getInstance()->getAvatarData());
    for (const int id : items) avatar.equip(id);
    CCSprite* figure = AvatarManager::getInstance()->createAvatarPicture(avatar);
    if (!figure) return;
    utils::scaleToHeight(figure, kHeight, true);
    // 490 / 2 - 256 = -11: a figure anchored at its middle then has its feet at -256.
    figure->setPositionY(kHeight / 2 - 256);  // it stands on the lower edge
    picture->getFront()->addChild(figure);
    presentPrize(figure);
}

void addPriceFlag(ComposedPopupIllustration* picture, int price) {
    constexpr float kGap = 6;
    CCNode* flag = addGroup(picture->getFront(), {245, -190});
    addSprite(flag, "newavataritem_flag");
    CCSprite* coin = addSprite(flag, "IconCoins.png");
    coin->setScale(0.7f);
    Textfield* text = addLabel(flag, utils::formatNumber(std::to_string(price)), TextStyle(48), TextStroke::none, CCPointZero, {120, 60});
    const float coinWidth = coin->boundingBox().size.width, textWidth = text->boundingBox().size.width;
    // Centres coin and text as a pair: widths of 60 and 100 put the coin at -53 and the text at
    // 33, so they span -83 to 83.
    coin->setPositionX(-(textWidth + kGap) / 2);
    text->setPositionX((coinWidth + kGap) / 2);
}

}  // namespace vorlane::newItemParts
