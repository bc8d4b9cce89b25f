#include "Screens/Map/MapScreen.h"

#include "Util/utils.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

MapScreen* MapScreen::create() {
    auto* screen = new MapScreen;
    screen->autorelease();
    return screen->init() ? screen : nullptr;
}

bool MapScreen::init() {
    if (!Layer::init()) return false;
    const CCSize window = CCDirector::sharedDirector()->getWinSize();
    if (CCSprite* ground = utils::createRepeatedSprite("data/app/ui/map/map_bg", window.width, window.height, true)) {
        ground->setPosition(window.width / 2, window.height / 2);
        addChild(ground);
    }
    return true;
}

}  // namespace vorlane
