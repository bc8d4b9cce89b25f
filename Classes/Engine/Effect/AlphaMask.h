#pragma once

#include <vector>

#include "cocos2d/base/CCGeometry.h"
#include "vorlane.h"

namespace vorlane {

// Which pixels of a sprite's own picture are opaque: for fingers that take it by its shape, and for what is to stand at its upper edge.
class AlphaMask {
public:
    explicit AlphaMask(CCSprite* sprite);

    // In the space of the sprite: (0, 0) is its lower left corner. Outside of it nothing is opaque.
    bool isOpaqueAt(const CCPoint& point) const;
    float getTop() const;  // of what is opaque

private:
    int _width, _height;
    std::vector<bool> _opaque;  // rows from the bottom
};

}  // namespace vorlane
