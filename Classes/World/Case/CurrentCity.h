#pragma once

#include <string>

#include "Content/City.h"
#include "vorlane.h"

namespace vorlane {

// Knows in which city and case the player is, and how case ids, cities and folders belong together. Tells the engine layer, whose
// paths and art depend on it. Nothing of it is saved.
class CurrentCity {
public:
    static CurrentCity* getInstance();

    void loadCity(int cityId);
    int getCityId() const { return _city.getId(); }
    const City& getCity() const { return _city; }
    std::string getCityFolder() const;

    void setCurrentCase(int caseId);
    int getCurrentCaseId() const { return _caseId; }
    int getCurrentCaseNumber() const { return _caseNumber; }
    Case* getCurrentCase() const { return getCase(_caseId); }  // null when the city doesn't have it
    bool isCurrentCaseElite() const;
    bool isCurrentCaseReplayed() const;
    std::string getCaseFolder() const;

    void setCurrentDistrictId(int districtId) { _districtId = districtId; }
    int getCurrentDistrictId() const { return _districtId; }

    // --- in the loaded city; null when there is none
    Case* getCase(int caseId) const { return _city.getCase(caseId); }
    Case* getCaseByNumber(int number) const { return _city.findCaseByNumber(number); }
    District* getDistrict(int districtId) const { return _city.getDistrict(districtId); }
    Npc* getNpc(int id) const { return _city.getNpc(id); }
    Npc* getNpcByName(const std::string& role) const { return _city.getNpcByAssignment(role); }

    // --- in any city
    static int getCityIdOfCase(int caseId) { return caseId < 100 ? 1 : caseId / 100; }
    static int getFirstCaseIdOfCity(int cityId) { return cityId < 2 ? 1 : cityId * 100 + 1; }
    static int getNextCaseId(int caseId) { return caseId + 1; }
    static int getPreviousCaseId(int caseId) { return caseId - 1; }
    static int getPremiumCityId(int index) { return index + 89; }
    static bool isPremiumCity(int cityId) { return cityId >= 90; }
    bool isInPremiumCity() const { return isPremiumCity(getCityId()); }
    static int getLastCityAvailable();
    static bool isCityAvailable(int cityId) { return cityId == 1 || cityId <= getLastCityAvailable(); }
    // Good until the end of the frame.
    static District* getDistrictOfCity(int cityId, int districtId);
    static int getNumberOfCases(int cityId);     // 0 while it isn't installed
    static int getCaseNumberOfCase(int caseId);  // as it is shown; 0: unknown
    static int getTotalStarsOfCase(int caseId);  // 0: unknown
    static bool hasNewPremiumCase(int index);    // one that can be had in that premium city

private:
    CurrentCity() = default;

    City _city;
    int _caseId = 1;
    int _caseNumber = 0;
    int _districtId = 1;
};

}  // namespace vorlane
