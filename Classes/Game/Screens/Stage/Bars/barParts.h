#pragma once

#include <string>

#include "cocos2d/base/CCGeometry.h"
#include "vorlane.h"

// What the bars and panels around a scene share.
namespace vorlane {

bool isLargeScreen();  // else a phone, where everything is larger and there is less of it
CCSize getWindowSize();
bool hasOwnArt();  // of the present city, drawn at half its size

// --- pictures, added to their parent. Empty when their frame is not loaded, never null.
CCSprite* addSprite(CCNode* parent, const std::string& frame, const CCPoint& place = CCPointZero, int z = 0);
CCScale9Sprite* addPanel(CCNode* parent, const std::string& frame, const CCSize& size, const CCPoint& place = CCPointZero,
                         const CCRect& capInsets = CCRectZero);

}  // namespace vorlane
