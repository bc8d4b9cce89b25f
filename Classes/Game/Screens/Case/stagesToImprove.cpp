#include "Screens/Case/stagesToImprove.h"

#include "App/VorlaneGame.h"
#include "Case/Case.h"
#include "Case/CurrentCity.h"
#include "Case/stageIds.h"
#include "Player/Player.h"
#include "Screens/Case/CaseScreen.h"

namespace vorlane {

std::vector<int> getStagesToImprove(Case* currentCase, bool elite) {
    constexpr int kAllStars = 5;
    std::vector<int> stages;
    for (const int id : kStageIds) {
        if (!currentCase || !currentCase->getStageNodeById(id)) continue;
        if (Player::getInstance()->getStageStars(currentCase->getId(), id, elite) < kAllStars) stages.push_back(id);
    }
    return stages;
}

void showStagesToImprove(bool elite) {
    auto* screen = dynamic_cast<CaseScreen*>(VorlaneGame::getInstance()->getCurrentScreen());
    if (!screen) return;
    screen->showTab(kLocationsTab, true);
    const std::vector<int> stages = getStagesToImprove(CurrentCity::getInstance()->getCurrentCase(), elite);
    if (!stages.empty()) screen->setHighlightedIds(&stages);
    screen->closeNotePad();
}

}  // namespace vorlane
