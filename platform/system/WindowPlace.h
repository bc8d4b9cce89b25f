#pragma once

#include "cocos2d/base/CCGeometry.h"

namespace os {

// Where and how large the window is, as the user left it the last time.
struct WindowPlace {
    cocos2d::CCSize size;                            // while it is neither maximised nor full; 0 before the first time
    bool isMaximised = false, isFullScreen = false;  // both: full, and maximised when it comes back
    int display = 0;                                 // the one it is on

    static WindowPlace recall();
    void remember() const;

    // The size for a display that leaves this room: the one of the last time, made smaller where it no longer fits, else most of the room
    // in the display's own shape.
    cocos2d::CCSize fit(const cocos2d::CCSize& display, const cocos2d::CCSize& room) const;
};

}  // namespace os
