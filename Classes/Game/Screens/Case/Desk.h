#pragma once

#include "cocos2d/nodes/CCNode.h"
#include "vorlane.h"

namespace vorlane {

// The desk on which clues are examined, the album lies and packs are opened; each city has its own. What lies at its ends keeps its shape and
// its distance from them, and the calm middle takes what room is left. Its position is its middle.
class Desk : public CCNode {
public:
    static constexpr float kFullWidth = 2732;
    static Desk* create(float width);
    static CCSprite* createSleeper(float scale);  // the animal that sleeps there and breathes
    CCSprite* addSleeper();                       // in its right corner

private:
    explicit Desk(float width);
};

}  // namespace vorlane
