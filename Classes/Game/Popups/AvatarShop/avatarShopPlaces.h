#pragma once

#include "cocos2d/base/CCGeometry.h"
#include "vorlane.h"

// Where the parts of the avatar shop stand, from its middle.
namespace vorlane::avatarShopPlaces {

constexpr float kLeftX = -575;                 // the middle of the avatar's side
constexpr float kListX = -178, kListY = -685;  // lower left corner
constexpr float kRightX = kListX + 540;
const CCPoint kListMiddle(kRightX, -170);

}  // namespace vorlane::avatarShopPlaces
