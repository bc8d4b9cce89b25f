#include "Screens/Case/Suspects/CaseScreenSuspects.h"

namespace vorlane {

CaseScreenSuspects* CaseScreenSuspects::create(CaseScreen* screen) {
    auto* tab = new CaseScreenSuspects(screen);
    tab->autorelease();
    return tab;
}

void CaseScreenSuspects::focusSuspect(int suspectId) {}

std::vector<std::string> CaseScreenSuspects::getSoundEffects() { return {}; }

}  // namespace vorlane
