/*
 * Lays out a trophy banner around its middle and plays it once: in, a short stay, out, removed.
 */
#include "Popups/Trophies/TrophyNotification.h"

#include "Font/Textfield.h"
#include "Popups/Trophies/trophyCount.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

TrophyNotification* TrophyNotification::create(const std::string& name, int stage, int goalCount) {
    return autoreleased(new TrophyNotification(name, stage, goalCount));
}

TrophyNotification::TrophyNotification(const std::string& name, int stage, int goalCount) {
    addPanel(this, "trophies_notification_bg", {750, 200}, CCPointZero, {44, 44, 120, 32});
    addPanel(this, "trophies_notification_border", {760, 210}, CCPointZero, {64, 64, 108, 32});
    addLabel(this, name, TextStyle(64), TextStroke::defaultShadow, {-277, 35}, {487.5f, 100})->setAnchorPoint({0, 0.5f});
    addSprite(this, "trophies_notification_icon_big", {-360, 0})->setScale(1.1f);
    Textfield* count = createTrophyCount(stage, goalCount, 44);
    count->setPosition(280, -50);
    addChild(count);
    // The count is placed first, as the icon hangs on its left edge, however long the number is:
    // with an edge at 230 the icon ends at 222.
    CCSprite* icon = addSprite(this, "trophies_notification_icon", {count->boundingBox().getMinX() - 8, -50});
    icon->setScale(0.8f);
    icon->setAnchorPoint({1, 0.5f});
}

void TrophyNotification::show(CCNode* layer, const std::function<void(CCNode*)>& onDone) {
    constexpr float kWay = 750, kStay = 0.7f;
    const CCSize window = getWindowSize();
    // The middle goes from 345 right of the window to 405 left of its edge, and back the same 750.
    // That takes 0.5 + 0.7 + 0.4 seconds; onDone runs before the banner is removed.
    setPosition(window.width + 345, window.height - 245);
    layer->addChild(this);
    CCActionInterval* in = CCEaseExponentialOut::create(CCMoveBy::create(0.5f, {-kWay, 0}));
    CCActionInterval* out = CCEaseExponentialIn::create(CCMoveBy::create(0.4f, {kWay, 0}));
    runAction(CCSequence::create(in, CCDelayTime::create(kStay), out, CCCallFunc::create(onDone), CCRemoveSelf::create()));
}

}  // namespace vorlane
