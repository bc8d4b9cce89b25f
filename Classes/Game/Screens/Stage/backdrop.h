#pragma once

#include <string>

#include "cocos2d/base/CCGeometry.h"
#include "vorlane.h"

namespace vorlane {

// The picture of a scene, dark and out of focus, stretched over an area that the picture itself doesn't fill. Null without a picture.
// Each step of blur is twice as soft.
CCSprite* createBackdrop(const std::string& picturePath, const CCRect& area, int blur = 5);

// What a picture before its backdrop casts on it, left and right.
void addSideShades(CCNode* picture);

}  // namespace vorlane
