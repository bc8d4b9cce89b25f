#include "Popups/Trophies/TrophyNotification.h"

#include "Font/Textfield.h"
#include "Popups/Trophies/trophyCount.h"
#include "Util/utils.h"
#include "Widget/AssetManager.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

TrophyNotification* TrophyNotification::create(const std::string& name, int stage, int goalCount) {
    return autoreleased(new TrophyNotification(name, stage, goalCount));
}

TrophyNotification::TrophyNotification(const std::string& name, int stage, int goalCount) {
    _addPanel("trophies_notification_bg", {44, 44, 120, 32}, {750, 200});
    _addPanel("trophies_notification_border", {64, 64, 108, 32}, {760, 210});
    if (Textfield* title = Textfield::create(name, TextStyle(0, 64), TextStroke::defaultShadow)) {
        title->setScale(utils::getNodeFitScaleCapped(title, {487.5f, 100}, 1));
        title->setAnchorPoint({0, 0.5f});
        title->setPosition(-277, 35);
        addChild(title);
    }
    if (CCSprite* cup = AssetManager::getInstance()->createSprite("trophies_notification_icon_big")) {
        cup->setScale(1.1f);
        cup->setPositionX(-360);
        addChild(cup);
    }
    _addCount(stage, goalCount);
}

void TrophyNotification::_addPanel(const std::string& frame, const CCRect& insets, const CCSize& size) {
    CCScale9Sprite* panel = AssetManager::getInstance()->createScale9WithInsets(frame, insets);
    if (!panel) return;
    panel->setPreferredSize(size);
    addChild(panel);
}

void TrophyNotification::_addCount(int stage, int goalCount) {
    Textfield* count = createTrophyCount(stage, goalCount, 44);
    if (!count) return;
    count->setPosition(280, -50);
    addChild(count);
    CCSprite* icon = AssetManager::getInstance()->createSprite("trophies_notification_icon");
    if (!icon) return;
    icon->setScale(0.8f);
    icon->setAnchorPoint({1, 0.5f});
    icon->setPosition(count->boundingBox().getMinX() - 8, -50);
    addChild(icon);
}

void TrophyNotification::show(CCNode* layer, const std::function<void(CCNode*)>& onDone) {
    constexpr float kWay = 750, kStay = 0.7f;
    const CCSize window = getWindowSize();
    setPosition(window.width + 345, window.height - 245);
    layer->addChild(this);
    CCActionInterval* in = CCEaseExponentialOut::create(CCMoveBy::create(0.5f, {-kWay, 0}));
    CCActionInterval* out = CCEaseExponentialIn::create(CCMoveBy::create(0.4f, {kWay, 0}));
    runAction(CCSequence::create(in, CCDelayTime::create(kStay), out, CCCallFunc::create(onDone), CCRemoveSelf::create()));
}

}  // namespace vorlane
