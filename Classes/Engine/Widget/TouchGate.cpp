/*
 * Climbs from a node through its parents and stops at the first that refuses the touch. Each node
 * on the way is asked whether it is new to the touch, and each gate above the start also about the
 * child climbed from.
 */
#include "Widget/TouchGate.h"

#include "cocos2d/nodes/CCNode.h"

namespace vorlane {

bool TouchGate::mayReach(const CCNode* node, CCTouch* touch, bool decides) {
    const CCNode* child = nullptr;
    for (const CCNode* each = node; each; child = each, each = each->getParent()) {
        const auto* gate = child ? dynamic_cast<const TouchGate*>(each) : nullptr;
        if (each->isNewTo(touch, decides) || (gate && !(gate->letsIn(touch) && gate->letsInto(child)))) return false;
    }
    return true;
}

bool TouchGate::mayAnyReach(const CCNode* node, CCSet* touches) {
    for (CCObject* touch : *touches) {
        if (mayReach(node, static_cast<CCTouch*>(touch))) return true;
    }
    return false;
}

}  // namespace vorlane
