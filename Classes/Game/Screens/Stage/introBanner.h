#pragma once

#include <functional>
#include <string>

#include "cocos2d/base/CCGeometry.h"
#include "vorlane.h"

namespace vorlane {

// Says across the window what is to be done, before a scene begins. Ends by itself.
void showIntroBanner(CCNode* layer, const CCPoint& middle, const std::string& ribbonFrame, const std::string& text, std::function<void()> onEnded);

}  // namespace vorlane
