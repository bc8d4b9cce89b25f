#include "Screens/Map/MapPoints.h"

#include "Json/CCJSONConverter.h"
#include "Util/FileUtils.h"
#include "Util/utils.h"
#include "cocos2d/base/CCArray.h"

namespace vorlane {

namespace {

// The drawing is smaller than the map, and lies a little beside it.
constexpr float kScale = 1.498f, kOffset = 16;

}  // namespace

void MapPoints::load(int cityId, float mapHeight) {
    const std::string path = FileUtils::resolveContentPath("city_" + std::to_string(cityId) + "/common/city_map.json");
    _lists = path.empty() ? nullptr : CCJSONConverter::sharedConverter()->dictionaryFromString(FileUtils::readFile(path));
    _mapHeight = mapHeight;
}

std::optional<CCPoint> MapPoints::_find(const std::string& list, const std::string& key) const {
    CCArray* point = utils::getArrayForKey(utils::getDictionaryForKey(_lists, list, false, true), key, false, true);
    if (!point || point->count() < 2) return {};
    const float x = utils::getIntAtIndex(point, 0) * kScale - kOffset, y = utils::getIntAtIndex(point, 1) * kScale - kOffset;
    return CCPoint(x + kMargin, _mapHeight - y + kMargin);
}

}  // namespace vorlane
