#pragma once

#include "cocos2d/director/CCApplication.h"

namespace vorlane {

// Prepares the director for the game and runs its scene. The one instance is built before main.
class AppDelegate : public cocos2d::CCApplication {
public:
    bool applicationDidFinishLaunching() override;
    void applicationDidEnterBackground() override;
    void applicationWillEnterForeground() override;
};

}  // namespace vorlane
