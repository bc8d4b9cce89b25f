#include "Screens/Case/UnlockEliteScreen.h"

namespace vorlane {

UnlockEliteScreen* UnlockEliteScreen::create() {
    auto* screen = new UnlockEliteScreen;
    screen->autorelease();
    return screen;
}

}  // namespace vorlane
