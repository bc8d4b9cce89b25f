#include "Screens/Case/CaseScreenLocations.h"

namespace vorlane {

CaseScreenLocations* CaseScreenLocations::create(CaseScreen* screen) {
    auto* tab = new CaseScreenLocations(screen);
    tab->autorelease();
    return tab;
}

void CaseScreenLocations::highlightStages(const std::vector<int>* stageIds) {}

void CaseScreenLocations::refreshRanks(bool updated) {}

std::vector<std::string> CaseScreenLocations::getSoundEffects() { return {}; }

}  // namespace vorlane
