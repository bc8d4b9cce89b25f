#pragma once

#include <string>

#include "cocos2d/base/CCGeometry.h"
#include "vorlane.h"

namespace vorlane {

class ControlButton;

// Fills a button with capitals and what it costs in stars, if anything, fitted into the room.
void setStarPrice(ControlButton* button, const std::string& textKey, int stars, const CCSize& room);

}  // namespace vorlane
