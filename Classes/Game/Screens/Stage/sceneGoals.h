#pragma once

#include <string>
#include <vector>

#include "Screens/Stage/HOItem.h"
#include "cocos2d/base/CCArray.h"

// Which items of a scene the player has to find, in the order in which they are asked for.
namespace vorlane::sceneGoals {

constexpr int kMostGoals = 60;

// Things of the case first, then the hard ones: at most as many of each class as its quota says, and no more than all quotas together.
CCArray* choose(CCArray* items, const std::vector<int>& quotas);
CCArray* findByNames(CCArray* items, const std::vector<std::string>& names);  // without those that the scene doesn't have
// The body is asked for from the start: brings it into the first places.
void bringForward(CCArray* goals, HOItem* item, int places);

}  // namespace vorlane::sceneGoals
