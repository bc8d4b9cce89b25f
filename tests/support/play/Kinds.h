#pragma once

#include <string>

#include "cocos2d/forward.h"

// What a node is to a player. The one place of the driver that names classes.
namespace kinds {

bool isScreen(const cocos2d::CCNode& node);
bool isPopup(const cocos2d::CCNode& node);
std::string getText(const cocos2d::CCNode& node);  // "" without one

}  // namespace kinds
