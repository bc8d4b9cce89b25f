#pragma once

#include "cocos2d/nodes/CCNodeRGBA.h"
#include "vorlane.h"

namespace vorlane {

// What decorates the map in some seasons. It lies over everything, and takes no touches.
class MapSeasonalEvent : public CCNodeRGBA {
public:
    static MapSeasonalEvent* create();  // of the present season; null in most
    void update(float dt) override {}   // once a second
};

}  // namespace vorlane
