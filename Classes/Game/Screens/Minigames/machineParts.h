#pragma once

#include <string>

#include "cocos2d/base/CCGeometry.h"
#include "vorlane.h"

// What the machines of the games with secret writings are put together from.
namespace vorlane {

CCSprite* addPart(CCNode* machine, const std::string& frame, float scale, const CCPoint& anchor = {0.5f, 0.5f});  // empty without its picture
CCClippingNode* addWindow(CCNode* machine, const CCSize& size, float y);  // shows what lies in it, around its middle

}  // namespace vorlane
