#pragma once

#include "cocos2d/nodes/CCNode.h"
#include "vorlane.h"

namespace vorlane {

class MinigameEnergyGauge;

// The band over a minigame, with the energy that can still be won. Hangs below its position, the upper left corner of the window.
class MinigameTopBar : public CCNode {
public:
    static MinigameTopBar* create();

    MinigameEnergyGauge* getCounter() const { return _gauge; }
    int getHeight() const { return _height; }

private:
    MinigameTopBar();
    void _buildBand();

    MinigameEnergyGauge* _gauge;  // a child
    int _height = 0;
};

}  // namespace vorlane
