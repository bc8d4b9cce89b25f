#include "Screens/Case/Examine/CaseScreenForensic.h"

namespace vorlane {

CaseScreenForensic* CaseScreenForensic::create(CaseScreen* screen) {
    auto* tab = new CaseScreenForensic(screen);
    tab->autorelease();
    return tab;
}

std::vector<std::string> CaseScreenForensic::getSoundEffects() { return {}; }

}  // namespace vorlane
