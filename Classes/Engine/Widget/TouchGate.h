#pragma once

#include "vorlane.h"

namespace vorlane {

// A node that may keep touches from what lies in it: a popup below another one, the window of a list, the game while a curtain closes.
class TouchGate {
public:
    virtual ~TouchGate() = default;
    virtual bool letsIn(CCTouch* touch) const { return true; }
    virtual bool letsInto(const CCNode* child) const { return true; }

    // Whether a touch may reach a node: it doesn't go on with clicks that began before the node was seen, and no gate above keeps it away.
    // Asked by whoever takes touches: buttons, lists, layers. See CCClickSeries, also for what decides something.
    static bool mayReach(const CCNode* node, CCTouch* touch, bool decides = false);
    static bool mayAnyReach(const CCNode* node, CCSet* touches);
};

}  // namespace vorlane
