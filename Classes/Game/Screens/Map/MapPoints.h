#pragma once

#include <optional>
#include <string>
#include <vector>

#include "cocos2d/base/CCDictionary.h"
#include "cocos2d/base/CCGeometry.h"
#include "vorlane.h"

namespace vorlane {

// Where things stand on the map of a city: the points of its "city_map.json", moved from the drawing onto the map. What the file doesn't
// name has no place.
class MapPoints {
public:
    static constexpr float kMargin = 80;     // around the picture of the map
    static constexpr float kScale = 1.498f;  // of the map to the drawing that the points belong to

    void load(int cityId, float mapHeight);

    std::optional<CCPoint> getCase(int caseNumber) const { return _find("case_pin_coord_list", std::to_string(caseNumber)); }
    std::optional<CCPoint> getStartAirport() const { return _find("case_pin_coord_list", "AirportStart"); }
    std::optional<CCPoint> getEndAirport() const { return _find("case_pin_coord_list", "AirportEnd"); }
    std::optional<CCPoint> getDistrictName(int districtId) const { return _find("district_name_coord_list", std::to_string(districtId)); }
    std::optional<CCPoint> getPetShop(int shopId) const { return _find("pet_shop_pin_coord_list", std::to_string(shopId)); }
    // Of a kind such as "landmark".
    std::optional<CCPoint> getLandmark(const std::string& kind, int index) const { return _find(kind + "_coord_list", std::to_string(index)); }
    // From the start airport to case 1, from there to case 2, and so on, and last to the other airport.
    std::vector<std::vector<CCPoint>> getWays() const;

private:
    std::optional<CCPoint> _find(const std::string& list, const std::string& key) const;
    CCPoint _toMap(CCArray* point) const;

    RefPtr<CCDictionary> _lists;
    float _mapHeight = 0;
};

}  // namespace vorlane
