#pragma once

#include "vorlane.h"

namespace vorlane {

// Asks the player to rate the game, until he has answered for this version of it.
class AppRateriOS {
public:
    static AppRateriOS* getInstance();

    void showPrompt(bool withLater);  // offers to be asked again
    void openRatingPage();

private:
    AppRateriOS() = default;
    void _forgetOtherVersions();
};

}  // namespace vorlane
