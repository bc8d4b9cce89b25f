#pragma once

#include <string>

#include "cocos2d/base/CCGeometry.h"
#include "vorlane.h"

namespace vorlane {

class Textfield;

// A text of the avatar popups, around its position and as large as the room lets it be.
Textfield* createAvatarLabel(const std::string& text, float maxScale, const CCSize& room = CCSize(9999, 9999), float size = 32);

}  // namespace vorlane
