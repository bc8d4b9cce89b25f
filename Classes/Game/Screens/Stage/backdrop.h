#pragma once

#include <string>

#include "cocos2d/base/CCGeometry.h"
#include "vorlane.h"

namespace vorlane {

// The picture of a scene, dark and out of focus, stretched over an area. Null without a picture.
CCSprite* createBackdrop(const std::string& picturePath, const CCRect& area);

// How the place goes on around its picture: mirrored, and so soft that nobody searches there. It lies below the picture, from its lower
// left corner on. Null without a picture.
CCSprite* createSurroundings(const std::string& picturePath);

// What a picture before its surroundings casts on them, left and right.
void addSideShades(CCNode* picture);

}  // namespace vorlane
