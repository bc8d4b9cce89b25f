#include "Screens/Stage/backdrop.h"

#include "Util/utils.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

// Null without a picture.
CCSprite* redraw(CCSprite* picture, float scale) {
    if (!picture) return nullptr;
    picture->setScale(scale);
    CCSprite* drawn = utils::renderNodeToSprite(picture, false, {0.5f, 0.5f});
    if (drawn) drawn->setFlipY(true);
    return drawn;
}

}  // namespace

// A small copy, enlarged again, is out of focus. By halves and doubles, or one would see its pixels.
CCSprite* createBackdrop(const std::string& picturePath, const CCRect& area, int blur) {
    CCSprite* backdrop = CCSprite::create(picturePath);
    for (int i = 0; i < blur; ++i) backdrop = redraw(backdrop, 0.5f);
    for (int i = 1; i < blur; ++i) backdrop = redraw(backdrop, 2);
    if (!backdrop) return nullptr;
    backdrop->setColor({110, 110, 120});
    utils::scaleToSize(backdrop, area.size.width, area.size.height);
    backdrop->setPosition(area.getMidX(), area.getMidY());
    return backdrop;
}

void addSideShades(CCNode* picture) {
    constexpr float kWidth = 70;
    const CCSize size = picture->getContentSize();
    for (const bool isRight : {false, true}) {
        CCSprite* shade = addSprite(picture, "ho_picture_shade", {isRight ? size.width + kWidth / 2 : -kWidth / 2, size.height / 2});
        shade->setFlipX(isRight);
        utils::scaleToSize(shade, kWidth, size.height);
    }
}

}  // namespace vorlane
