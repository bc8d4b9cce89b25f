#pragma once

#include <string>
#include <vector>

#include "Screens/Case/CaseScreenTab.h"

namespace vorlane {

// The clues of the case on a table, where they are examined.
class CaseScreenForensic : public CaseScreenTab {
public:
    static CaseScreenForensic* create(CaseScreen* screen);
    static std::vector<std::string> getSoundEffects();

private:
    using CaseScreenTab::CaseScreenTab;
};

}  // namespace vorlane
