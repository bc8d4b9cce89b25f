#pragma once

#include <functional>

#include "cocos2d/base/CCGeometry.h"
#include "vorlane.h"

// What the player sees when something is found. Everything lies on a layer in points of the window and ends by itself.
namespace vorlane {

class HOItem;

namespace findEffects {

void showScore(CCNode* layer, const CCPoint& point, int points, int comboLevel);
void showBurst(CCNode* layer, const CCPoint& point, int comboLevel);
void showScanner(CCNode* layer, HOItem* item);  // over an item that belongs to the case

// Takes the item out of the scene.
void flyItem(CCNode* layer, HOItem* item, const CCPoint& target, std::function<void()> onArrived);

// Shows an item that was missing in a picture: at its place, or as a copy that comes from another picture.
void popUp(HOItem* missing);
void flyCopy(CCNode* layer, HOItem* from, HOItem* missing);

}  // namespace findEffects

}  // namespace vorlane
