/*
 * Keeps one row of looks for each city and finds the row of the present one. The search goes by
 * cityId, not by position, so ids may have gaps, as between 8 and 90. Rows are constants, so the
 * reference handed out stays valid for as long as the program runs.
 */
#include "App/cityLook.h"

#include <algorithm>
#include <iterator>

#include "Util/utils.h"

namespace vorlane {

namespace {

constexpr CityDrive kCar{"map/mm_carmove", "map/mm_carmovestop", "ho/ho_loading", false};
constexpr CityDrive kTrain{"map/mm_carmove", "map/mm_carmovestop", "ho/ho_train", false};
constexpr CityDrive kOwnCar{"common:map/mm_carmove", "common:map/mm_carmovestop", "common:ho/ho_loading", false};
// Move and toScene name the same sound, in keeping with isLong.
constexpr CityDrive kHelicopter{"common:map/mm_helicomove", "common:map/mm_helicostop", "common:map/mm_helicomove", true};
constexpr ccColor3B kBlue{0, 220, 255}, kDarkBlue{0, 91, 115}, kSand{247, 217, 128}, kBrown{50, 15, 0}, kIce{207, 253, 255};

// Fields are filled by position, and those left out at the end take the defaults of CityLook. To
// set the airport, the row of city 8 must therefore also spell out labChief, an empty
// smilingExpert and killer.
constexpr CityLook kLooks[] = {
    {1, "harper", "Harper", "king", {"partner", "policeChief", "labChief"}, kCar, kBlue, kDarkBlue},
    {2, "nora", "Nora", "helena", {"partner", "altPartner", "medic"}, kCar, kBlue, kDarkBlue},
    {3, "felix", "Felix", "sigrid", {"partner", "partnerBis", "profiler"}, kHelicopter, kBlue, kDarkBlue, "labChief", "labChief"},
    {4, "tessa", "Elias", "walter", {"partner", "partnerBis", "geek"}, kCar, kSand, kBrown},
    {5, "harper5", "Harper5", "marian", {"partner", "partnerBis", "profiler"}, kCar, kBlue, kDarkBlue, "labChiefBis"},
    {6, "felix6", "Felix6", "nora", {"partner", "partnerBis", "historianBis"}, kOwnCar, kIce, ccBLACK},
    {7, "ruth", "Ruth", "tobias", {"geek", "medic", "labChief"}, kOwnCar, kBlue, kDarkBlue, "labChief", "", "killertablet"},
    {8,
     "joan",
     "Joan",
     "lambert",
     {"partner", "partnerBis", "labChief"},
     kCar,
     kBlue,
     kDarkBlue,
     "labChief",
     "",
     "killertablet",
     "map_pin_helicopter"},
    {90, "harper", "Hollis", "king", {"partner", "policeChief", "labChief"}, kTrain, kBlue, kDarkBlue, "labChief", "medic", "killertablet"},
};

}  // namespace

const CityLook& getCityLook() {
    const auto* found = std::find_if(std::begin(kLooks), std::end(kLooks), [](const CityLook& look) { return look.cityId == utils::getCityId(); });
    // City 90 gets the last row; an id without a row, such as 9, gets that of city 1, which must
    // therefore stay first.
    return found == std::end(kLooks) ? kLooks[0] : *found;
}

}  // namespace vorlane
