#pragma once

#include <vector>

#include "cocos2d/base/CCGeometry.h"
#include "vorlane.h"

namespace vorlane {

struct MapPinLayers;

// A box at the left of a pin: how many stars or medals the player has, and of how many.
class MapPinCount {
public:
    void show(const MapPinLayers& layers, const std::string& frames, const std::string& icon, const CCPoint& place, int count, int total);
    void remove();
    const std::vector<CCNodeRGBA*>& getPieces() const { return _pieces; }

private:
    std::vector<CCNodeRGBA*> _pieces;  // in the layers; none while nothing is shown
};

}  // namespace vorlane
