#pragma once

#include "cocos2d/forward.h"

// The game's own namespace reads the names of the scene graph without a prefix.
namespace vorlane {

using namespace cocos2d;

}  // namespace vorlane
