#pragma once

#include "cocos2d/nodes/CCNode.h"
#include "vorlane.h"

namespace vorlane {

struct PetReward;

// One thing that a pet can bring: its icon, the quantity, and a bar of five segments for how likely that is. What the last level has
// added can be shown in green and as a number.
class PetSkillGauge : public CCNode {
public:
    static PetSkillGauge* create(const PetReward& reward, int level, bool showGain = false);
};

}  // namespace vorlane
