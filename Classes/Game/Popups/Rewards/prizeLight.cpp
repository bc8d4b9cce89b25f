/*
 * Adds a turning shine and a steady source of stars to an illustration. The source is an empty
 * node whose endless action adds a star to it every 0.3 seconds, and each star removes itself, so
 * their number stays small. A missing frame only leaves out its own part.
 */
#include "Popups/Rewards/prizeLight.h"

#include "Popup/ComposedPopupElements.h"
#include "Util/utils.h"
#include "Widget/AssetManager.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

void spawnStar(CCNode* stars, const std::string& frame, float reach) {
    CCSprite* star = AssetManager::getInstance()->createSprite(frame);
    if (!star) return;
    star->setPosition(utils::randomFloat(-reach, reach), utils::randomFloat(-reach, reach));
    star->setScale(utils::randomFloat(0.3f, 0.7f));
    star->runAction(CCRepeatForever::create(CCRotateBy::create(utils::randomFloat(1, 2), 360)));
    // The end of the fade removes the star, and its endless turning stops with it.
    star->runAction(CCSequence::create(CCFadeOut::create(utils::randomFloat(0.3f, 1)), CCRemoveSelf::create()));
    stars->addChild(star);
}

}  // namespace

void addPrizeLight(ComposedPopupIllustration* picture, const std::string& shineFrame, float shineScale, const std::string& starFrame, float reach) {
    if (CCSprite* shine = AssetManager::getInstance()->createSprite(shineFrame)) {
        shine->setScale(shineScale);
        shine->runAction(CCRepeatForever::create(CCRotateBy::create(5, 360)));
        picture->addNode(shine, CCPointZero, 0, false);
    }
    CCNode* stars = CCNode::create();
    // The frame name and reach are captured by value, since the action goes on long after this
    // function has returned.
    CCAction* spawn = CCCallFunc::create([=](CCNode* node) { spawnStar(node, starFrame, reach); });
    stars->runAction(CCRepeatForever::create(CCSequence::create(CCDelayTime::create(0.3f), spawn)));
    picture->addNode(stars, CCPointZero, 0, false);
}

}  // namespace vorlane
