#include "Screens/Minigames/machineParts.h"

#include "Widget/AssetManager.h"
#include "cocos2d/nodes/CCClippingNode.h"
#include "cocos2d/nodes/CCLayer.h"
#include "cocos2d/nodes/CCSprite.h"

namespace vorlane {

CCSprite* addPart(CCNode* machine, const std::string& frame, float scale, const CCPoint& anchor) {
    CCSprite* part = AssetManager::getInstance()->createSprite(frame);
    if (!part) part = CCSprite::create();
    part->setScale(scale);
    part->setAnchorPoint(anchor);
    machine->addChild(part);
    return part;
}

CCClippingNode* addWindow(CCNode* machine, const CCSize& size, float y) {
    CCLayerColor* opening = CCLayerColor::create({255, 255, 255, 255}, size.width, size.height);
    opening->setPosition(-size.width / 2, -size.height / 2);
    CCClippingNode* window = CCClippingNode::create(opening);
    window->setPositionY(y);
    machine->addChild(window);
    return window;
}

}  // namespace vorlane
