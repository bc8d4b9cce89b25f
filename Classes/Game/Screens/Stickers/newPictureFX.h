#pragma once

#include "cocos2d/base/CCGeometry.h"
#include "vorlane.h"

// The fireworks over stickers of the album that have just become one picture.
namespace vorlane::newPictureFX {

constexpr float kBurst = 1.7f, kDuration = 2.9f;  // seconds from the start

void play(CCNode* card, const CCSize& grid);  // light runs over the parts of the picture, gathers, and bursts
void presentTitle(CCNodeRGBA* title);         // once it has burst; sparks fly from it

}  // namespace vorlane::newPictureFX
