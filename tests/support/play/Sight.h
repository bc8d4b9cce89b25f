#pragma once

#include <string>
#include <vector>

#include "cocos2d/base/CCGeometry.h"
#include "cocos2d/forward.h"

// What a player sees at the moment, and where he would put his finger.
namespace sight {

struct Thing {
    std::string name;
    cocos2d::CCPoint middle;  // of what shows of it, in design points
    bool hearsTouches = true;
};

std::string getScreen();                                // class name, "" without one
std::vector<std::string> getPopups();                   // class names, the top one last
std::vector<Thing> getTexts();                          // in the order of drawing
std::vector<Thing> findNodes(const std::string& name);  // by class name or by the sprite frame that they show
std::vector<cocos2d::CCPoint> getNextFind();            // of the scene on the screen, as in Kinds.h
bool isInScene(const cocos2d::CCPoint& place);          // and not beside it, as much of a large one
bool isScenePaused();                                   // as it is from the find of a clue until the player has read of it
std::string describe();                                 // all of it, for whoever reads why a play failed

std::string getClassName(const cocos2d::CCNode& node);  // without its namespace

}  // namespace sight
