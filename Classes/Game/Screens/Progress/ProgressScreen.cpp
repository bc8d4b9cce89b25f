#include "Screens/Progress/ProgressScreen.h"

namespace vorlane {

ProgressScreen* ProgressScreen::create(Node* task) {
    auto* screen = new ProgressScreen(task);
    screen->autorelease();
    return screen;
}

}  // namespace vorlane
