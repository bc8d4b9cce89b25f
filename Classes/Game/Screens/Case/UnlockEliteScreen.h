#pragma once

#include "App/TransitionScreen.h"

namespace vorlane {

// The curtain before a case that is played again: announces the mode, and opens a lock before it goes up.
class UnlockEliteScreen : public TransitionScreen {
public:
    static UnlockEliteScreen* create();

private:
    UnlockEliteScreen() : TransitionScreen(true, false) {}
};

}  // namespace vorlane
