#include "Screens/Stage/backdrop.h"

#include "Util/utils.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

// A small copy, enlarged again, is out of focus.
CCSprite* createBackdrop(const std::string& picturePath, const CCRect& area, float blur) {
    CCSprite* picture = CCSprite::create(picturePath);
    if (!picture) return nullptr;
    picture->setScale(1 / blur);
    CCSprite* backdrop = utils::renderNodeToSprite(picture, false, {0.5f, 0.5f});
    if (!backdrop) return nullptr;
    backdrop->setFlipY(true);
    backdrop->setColor({110, 110, 120});
    utils::scaleToSize(backdrop, area.size.width, area.size.height);
    backdrop->setPosition(area.getMidX(), area.getMidY());
    return backdrop;
}

}  // namespace vorlane
