#include "Screens/Minigames/MGRestore.h"

namespace vorlane {

MGRestore* MGRestore::create(ClueNode* clue, bool returnToMap) {
    auto* screen = new MGRestore(clue, returnToMap);
    screen->autorelease();
    return screen;
}

}  // namespace vorlane
