#include "Screens/Case/Suspects/SuspectPortrait.h"

#include "Case/Case.h"
#include "Case/SuspectNode.h"
#include "Effect/NpcGAF.h"
#include "Util/utils.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

constexpr float kHeadTop = 22;      // of the film, above the hair
constexpr float kBodyLength = 420;  // below the bust

}  // namespace

SuspectPortrait* SuspectPortrait::create(SuspectNode* suspect) {
    auto* portrait = autoreleased(new SuspectPortrait);
    portrait->setCascadeOpacityEnabled(true);
    const Case* current = suspect->getCase();
    const bool isArrested = current->isInChargeChapter() && current->isKiller(suspect->getId());
    NpcGAF* film = NpcGAF::create(utils::resolveResourcePath(suspect->getViewResource(), ".gaf"), isArrested ? "siarrested" : "normal", "");
    if (CCSprite* bust = film->playExpression()) portrait->_build(bust);
    return portrait;
}

// Films end at the chest; the rest of the clothes continues their lowest line.
void SuspectPortrait::_build(CCSprite* bust) {
    const CCSize size = bust->getContentSize();
    _width = size.width;
    bust->setAnchorPoint({0.5f, 1});
    bust->setPosition(0, kHeadTop);
    CCSprite* body = CCSprite::createWithTexture(bust->getTexture(), CCRect(0, 1, size.width, 1));  // pictures of films stand upside down
    body->setAnchorPoint({0.5f, 1});
    body->setPosition(0, kHeadTop - size.height + 1);
    body->setScaleY(kBodyLength);
    addChild(body);
    addChild(bust);
}

float SuspectPortrait::getWidth() const { return _width * getScale(); }

}  // namespace vorlane
