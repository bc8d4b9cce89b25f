/*
 * Fades a node in or out, with one tag for each direction, so that a repeated call does not
 * restart a running fade and a reversed one stops its opposite.
 */
#include "Screens/Map/zoomFade.h"

#include "cocos2d/cocos2d.h"

namespace vorlane {

void fadeForZoom(CCNodeRGBA* node, bool shown, float duration) {
    enum { kFadeIn = 171, kFadeOut = 186 };  // tags
    const GLubyte opacity = shown ? 255 : 0;
    if (duration <= 0) {
        node->stopActionByTag(kFadeIn);
        node->stopActionByTag(kFadeOut);
        node->setOpacity(opacity);
        node->setVisible(shown);
        return;
    }
    if (node->getActionByTag(shown ? kFadeIn : kFadeOut) || node->getOpacity() == opacity) return;
    node->stopActionByTag(shown ? kFadeOut : kFadeIn);
    if (shown) node->setVisible(true);
    CCAction* fade = CCFadeTo::create(duration, opacity);
    // Hidden only after it has become transparent, while a fade in needs the node visible from the
    // start.
    CCAction* action = shown ? fade : CCSequence::create(fade, CCHide::create());
    action->setTag(shown ? kFadeIn : kFadeOut);
    node->runAction(action);
}

}  // namespace vorlane
