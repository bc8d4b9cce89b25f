#include "Widget/TouchGate.h"

#include "cocos2d/director/CCDirector.h"
#include "cocos2d/nodes/CCNode.h"
#include "cocos2d/touches/CCTouchDispatcher.h"

namespace vorlane {

bool TouchGate::mayReach(const CCNode* node, CCTouch* touch) {
    for (const CCNode* each = node; each; each = each->getParent()) {
        const auto* gate = each == node ? nullptr : dynamic_cast<const TouchGate*>(each);
        if (each->isNewTo(touch) || (gate && !gate->letsIn(touch))) return false;
    }
    return true;
}

void TouchGate::dropRepeats() { CCDirector::sharedDirector()->getTouchDispatcher()->endSeries(); }

}  // namespace vorlane
