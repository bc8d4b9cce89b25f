#pragma once

#include <string>
#include <vector>

#include "cocos2d/base/CCGeometry.h"
#include "cocos2d/forward.h"

// What a node is to a player. The one place of the driver that names classes.
namespace kinds {

bool isScreen(const cocos2d::CCNode& node);
bool isPopup(const cocos2d::CCNode& node);
std::string getPopupName(const cocos2d::CCNode& node);  // "" for what is none of the game
std::string getText(const cocos2d::CCNode& node);       // "" without one

// Whether a tap on the node does something now: its button is on, no other popup and no curtain lies over it.
bool hearsTouches(const cocos2d::CCNode& node);

// Where a finger goes to find the next thing that a scene asks for: it taps there, or drags to a second place. Empty when nothing is left or
// the time is up.
std::vector<cocos2d::CCPoint> getNextFind(cocos2d::CCNode& screen);
bool isInScene(const cocos2d::CCNode& screen, const cocos2d::CCPoint& place);  // between its bars
bool isPausedScene(const cocos2d::CCNode& screen);                             // while the player hears of a clue

}  // namespace kinds
