/*
 * Finds the animation file of a character, tried first as an Npc of the city and then as a suspect
 * of the current case, and cuts a still picture of an Npc to a given size.
 */
#include "Case/characters.h"

#include "Case/Case.h"
#include "Case/CurrentCity.h"
#include "Case/Npc.h"
#include "Case/SuspectNode.h"
#include "Effect/NpcGAF.h"
#include "Effect/QBDrawNode.h"
#include "Util/utils.h"
#include "cocos2d/nodes/CCClippingNode.h"
#include "cocos2d/nodes/CCSprite.h"

namespace vorlane::utils {

std::string resolveGafPath(int characterId) {
    const CurrentCity* city = CurrentCity::getInstance();
    if (const Npc* npc = city->getNpc(characterId)) return city->getCityFolder() + "/" + npc->getResourcePath() + ".gaf";
    const Case* currentCase = city->getCurrentCase();
    const SuspectNode* suspect = currentCase ? currentCase->getSuspectNodeById(characterId) : nullptr;
    return suspect ? resolveResourcePath(suspect->getViewResource(), ".gaf") : "";
}

CCNode* createGafNode(const std::string& role, const CCSize& size, const std::string& mood, const CCPoint& position) {
    const Npc* npc = CurrentCity::getInstance()->getNpcByName(role);
    if (!npc || size.width <= 0 || size.height <= 0) return nullptr;
    CCSprite* still = NpcGAF::create(resolveGafPath(npc->getId()), mood, "")->playExpression();
    if (!still) return nullptr;
    still->setAnchorPoint(CCPointZero);
    still->setScale(getNodeFitScaleCapped(still, CCSize(size.width, 9999), 1));
    // This is measured after scaling, which goes by the width alone. A picture that is too tall
    // moves down, so that its top stays and its lower part is clipped: 300 high in a frame of 200,
    // with y at 0, it sits at -100 and its top meets the frame's.
    const float overhang = still->boundingBox().size.height - size.height;
    still->setPosition(position.x, position.y - (overhang > 0 ? overhang : 0));

    QBDrawNode* frame = QBDrawNode::create();
    frame->drawRect(CCRect(CCPointZero, size), {0, 0, 0, 1});
    CCClippingNode* node = CCClippingNode::create(frame);
    node->setContentSize(size);
    node->addChild(still);
    return node;
}

}  // namespace vorlane::utils
