#include "Screens/Case/Lab/CaseScreenLab.h"

namespace vorlane {

CaseScreenLab* CaseScreenLab::create(CaseScreen* screen) {
    auto* tab = new CaseScreenLab(screen);
    tab->autorelease();
    return tab;
}

std::vector<std::string> CaseScreenLab::getSoundEffects() { return {}; }

}  // namespace vorlane
