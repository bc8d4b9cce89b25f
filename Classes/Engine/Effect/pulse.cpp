/*
 * Builds looping and one-off actions for nodes; the pulses are swings between two scales, so
 * createSwing sets their easing and rest.
 */
#include "Effect/pulse.h"

#include <vector>

#include "cocos2d/cocos2d.h"

namespace vorlane {

CCRepeatForever* createSwing(CCActionInterval* there, CCActionInterval* back, float pause) {
    return CCRepeatForever::create(CCSequence::create(CCEaseSineInOut::create(there), CCEaseSineInOut::create(back), CCDelayTime::create(pause)));
}

CCActionInterval* createTrembling() {
    std::vector<CCAction*> turns;
    float side = 1, duration = 0.1f;
    // Nineteen turns run from 10 degrees down to 1, each 0.002 seconds shorter than the last.
    for (float angle = 10; angle > 0.5f; angle -= 0.5f) {
        turns.push_back(CCRotateTo::create(duration, side * angle));
        side = -side;
        duration -= 0.002f;
    }
    turns.push_back(CCRotateTo::create(duration, 0));
    return CCSequence::create(turns);
}

void pulseForever(CCNode* node, float low, float high, float up, float down) { pulseForeverWithDelay(node, low, high, up, down, 0); }

void pulseForeverWithDelay(CCNode* node, float low, float high, float up, float down, float pause) {
    // Growing comes first, from whatever scale the node has when the action starts.
    node->runAction(createSwing(CCScaleTo::create(up, high), CCScaleTo::create(down, low), pause));
}

}  // namespace vorlane
