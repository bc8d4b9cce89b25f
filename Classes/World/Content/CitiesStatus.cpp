/*
 * Holds the parsed cities_status.json for the whole game; a failed read keeps the data loaded
 * before.
 */
#include "Content/CitiesStatus.h"

#include "Content/serverFile.h"

namespace vorlane {

CitiesStatus* CitiesStatus::getInstance() {
    static auto* status = new CitiesStatus;
    return status;
}

void CitiesStatus::load() {
    if (CCDictionary* data = readServerFile("cities_status.json")) _data = data;
}

}  // namespace vorlane
