#pragma once

#include "cocos2d/base/CCObject.h"

namespace cocos2d {

// The application as the scene graph sees it. The constructor makes the object the shared one; that may happen before main.
class CCApplication {
public:
    static CCApplication* sharedApplication();
    CCApplication();
    virtual ~CCApplication();

    int run();  // calls applicationDidFinishLaunching and returns; os::run makes the frames
    virtual bool applicationDidFinishLaunching() = 0;
    virtual void applicationDidEnterBackground() = 0;
    virtual void applicationWillEnterForeground() = 0;
};

class CCDevice {
public:
    static int getDPI();  // see os::setDotsPerInch
};

}  // namespace cocos2d
