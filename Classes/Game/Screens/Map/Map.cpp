/*
 * Joins the two halves of a city picture into one node and lays a looping film over them. create()
 * builds the halves first, so the film is drawn on top and the size of the node is known. A
 * missing half or film is left out without stopping the rest.
 */
#include "Screens/Map/Map.h"

#include <algorithm>

#include "Util/FileUtils.h"
#include "Util/utils.h"
#include "Widget/LoadedSheet.h"
#include "cocos2d/nodes/CCSprite.h"
#include "gaf/GAFAnimatedObject.h"

namespace vorlane {

namespace {

// Drawings have more pixels than the map has points, to stay sharp when one comes near.
constexpr float kHeight = 1380, kOverlap = 1;
constexpr int kEvenings = 3;

std::string getSheet(const std::string& name, int cityId) {
    if (cityId == 1) return "data/app/ui/map/" + name + ".plist";
    return FileUtils::resolveContentPath("city_" + std::to_string(cityId) + "/common/ui/" + name + ".plist");
}

}  // namespace

Map* Map::create(int cityId, bool isBuiltAnew) {
    auto* map = autoreleased(new Map);
    map->_build(cityId);
    map->_addLife(cityId, isBuiltAnew);
    return map;
}

void Map::_build(int cityId) {
    const std::string city = "map_city" + std::to_string(cityId) + "_";
    CCSize size(kOverlap, kHeight);
    for (const char* part : {"1", "2"}) {
        const LoadedSheet sheet(getSheet(city + "part_" + part, cityId));  // the picture keeps its texture
        _hasDamagedSheet |= sheet.isDamaged();
        if (CCSprite* half = CCSprite::createWithSpriteFrameName(city + part)) {
            half->setAnchorPoint(CCPointZero);
            half->setScale(kHeight / half->getContentSize().height);
            // Starting from a width of 1, the first half lies at 0. If it is 1000 wide the size
            // becomes 1000 and the second half starts at 999, so one point overlaps and no gap
            // shows at the seam.
            half->setPositionX(size.width - kOverlap);
            addChild(half);
            _halves.push_back(half);
            size.width += half->boundingBox().size.width - kOverlap;
        }
    }
    setContentSize(size);
}

bool Map::isDamaged() const {
    return _hasDamagedSheet || std::any_of(_halves.begin(), _halves.end(), [](CCSprite* half) { return half->getTexture()->isDamaged(); });
}

void Map::_addLife(int cityId, bool isBuiltAnew) {
    const std::string file = FileUtils::resolveContentPath("city_" + std::to_string(cityId) + "/common/map_life.gaf");
    GAFAsset* asset = file.empty() ? nullptr : GAFAsset::create(file);
    if (!asset) return;
    GAFAnimatedObject* life = asset->createObject();
    static int visits = 0;
    if (!isBuiltAnew) ++visits;
    // The count is shared by the maps of all cities. Visits 1, 2, 3 and 4 play evening1, evening2,
    // evening3 and evening1 again. A film without that sequence is looped as a whole.
    if (!life->playSequence("evening" + std::to_string((visits - 1) % kEvenings + 1), true)) {
        life->setLooped(true);
        life->start();
    }
    addChild(life);
}

}  // namespace vorlane
