#include "Effect/pulse.h"

#include "cocos2d/cocos2d.h"

namespace vorlane {

CCRepeatForever* createSwing(CCActionInterval* there, CCActionInterval* back, float pause) {
    return CCRepeatForever::create(CCSequence::create(CCEaseSineInOut::create(there), CCEaseSineInOut::create(back), CCDelayTime::create(pause)));
}

void pulseForever(CCNode* node, float low, float high, float up, float down) { pulseForeverWithDelay(node, low, high, up, down, 0); }

void pulseForeverWithDelay(CCNode* node, float low, float high, float up, float down, float pause) {
    node->runAction(createSwing(CCScaleTo::create(up, high), CCScaleTo::create(down, low), pause));
}

}  // namespace vorlane
