#pragma once

#include <string>

#include "Widget/LoadedSheet.h"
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

    const LoadedSheet _sheet{"data/app/ui/common/top_bar_menu_texture.plist"};
    int _height = 0;
    MinigameEnergyGauge* _gauge = nullptr;  // a child
};

}  // namespace vorlane
