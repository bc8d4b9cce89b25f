#pragma once

#include "cocos2d/nodes/CCNode.h"
#include "vorlane.h"

namespace vorlane {

class Textfield;

// The energy that a minigame will bring: a number, and a bar that empties until the next one is lost.
class MinigameEnergyGauge : public CCNode {
public:
    static MinigameEnergyGauge* create();

    // The rest is 1000 for a full bar. The number is only looked at when it has changed; then a bolt falls out of the gauge.
    void setValue(int energy, int rest, bool energyChanged);

private:
    MinigameEnergyGauge();
    void _addBox(const char* frame);
    void _buildBar(float x);
    void _addPart(const char* frame, const CCPoint& place, float width = 0);
    void _dropBolt();

    // children
    CCNode *_bar = nullptr, *_bolt = nullptr;
    Textfield* _number = nullptr;  // null before the first value
};

}  // namespace vorlane
