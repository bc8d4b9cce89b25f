#include "Widget/TouchGate.h"

#include "cocos2d/nodes/CCNode.h"

namespace vorlane {

bool TouchGate::areOpenAbove(const CCNode* node, CCTouch* touch) {
    for (const CCNode* above = node->getParent(); above; above = above->getParent()) {
        const auto* gate = dynamic_cast<const TouchGate*>(above);
        if (gate && !gate->letsIn(touch)) return false;
    }
    return true;
}

}  // namespace vorlane
