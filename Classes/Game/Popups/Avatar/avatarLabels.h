#pragma once

#include <string>

#include "cocos2d/base/CCGeometry.h"
#include "vorlane.h"

namespace vorlane {
class Textfield;
}

// Texts and edges that the avatar popups share.
namespace vorlane::avatarLabels {

// Centred on its position.
Textfield* createTitle(const std::string& text, const CCSize& room, float maxScale);
Textfield* createText(const std::string& text, float maxScale, const CCSize& room = CCSize(9999, 9999), float size = 32);
// A line along the edge of a picture, its lower left corner at the point.
CCNode* createStrip(const CCPoint& corner, const CCSize& size, const ccColor4F& color);

}  // namespace vorlane::avatarLabels
