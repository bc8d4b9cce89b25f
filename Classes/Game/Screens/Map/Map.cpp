#include "Screens/Map/Map.h"

#include "Util/FileUtils.h"
#include "Util/utils.h"
#include "cocos2d/nodes/CCSprite.h"

namespace vorlane {

namespace {

constexpr float kOverlap = 1;

std::string getSheet(const std::string& name, int cityId) {
    if (cityId == 1) return "data/app/ui/map/" + name + ".plist";
    return FileUtils::resolveContentPath("city_" + std::to_string(cityId) + "/common/ui/" + name + ".plist");
}

}  // namespace

Map* Map::create(int cityId) {
    auto* map = new Map;
    map->autorelease();
    map->_build(cityId);
    return map;
}

void Map::_build(int cityId) {
    const std::string city = "map_city" + std::to_string(cityId) + "_";
    CCSize size(kOverlap, 0);
    for (const char* part : {"1", "2"}) {
        const std::string sheet = getSheet(city + "part_" + part, cityId);
        utils::loadSpriteSheet(sheet);
        if (CCSprite* half = CCSprite::createWithSpriteFrameName(city + part)) {
            half->setAnchorPoint(CCPointZero);
            half->setPositionX(size.width - kOverlap);
            addChild(half);
            size = CCSize(size.width - kOverlap + half->getContentSize().width, half->getContentSize().height);
        }
        utils::unloadSpriteSheet(sheet);  // the picture keeps its texture
    }
    setContentSize(size);
}

}  // namespace vorlane
