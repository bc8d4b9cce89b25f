/*
 * Turns a city's JSON file into dictionaries of cases, districts and people, and answers questions
 * about them. City::load fills everything in one pass: each district is built first, then its
 * cases, and _addCase keeps the highest ids and numbers up to date on the way. Lookups by id go
 * straight to a dictionary, the others scan the records. Before a load the dictionaries are empty
 * and the highest values are -1. The dictionaries own the records handed out, so don't keep such a
 * pointer across another load. CityParser works on bare text and needs no City.
 */
#include "Content/City.h"

#include <functional>

#include "Case/Case.h"
#include "Case/District.h"
#include "Case/Npc.h"
#include "Json/CCJSONConverter.h"
#include "Json/contentJSON.h"
#include "Text/TextManager.h"
#include "Util/utilsData.h"
#include "cocos2d/base/CCDictionary.h"

namespace vorlane {

namespace {

template <class T>
T* findFirst(CCDictionary* records, const std::function<bool(T*)>& fits) {
    for (const auto& [id, record] : utils::getRecords<T>(records)) {
        if (fits(record)) return record;
    }
    return nullptr;
}

}  // namespace

City::City() : _cases(CCDictionary::create()), _districts(CCDictionary::create()), _npcs(CCDictionary::create()) {}

City::~City() = default;

// City 2 gives city_2.json, city 3 gives city_3/common/city_3.json. From city 3 on the path
// matches the folder that CityDownloadManager installs into, so change both together.
std::string City::getFileName(int cityId) {
    const std::string name = "city_" + std::to_string(cityId);
    return cityId <= 2 ? name + ".json" : name + "/common/" + name + ".json";
}

void City::load(int cityId) {
    _cases = CCDictionary::create();
    _districts = CCDictionary::create();
    _npcs = CCDictionary::create();
    // _addCase only ever raises these, so without the reset a city with fewer cases would keep the
    // values of the one before.
    _highestCaseId = _highestAvailableCaseId = _highestCaseNumber = _endCityCaseId = -1;
    _id = cityId;

    const std::string text = readContentJSON(getFileName(cityId), FileUtils::readContentFile);
    CCDictionary* file = CCJSONConverter::sharedConverter()->dictionaryFromString(text);
    for (const auto& [id, record] : utils::getRecords(utils::getDictionaryForKey(file, "districts"))) _addDistrict(record);
    for (const auto& [id, record] : utils::getRecords(utils::getDictionaryForKey(file, "npcs"))) _npcs->setObject(Npc::create(id, record), id);
}

void City::_addDistrict(CCDictionary* record) {
    District* district = District::create();
    // The record brings the id, so this has to come before the district is filed under getId().
    district->initWithDictionary(record);
    _districts->setObject(district, district->getId());
    for (const auto& [id, about] : utils::getRecords(utils::getDictionaryForKey(record, "cases"))) {
        // Only ids above 0 become cases, which keeps them apart from the -1 that stands for none.
        if (id <= 0) continue;
        _addCase(Case::create(id, about, district->getId()));
        district->addCase(id);
    }
}

// Each maximum covers its own set of cases: if case 3 is available and case 5 isn't, the highest
// id is 5 and the highest available one 3.
void City::_addCase(Case* added) {
    const int id = added->getId();
    _cases->setObject(added, id);
    _highestCaseId = std::max(_highestCaseId, id);
    _highestCaseNumber = std::max(_highestCaseNumber, added->getCaseNumber());
    if (added->getStatus() == Case::Available) _highestAvailableCaseId = std::max(_highestAvailableCaseId, id);
    if (added->isEndCity()) _endCityCaseId = std::max(_endCityCaseId, id);
}

// An unknown id gives null, so callers have to check.
Case* City::getCase(int caseId) const { return static_cast<Case*>(_cases->objectForKey(caseId)); }

Case* City::findCaseByNumber(int number) const {
    return findFirst<Case>(_cases, [&](Case* each) { return each->getCaseNumber() == number; });
}

std::vector<int> City::getAvailableCases(int districtId) const {
    std::vector<int> cases;
    for (const auto& [id, each] : utils::getRecords<Case>(_cases)) {
        if (each->getStatus() == Case::Available && (districtId == 0 || each->getDistrictId() == districtId)) cases.push_back(id);
    }
    return cases;
}

District* City::getDistrict(int districtId) const { return static_cast<District*>(_districts->objectForKey(districtId)); }

District* City::getDistrictOfCase(int caseId) const {
    return findFirst<District>(_districts, [&](District* each) { return each->hasCase(caseId); });
}

int City::getDistrictCount() const { return _districts->count(); }

Npc* City::getNpc(int id) const { return static_cast<Npc*>(_npcs->objectForKey(id)); }

Npc* City::getNpcByAssignment(const std::string& role) const {
    return findFirst<Npc>(_npcs, [&](Npc* each) { return each->getAssignment() == role; });
}

std::vector<int> City::getPetShops() const {
    std::vector<int> shops;
    for (const int id : utils::readIds(_districts)) {
        // Districts without a shop are left out, so the result can be shorter than
        // getDistrictCount().
        if (const int shop = getPetShopOfDistrict(id); shop > 0) shops.push_back(shop);
    }
    return shops;
}

int City::getPetShopOfDistrict(int districtId) const {
    const District* district = getDistrict(districtId);
    return district ? district->getPetShopId() : 0;
}

// Ask only for ids above 0, as 0 would match a district that has no shop.
District* City::getDistrictOfPetShop(int petShopId) const {
    return findFirst<District>(_districts, [&](District* each) { return each->getPetShopId() == petShopId; });
}

std::string City::getName() const { return TextManager::getText(getNameKey(_id)); }

int CityParser::findNextAvailableCase(const std::string& json, int caseId) {
    CCDictionary* file = CCJSONConverter::sharedConverter()->dictionaryFromString(json);
    // Keys in the file are text: for case 7 this looks up "8" in each district. If 8 isn't
    // available the answer is -1, and 9 isn't tried.
    const std::string next = std::to_string(caseId + 1);
    for (const auto& [id, district] : utils::getRecords(utils::getDictionaryForKey(file, "districts"))) {
        CCDictionary* record = utils::getDictionaryForKey(utils::getDictionaryForKey(district, "cases"), next);
        if (utils::getStringForKey(record, "status") == "available") return caseId + 1;
    }
    return -1;
}

}  // namespace vorlane
