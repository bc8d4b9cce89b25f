#pragma once

#include <string>

#include "cocos2d/base/CCGeometry.h"
#include "vorlane.h"

// How the buttons around the map tell what waits behind them.
namespace vorlane {

class ControlButton;

CCNode* addMapBadge(ControlButton* button, int count);  // on its upper right corner
// A word beside a button, which nods now and then. The place is the middle of its left or right edge.
CCNode* addMapBubble(CCNode* parent, const std::string& textKey, const CCPoint& place, bool isLeftEdge);

}  // namespace vorlane
