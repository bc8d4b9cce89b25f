#pragma once

#include "vorlane.h"

// Movements that catch the eye.
namespace vorlane {

// A step there and a step back, both soft, then a rest.
CCRepeatForever* createSwing(CCActionInterval* there, CCActionInterval* back, float pause = 0);

CCActionInterval* createTrembling();  // ever smaller turns to both sides

// Swells and shrinks between two sizes. Times are those of a step up and a step down, and of a rest after each pulse.
void pulseForever(CCNode* node, float low, float high, float up, float down);
void pulseForeverWithDelay(CCNode* node, float low, float high, float up, float down, float pause);

}  // namespace vorlane
