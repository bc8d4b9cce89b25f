#include "Popups/Avatar/newItemParts.h"

#include "Font/Textfield.h"
#include "Popup/ComposedPopupElements.h"
#include "Util/utils.h"
#include "Widget/AssetManager.h"
#include "cocos2d/cocos2d.h"

namespace vorlane::newItemParts {

void addShopIcon(ComposedPopupHint* hint) {
    constexpr float kGap = 16;
    CCSprite* icon = AssetManager::getInstance()->createSprite("newavataritem_shopicon");
    if (!icon) return;
    const float shift = (icon->getContentSize().width + kGap) / 2;
    hint->setPositionX(shift);
    icon->setPositionX(-hint->getSize().width / 2 - shift);
    hint->addChild(icon);
}

void addPriceFlag(ComposedPopupIllustration* picture, int price) {
    constexpr float kRoom = 120, kGap = 6;
    CCSprite* flag = AssetManager::getInstance()->createSprite("newavataritem_flag");
    CCSprite* coin = AssetManager::getInstance()->createSprite("IconCoins.png");
    if (!flag || !coin) return;
    Textfield* text = Textfield::createWithStyle(utils::formatNumber(std::to_string(price)), TextStyle(0, 48));
    text->setScale(utils::getNodeFitScaleCapped(text, CCSize(kRoom, 60), 1));
    coin->setScale(0.7f);
    const float coinWidth = coin->boundingBox().size.width, textWidth = text->boundingBox().size.width;
    const CCPoint middle = CCPoint(flag->getContentSize().width / 2, flag->getContentSize().height / 2);
    const float left = middle.x - (coinWidth + kGap + textWidth) / 2;
    coin->setPosition(left + coinWidth / 2, middle.y);
    text->setAnchorPoint({0, 0.5f});
    text->setPosition(left + coinWidth + kGap, middle.y);
    flag->addChild(coin);
    flag->addChild(text);
    picture->addNode(flag, {245, -190}, 1, false);
}

}  // namespace vorlane::newItemParts
