#pragma once

#include <string>

#include "cocos2d/base/CCGeometry.h"
#include "vorlane.h"

// What popups that are laid out by hand have in common.
namespace vorlane {

class Popup;
class Textfield;

// A title in capitals, as large as the room lets it be. Null without fonts.
Textfield* createPopupTitle(const std::string& textKey, const CCSize& room, float maxScale, bool cityThemed = false);

// The edges of a picture that reaches from side to side: a dark one above, a light one below. The parent is the popup's content.
void addPictureEdges(const Popup* popup, CCNode* parent, const CCRect& picture);

}  // namespace vorlane
