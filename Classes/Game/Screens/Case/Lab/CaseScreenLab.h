#pragma once

#include <string>
#include <vector>

#include "Screens/Case/CaseScreenTab.h"

namespace vorlane {

// The laboratory, where samples are analysed in real time.
class CaseScreenLab : public CaseScreenTab {
public:
    static CaseScreenLab* create(CaseScreen* screen);
    static std::vector<std::string> getSoundEffects();

private:
    using CaseScreenTab::CaseScreenTab;
};

}  // namespace vorlane
