#pragma once

#include <string>
#include <vector>

#include "Screens/Case/CaseScreenTab.h"

namespace vorlane {

class StageBox;

// The scenes of the case in a grid, and beside them how the player ranks among the teammates.
class CaseScreenLocations : public CaseScreenTab {
public:
    static CaseScreenLocations* create(CaseScreen* screen);
    static std::vector<std::string> getSoundEffects();

    void highlightStages(const std::vector<int>* stageIds);  // instead of those before; null changes nothing
    void refreshRanks(bool updated);
    StageBox* getSelectedBox() const { return _selectedBox; }  // or null

private:
    using CaseScreenTab::CaseScreenTab;

    StageBox* _selectedBox = nullptr;
};

}  // namespace vorlane
