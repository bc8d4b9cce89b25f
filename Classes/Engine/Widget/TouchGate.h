#pragma once

#include "vorlane.h"

namespace vorlane {

// A node that may keep touches from all that lies in it: a popup below another one, the window of a list.
class TouchGate {
public:
    virtual ~TouchGate() = default;
    virtual bool letsIn(CCTouch* touch) const = 0;

    // Whether a touch may reach a node: it doesn't go on with a series of clicks that began before the node was seen, and no gate above
    // keeps it away. Asked by whoever takes touches: buttons, lists, layers.
    static bool mayReach(const CCNode* node, CCTouch* touch);

    // Called by what a click does only once: the rest of its series reaches nobody.
    static void dropRepeats();
};

}  // namespace vorlane
