#pragma once

#include "cocos2d/base/CCGeometry.h"
#include "vorlane.h"

// What the laboratory of the present city looks like, on its tab, on its monitor and in its popups. Null without a picture.
namespace vorlane::labPictures {

CCSprite* createRoom();

// The bench that the samples lie in, and its open drawer.
CCSprite* createBench();
CCSprite* createBenchEnd();  // the left one
CCScale9Sprite* createDrawer(const CCSize& size);

}  // namespace vorlane::labPictures
