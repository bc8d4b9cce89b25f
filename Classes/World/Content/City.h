#pragma once

#include <string>
#include <vector>

#include "cocos2d/base/CCObject.h"
#include "vorlane.h"

namespace vorlane {

class Case;
class District;
class Npc;

// What the city file says: the districts with their cases, and the people. "First" means first in the file.
class City {
public:
    City();
    ~City();
    City(const City&) = delete;
    City& operator=(const City&) = delete;

    void load(int cityId);                       // replaces everything; empty when the city has no file
    static std::string getFileName(int cityId);  // below a content folder

    int getId() const { return _id; }
    CCDictionary* getCases() const { return _cases; }  // by id
    CCDictionary* getNpcs() const { return _npcs; }    // by id
    // -1 where there is none
    int getHighestCaseId() const { return _highestCaseId; }
    int getHighestAvailableCaseId() const { return _highestAvailableCaseId; }
    int getHighestCaseNumber() const { return _highestCaseNumber; }
    int getEndCityCaseId() const { return _endCityCaseId; }

    Case* getCase(int caseId) const;
    Case* findCaseByNumber(int number) const;
    std::vector<int> getAvailableCases(int districtId = 0) const;  // what can be played; 0: in all districts
    District* getDistrict(int districtId) const;
    District* getDistrictOfCase(int caseId) const;
    int getDistrictCount() const;
    Npc* getNpc(int id) const;
    Npc* getNpcByAssignment(const std::string& role) const;
    std::vector<int> getPetShops() const;
    int getPetShopOfDistrict(int districtId) const;
    District* getDistrictOfPetShop(int petShopId) const;

    static std::string getNameKey(int cityId) { return "City" + std::to_string(cityId) + "Name"; }
    std::string getName() const;

private:
    void _addDistrict(CCDictionary* record);
    void _addCase(Case* added);

    int _id = 0;
    RefPtr<CCDictionary> _cases, _districts, _npcs;
    int _highestCaseId = -1, _highestAvailableCaseId = -1, _highestCaseNumber = -1, _endCityCaseId = -1;
};

// Answers one question about a city file that isn't installed yet.
class CityParser {
public:
    static int findNextAvailableCase(const std::string& json, int caseId);  // the one after it when that can be played, else -1
};

}  // namespace vorlane
