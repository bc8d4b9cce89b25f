/*
 * Keeps a pointer to the application constructed last, cleared when that one is destroyed, and
 * turns the result of the launch into 0 or 1.
 */
#include "cocos2d/director/CCApplication.h"

#include "system/Device.h"

namespace cocos2d {

namespace {

CCApplication* shared = nullptr;

}  // namespace

CCApplication* CCApplication::sharedApplication() { return shared; }
CCApplication::CCApplication() { shared = this; }

CCApplication::~CCApplication() {
    if (shared == this) shared = nullptr;
}

int CCApplication::run() { return applicationDidFinishLaunching() ? 0 : 1; }

int CCDevice::getDPI() { return os::getDotsPerInch(); }

}  // namespace cocos2d
