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

struct Flight {
    CCPoint target;
    float curve = 0;  // 0: straight
    std::function<void()> onArrived;  // at the target
    std::function<void()> onEnded;    // and gone
};
// Takes the item out of the scene.
void flyItem(CCNode* layer, HOItem* item, const Flight& flight);

}  // namespace findEffects

}  // namespace vorlane
