#pragma once

#include <string>
#include <vector>

#include "Screens/Case/CaseScreenTab.h"

namespace vorlane {

// The suspects of the case side by side on a wall, above the evidence against the killer. Here the player talks to them, and in the end
// arrests one of them.
class CaseScreenSuspects : public CaseScreenTab {
public:
    static CaseScreenSuspects* create(CaseScreen* screen);
    static std::vector<std::string> getSoundEffects();

    void focusSuspect(int suspectId);  // zooms in on a suspect
    bool isChargeMode() const { return _chargeMode; }  // it is time for the arrest

private:
    using CaseScreenTab::CaseScreenTab;

    bool _chargeMode = false;
};

}  // namespace vorlane
