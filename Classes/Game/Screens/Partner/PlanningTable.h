#pragma once

#include <string>

#include "cocos2d/nodes/CCNode.h"
#include "vorlane.h"

namespace vorlane {

// The table before a search, as wide as the window, with the map of the way. Beside it stand a light and whoever takes the croissant. Each city
// has its own. Its position is the middle of its far edge.
class PlanningTable : public CCNode {
public:
    static PlanningTable* create(float width);

private:
    explicit PlanningTable(float width);
    CCSprite* _addPicture(const std::string& name, const CCPoint& place);
    void _addLight(float x, float room);
    void _addThief(float x);
};

}  // namespace vorlane
