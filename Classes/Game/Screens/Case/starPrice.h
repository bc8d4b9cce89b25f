#pragma once

#include <string>

#include "cocos2d/base/CCGeometry.h"
#include "vorlane.h"

namespace vorlane {

class ControlButton;
class StarCounterDelegate;

// Fills a button with capitals and what it costs in stars, if anything, fitted into the room.
void setStarPrice(ControlButton* button, const std::string& textKey, int stars, const CCSize& room);

// Takes them from the player, who has enough, and flies one to the node; then the delegate is told. At once when there are none to pay.
void payStars(int stars, CCNode* target, StarCounterDelegate* delegate);

}  // namespace vorlane
