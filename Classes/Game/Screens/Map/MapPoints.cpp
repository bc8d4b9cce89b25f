/*
 * Turns the points of a city's map file into places on the map and links them to ways. load() has
 * to come first, since the lists and the height used for every conversion are set there.
 */
#include "Screens/Map/MapPoints.h"

#include "Json/CCJSONConverter.h"
#include "Json/contentJSON.h"
#include "Util/utils.h"
#include "cocos2d/base/CCArray.h"

namespace vorlane {

namespace {

constexpr float kOffset = 16;  // the drawing lies a little beside the map

}  // namespace

void MapPoints::load(int cityId, float mapHeight) {
    const std::string text = readContentJSON("city_" + std::to_string(cityId) + "/common/city_map.json");
    _lists = CCJSONConverter::sharedConverter()->dictionaryFromString(text);
    _mapHeight = mapHeight;
}

std::optional<CCPoint> MapPoints::_find(const std::string& list, const std::string& key) const {
    CCArray* point = utils::getArrayForKey(utils::getDictionaryForKey(_lists, list, false, true), key, false, true);
    // A missing entry, or one without both coordinates, counts as no point.
    if (!point || point->count() < 2) return {};
    return _toMap(point);
}

CCPoint MapPoints::_toMap(CCArray* point) const {
    const float x = utils::getIntAtIndex(point, 0) * kScale - kOffset, y = utils::getIntAtIndex(point, 1) * kScale - kOffset;
    // y runs downwards in the file and upwards on the map, hence the subtraction: a y of 0 ends up
    // at _mapHeight + 16 + kMargin.
    return {x + kMargin, _mapHeight - y + kMargin};
}

std::vector<std::vector<CCPoint>> MapPoints::getWays() const {
    std::vector<std::vector<CCPoint>> ways;
    std::optional<CCPoint> from = getStartAirport();
    const auto addWay = [&](const std::string& key, const std::optional<CCPoint>& to) {
        // A failed step leaves "from" as it was. If cases 1, 2 and 4 have points, the loop stops
        // at 3, case 4 gets no way, and the last way runs from case 2 to the end airport.
        if (!from || !to) return false;
        std::vector<CCPoint> way = {*from};
        CCArray* between = utils::getArrayForKey(utils::getDictionaryForKey(_lists, "path_intermediate_points", false, true), key, false, true);
        // Without points in between, the way is a straight line from start to end.
        for (int i = 0; between && i < between->count(); ++i) {
            if (auto* point = dynamic_cast<CCArray*>(between->objectAtIndex(i))) way.push_back(_toMap(point));
        }
        way.push_back(*to);
        ways.push_back(way);
        from = to;
        return true;
    };
    for (int number = 1; addWay(std::to_string(number), getCase(number));) ++number;
    addWay("AirportEnd", getEndAirport());
    return ways;
}

}  // namespace vorlane
