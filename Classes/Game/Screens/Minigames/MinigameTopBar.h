#pragma once

#include <string>

#include "cocos2d/nodes/CCNode.h"
#include "vorlane.h"

namespace vorlane {

class MinigameEnergyGauge;

// The band over a minigame, with the energy that can still be won. Hangs below its position, the upper left corner of the window.
class MinigameTopBar : public CCNode {
public:
    static MinigameTopBar* create();
    ~MinigameTopBar() override;

    MinigameEnergyGauge* getCounter() const { return _gauge; }
    int getHeight() const { return _height; }

private:
    MinigameTopBar();
    void _buildBand();

    const std::string _sheet;  // of the game's top bar
    int _height = 0;
    MinigameEnergyGauge* _gauge = nullptr;  // a child
};

}  // namespace vorlane
