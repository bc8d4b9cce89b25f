#pragma once

#include "cocos2d/nodes/CCNode.h"
#include "vorlane.h"

namespace vorlane {

// The desk where clues are examined; each city has its own. What lies at its ends keeps its shape and its distance from them, and the calm
// middle takes what room is left. Its position is its middle.
class ClueDesk : public CCNode {
public:
    static constexpr float kFullWidth = 2732;
    static ClueDesk* create(float width);
    static CCSprite* createSleeper(float scale);  // the animal that sleeps there and breathes
    CCSprite* addSleeper();                       // in its right corner

private:
    explicit ClueDesk(float width);
};

}  // namespace vorlane
