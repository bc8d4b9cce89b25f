/*
 * Keeps one loaded city and the id of the current case, and looks the case up in that city on
 * demand, so an id that the city lacks gives null. Both loadCity() and setCurrentCase() pass the
 * pair on to utils::setCity(). The lookups for other cities read a temporary City, which leaves
 * the loaded one untouched.
 */
#include "Case/CurrentCity.h"

#include "Case/Case.h"
#include "Case/District.h"
#include "Content/ExclusiveCases.h"
#include "Content/FlashVars.h"
#include "Util/utilsAssets.h"

namespace vorlane {

CurrentCity* CurrentCity::getInstance() {
    static auto* city = new CurrentCity;
    return city;
}

void CurrentCity::loadCity(int cityId) {
    _city.load(cityId);
    // The case id goes along as it stands, and may belong to the former city until
    // setCurrentCase() follows.
    utils::setCity(cityId, _caseId);
}

std::string CurrentCity::getCityFolder() const { return "city_" + std::to_string(getCityId()); }

void CurrentCity::setCurrentCase(int caseId) {
    _caseId = caseId;
    // Needs the city of the case to be loaded first; an id that it lacks leaves the former number
    // in place.
    if (const Case* current = getCurrentCase()) _caseNumber = current->getCaseNumber();
    utils::setCity(getCityId(), _caseId);
}

bool CurrentCity::isCurrentCaseElite() const {
    const Case* current = getCurrentCase();
    return current && current->isElite();
}

bool CurrentCity::isCurrentCaseReplayed() const {
    const Case* current = getCurrentCase();
    return current && current->isReplayed();
}

std::string CurrentCity::getCaseFolder() const { return getCityFolder() + "/case_" + std::to_string(_caseId); }

int CurrentCity::getLastCityAvailable() {
    const int last = FlashVars::getInt("last_city_available");
    // Only 1 to 7 count as a limit: 5 gives 5, while 0 or 12 gives 8.
    return last >= 1 && last <= 7 ? last : 8;
}

int CurrentCity::getNumberOfCases(int cityId) {
    City city;
    city.load(cityId);
    return city.getCases() ? static_cast<int>(city.getCases()->count()) : 0;
}

int CurrentCity::getCaseNumberOfCase(int caseId) {
    City city;
    city.load(getCityIdOfCase(caseId));
    const Case* found = city.getCase(caseId);
    return found ? found->getCaseNumber() : 0;
}

int CurrentCity::getTotalStarsOfCase(int caseId) {
    City city;
    city.load(getCityIdOfCase(caseId));
    const Case* found = city.getCase(caseId);
    return found ? found->getTotalStars() : 0;
}

bool CurrentCity::hasNewPremiumCase(int index) {
    // Index 1 is city 90: a highest case of 9003 gives 9003 / 100 = 90 and matches, 9101 gives 91
    // and doesn't.
    return getCityIdOfCase(ExclusiveCases::getInstance()->getHighestUnlockableCase()) == getPremiumCityId(index);
}

District* CurrentCity::getDistrictOfCity(int cityId, int districtId) {
    City city;
    city.load(cityId);
    District* district = city.getDistrict(districtId);
    if (district) {
        district->retain();  // outlives the city that it was read with
        district->autorelease();
    }
    return district;
}

}  // namespace vorlane
