/*
 * Hangs a counter on a button as a sibling, not a child, so it does not follow when the button
 * moves later.
 */
#include "Screens/Map/mapBadge.h"

#include "Font/Textfield.h"
#include "Util/utils.h"
#include "Widget/ControlButton.h"
#include "cocos2d/nodes/CCSprite.h"

namespace vorlane {

CCNode* addMapBadge(ControlButton* button, int count) {
    constexpr int kMostShown = 99;
    if (count == 0) return nullptr;
    CCSprite* badge = CCSprite::createWithSpriteFrameName("map_stickers_new_ico");
    badge->setPosition(button->getPosition() + CCPoint(56, 52));
    button->getParent()->addChild(badge);
    // 99 is written as it is, 100 and above as 99+.
    Textfield* number = Textfield::create(count > kMostShown ? std::to_string(kMostShown) + "+" : std::to_string(count), TextStyle(), TextStroke());
    // The badge is already in place, so without a number it simply stays empty.
    if (!number) return badge;
    number->setScale(utils::getNodeFitScaleCapped(number, {40, 40}, 1.2f));
    number->setPosition(badge->getContentSize().width / 2, badge->getContentSize().height / 2);
    badge->addChild(number);
    return badge;
}

}  // namespace vorlane
