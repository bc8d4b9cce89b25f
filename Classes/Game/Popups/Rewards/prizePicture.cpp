/*
 * Puts a shine, a prize and a star emitter into the middle of an illustration, in that order. Each
 * part is skipped if it can't be created, so a null result means only that the prize is missing:
 * shine and stars may still be there.
 */
#include "Popups/Rewards/prizePicture.h"

#include "Effect/ShineParticleEmitter.h"
#include "Popup/ComposedPopupElements.h"
#include "Util/utils.h"
#include "Widget/AssetManager.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

CCSprite* addPrizePicture(ComposedPopupIllustration* illustration, const std::string& frame) {
    constexpr float kSize = 280;
    constexpr int kReach = 200;
    AssetManager* assets = AssetManager::getInstance();
    if (CCSprite* shine = assets->createSprite("sqreward_shine")) {
        shine->setScale(2.5f);
        shine->runAction(CCRepeatForever::create(CCRotateBy::create(5, 360)));
        illustration->addNode(shine, CCPointZero, 0, false);
    }
    CCSprite* prize = assets->createSprite(frame);
    if (prize) {
        // The prize is fitted into a square of 280, so frames of different sizes look alike.
        prize->setScale(utils::getNodeFitScale(prize, CCSize(kSize, kSize)));
        illustration->addNode(prize, CCPointZero, 0, false);
    }
    const std::string art = utils::getPvrPath("data/app/ui/popup/sqreward/sqreward_popup");
    if (auto* stars = ShineParticleEmitter::create(art, "sqreward_particle_star", kReach, kReach, 0.3f, 1)) {
        stars->start();
        illustration->addNode(stars, CCPointZero, 0, false);
    }
    return prize;
}

}  // namespace vorlane
