/*
 * Fills a district from its record; the ids of its cases come separately, through addCase().
 */
#include "Case/District.h"

#include "Text/TextManager.h"
#include "Util/utilsData.h"

namespace vorlane {

District* District::create() { return autoreleased(new District); }

void District::initWithDictionary(CCDictionary* record) {
    // Without a record the defaults stay: id 0 and no pet shop.
    if (!record) return;
    _id = utils::getIntForKey(record, "district_id");
    _nameKey = utils::getStringForKey(record, "name");
    _status = utils::getStringForKey(record, "status");
    _petShopId = utils::getIntForKey(record, "pet_shop");
}

// Looked up at each call; only the key is kept.
std::string District::getName() const { return TextManager::getText(_nameKey); }

bool District::hasCase(int caseId) const { return utils::contains(_cases, caseId); }

}  // namespace vorlane
