/*
 * Helpers that add a scaled picture or a clipped opening to a machine and return the new node to
 * the caller.
 */
#include "Screens/Minigames/machineParts.h"

#include "Widget/parts.h"
#include "cocos2d/nodes/CCClippingNode.h"
#include "cocos2d/nodes/CCLayer.h"
#include "cocos2d/nodes/CCSprite.h"

namespace vorlane {

CCSprite* addPart(CCNode* machine, const std::string& frame, float scale, const CCPoint& anchor) {
    CCSprite* part = addSprite(machine, frame);
    part->setScale(scale);
    part->setAnchorPoint(anchor);
    return part;
}

CCClippingNode* addWindow(CCNode* machine, const CCSize& size, float y) {
    CCLayerColor* opening = CCLayerColor::create({255, 255, 255, 255}, size.width, size.height);
    // A colour layer starts at its lower left corner; an opening of 200 by 100 is moved by -100
    // and -50 to centre it.
    opening->setPosition(-size.width / 2, -size.height / 2);
    CCClippingNode* window = CCClippingNode::create(opening);
    window->setPositionY(y);
    machine->addChild(window);
    return window;
}

}  // namespace vorlane
