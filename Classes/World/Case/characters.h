#pragma once

#include <string>

#include "cocos2d/base/CCGeometry.h"
#include "vorlane.h"

// The people of the present city and case: where their films lie, and small pictures of them.
namespace vorlane::utils {

// Below the content folder. The id is that of a character of the city, else of a suspect; "" when nobody has it.
std::string resolveGafPath(int characterId);

// Somebody of the city by role ("partner", "policeChief") in a frame of that size, no larger than the film; null when there is nobody.
// The position is that of the film's upper left corner; a taller picture is lowered by what it is higher than the frame.
CCNode* createGafNode(const std::string& role, const CCSize& size, const std::string& mood, const CCPoint& position = CCPointZero);

}  // namespace vorlane::utils
