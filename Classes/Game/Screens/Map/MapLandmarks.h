#pragma once

#include <string>
#include <vector>

#include "cocos2d/nodes/CCNode.h"
#include "vorlane.h"

namespace vorlane {

class MapPoints;

// Pieces of a city's picture that are seen from near only, such as the steam of its pools. Each kind has a list of points and frames with
// its name: "landmark_0", "landmark_1" and so on.
class MapLandmarks : public CCNode {
public:
    static MapLandmarks* create(const MapPoints& points, const std::vector<std::string>& kinds);
    void onZoomChanged(float zoom, float duration);

private:
    std::vector<CCSprite*> _pieces;  // children
};

}  // namespace vorlane
