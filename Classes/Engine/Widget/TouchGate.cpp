#include "Widget/TouchGate.h"

#include "cocos2d/nodes/CCNode.h"

namespace vorlane {

bool TouchGate::mayReach(const CCNode* node, CCTouch* touch, bool costs) {
    for (const CCNode* each = node; each; each = each->getParent()) {
        const auto* gate = each == node ? nullptr : dynamic_cast<const TouchGate*>(each);
        if (each->isNewTo(touch, costs) || (gate && !gate->letsIn(touch))) return false;
    }
    return true;
}

}  // namespace vorlane
