/*
 * Draws the desk from three cuts of one picture, two ends at a fixed scale and a middle that fills
 * the rest, and can add a breathing sleeper.
 */
#include "Screens/Case/Desk.h"

#include <algorithm>

#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

constexpr float kScale = 2, kEnd = 480;  // of the picture, as it is drawn

}  // namespace

Desk* Desk::create(float width) { return autoreleased(new Desk(width)); }

Desk::Desk(float width) {
    setContentSize(CCSize(width, getWindowSize().height));
    const CCSize picture = createCityPicture("desk")->getContentSize();
    // Worked out in picture units. For a picture of 1366 the middle is 406. A desk of 2000 has
    // room for 40, so the middle is cropped to that at scale 2. A desk of 2932 has room for 506,
    // so all 406 are stretched to about 2.49. Without room the scale is 0, which avoids a division
    // by zero.
    const float middle = std::max(0.f, picture.width - 2 * kEnd), room = width / kScale - 2 * kEnd, shown = std::clamp(room, 0.f, middle);
    const struct {
        float left, width, x, scaleX;
    } parts[] = {{0, kEnd, -width / 2, kScale},
                 {kEnd, shown, kEnd * kScale - width / 2, shown > 0 ? kScale * room / shown : 0},
                 {picture.width - kEnd, kEnd, width / 2 - kEnd * kScale, kScale}};
    for (const auto& part : parts) {
        CCSprite* sprite = createCityPicture("desk");
        sprite->setTextureRect(CCRect(part.left, 0, part.width, picture.height));
        sprite->setAnchorPoint({0, 0.5f});
        sprite->setPositionX(part.x);
        sprite->setScale(part.scaleX, kScale);
        addChild(sprite);
    }
}

CCSprite* Desk::createSleeper(float scale) {
    constexpr float kBreath = 1.6f, kDeep = 0.015f;
    CCSprite* sleeper = createCityPicture("desk_sleeper");
    sleeper->setScale(scale);
    // Only the height changes, by 1.5% up and back.
    const auto breathe = [scale](float depth) { return CCEaseSineInOut::create(CCScaleTo::create(kBreath, scale, scale * (1 + depth))); };
    sleeper->runAction(CCRepeatForever::create(CCSequence::create(breathe(kDeep), breathe(0))));
    return sleeper;
}

CCSprite* Desk::addSleeper() {
    CCSprite* sleeper = createSleeper(1.75f);
    sleeper->setPosition(getContentSize().width / 2 - 250, -560);
    addChild(sleeper);
    return sleeper;
}

}  // namespace vorlane
