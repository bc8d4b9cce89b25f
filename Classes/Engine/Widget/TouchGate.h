#pragma once

#include "vorlane.h"

namespace vorlane {

// A node that may keep touches from all that lies in it: a popup below another one, the window of a list.
class TouchGate {
public:
    virtual ~TouchGate() = default;
    virtual bool letsIn(CCTouch* touch) const = 0;

    // Whether no gate above a node keeps the touch from it. Asked by whoever takes touches: buttons, lists, layers.
    static bool areOpenAbove(const CCNode* node, CCTouch* touch);
};

}  // namespace vorlane
