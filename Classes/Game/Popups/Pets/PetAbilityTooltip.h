#pragma once

#include "cocos2d/base/CCGeometry.h"
#include "vorlane.h"

namespace vorlane {

class Pet;

// Explains what a pet of this level brings from crime scenes, and how often. Stands above the place, in the world; belongs to the target.
void showPetAbilities(const Pet* pet, int level, CCNode* target, const CCPoint& place);

}  // namespace vorlane
