#pragma once

#include "Screens/Minigames/MinigameScreen.h"

namespace vorlane {

// The player puts a torn picture together again.
class MGRestore : public MinigameScreen, public LayerDelegate {
public:
    static MGRestore* create(ClueNode* clue, bool returnToMap);

    void onShown() override { showEndPopup(false, true); }

private:
    MGRestore(ClueNode* clue, bool returnToMap) : MinigameScreen(clue, MinigameKind::Restore, returnToMap) {}
};

}  // namespace vorlane
