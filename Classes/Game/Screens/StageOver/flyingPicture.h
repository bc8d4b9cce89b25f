#pragma once

#include <functional>
#include <string>

#include "cocos2d/base/CCGeometry.h"
#include "vorlane.h"

namespace vorlane {

// Sends a picture of a loaded sheet along an arc, turning as it goes. It disappears when it arrives. Without a call when it is removed
// on its way.
void addFlyingPicture(CCNode* layer, const std::string& frame, const CCPoint& from, const CCPoint& to, float delay,
                      const std::function<void()>& onArrived);

}  // namespace vorlane
