/*
 * Chooses the map's decoration by a number from FlashVars: 1 and 2 have one each, any other gives
 * null.
 */
#include "Screens/Map/MapSeasonalEvent.h"

#include "Content/FlashVars.h"
#include "Screens/Map/MapEventEaster.h"
#include "Screens/Map/MapEventValentine.h"

namespace vorlane {

MapSeasonalEvent* MapSeasonalEvent::create() {
    switch (FlashVars::getSeasonalEvent()) {
        case 1: return autoreleased(new MapEventValentine);
        case 2: return autoreleased(new MapEventEaster);
        default: return nullptr;
    }
}

}  // namespace vorlane
