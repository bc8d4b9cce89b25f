/*
 * Turns window reports into delegate calls in a fixed order, with two flags that swallow repeated
 * reports. Activation is ignored in the background, and coming back to the foreground activates by
 * itself.
 */
#include "system/LifeCycle.h"

#include "cocos2d/director/CCDirector.h"
#include "cocos2d/touches/CCTouchDispatcher.h"

namespace os {

void LifeCycle::start(const LaunchOptions& launch) {
    const bool wantsUrl = _delegate.applicationDidFinishLaunchingWithOptions(launch);
    if (wantsUrl && !launch.url.empty()) _delegate.applicationOpenURL(launch.url);
    setActive(true);
}

void LifeCycle::setActive(bool active) {
    if (active == _active || _inBackground) return;
    if (!active) cocos2d::CCDirector::sharedDirector()->getTouchDispatcher()->cancelAllTouches();
    _active = active;
    active ? _delegate.applicationDidBecomeActive() : _delegate.applicationWillResignActive();
}

void LifeCycle::setInBackground(bool hidden) {
    if (hidden == _inBackground) return;
    // Must come before the flag is set, since setActive does nothing in the background and the
    // delegate would miss its resign call.
    if (hidden) setActive(false);
    _inBackground = hidden;
    hidden ? _delegate.applicationDidEnterBackground() : _delegate.applicationWillEnterForeground();
    if (!hidden) setActive(true);
}

void LifeCycle::end() {
    setInBackground(true);
    _delegate.applicationWillTerminate();
}

}  // namespace os
