/*
 * Builds one action sequence on a new sprite: wait unseen, fly and turn for 0.7 seconds, call
 * back, disappear. The sprite belongs to the layer, so clearing the layer ends the flight.
 */
#include "Screens/StageOver/flyingPicture.h"

#include "Util/utils.h"
#include "Widget/parts.h"
#include "cocos2d/actions/CCComposedActions.h"
#include "cocos2d/actions/CCEaseActions.h"
#include "cocos2d/actions/CCInstantActions.h"
#include "cocos2d/actions/CCMotionActions.h"
#include "cocos2d/nodes/CCSprite.h"

namespace vorlane {

void addFlyingPicture(CCNode* layer, const std::string& frame, const CCPoint& from, const CCPoint& to, float delay,
                      const std::function<void()>& onArrived) {
    constexpr float kTime = 0.7f;
    // The side of the bend changes with the horizontal direction; a target straight above or below
    // is treated like one to the left.
    const CCPoint bend = utils::getArcControlPoint(from, to, to.x > from.x ? -1 : 1, 0.5f);
    CCSprite* picture = addSprite(layer, frame, from);
    picture->setVisible(false);
    picture->runAction(
        CCSequence::create(CCDelayTime::create(delay), CCShow::create(),
                           CCSpawn::create(CCEaseSineInOut::create(CCBezierTo::create(kTime, bend, bend, to)), CCRotateBy::create(kTime, 360)),
                           CCCallFunc::create([onArrived](CCNode*) { onArrived(); }), CCRemoveSelf::create()));
}

}  // namespace vorlane
