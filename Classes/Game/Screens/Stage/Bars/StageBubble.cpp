/*
 * Pops a speech bubble open from its tip, holds it for a moment and takes the node off its parent.
 * Showing puts the stretches, the wait and the call that hides it into one sequence on the bubble
 * picture, so the actions of that picture decide how long the node stays. The text is a sibling of
 * the picture with its own actions, so the uneven stretches don't distort it.
 */
#include "Screens/Stage/Bars/StageBubble.h"

#include "Font/Textfield.h"
#include "Widget/parts.h"
#include "cocos2d/actions/CCColorActions.h"
#include "cocos2d/actions/CCComposedActions.h"
#include "cocos2d/actions/CCEaseActions.h"
#include "cocos2d/actions/CCInstantActions.h"
#include "cocos2d/actions/CCMotionActions.h"
#include "cocos2d/nodes/CCSprite.h"

namespace vorlane {

namespace {

constexpr CCPoint kTip{0.95f, 0.1f};
constexpr CCPoint kTextPlace{0.5f, 0.58f};  // in the bubble

CCActionInterval* stretchTo(float time, float x, float y) { return CCEaseOut::create(CCScaleTo::create(time, x, y), 1); }
CCActionInterval* fidgetBy(float time, float delta) { return CCMoveBy::create(time, CCPoint(delta, delta)); }

}  // namespace

StageBubble* StageBubble::create() {
    auto* bubble = autoreleased(new StageBubble);
    bubble->_bubble = addSprite(bubble, "hintpanel_bubble");
    bubble->_bubble->setAnchorPoint(kTip);
    return bubble;
}

void StageBubble::show(const std::string& text) {
    // This also cancels a hide that is under way, with its removal, so a bubble still on its
    // parent can be shown again.
    _bubble->stopAllActions();
    _bubble->setOpacity(255);
    _bubble->setScale(0);
    _bubble->runAction(CCSequence::create(stretchTo(0.18f, 0.66f, 1.65f), stretchTo(0.09f, 1.54f, 0.88f), stretchTo(0.072f, 0.99f, 1.32f),
                                          stretchTo(0.072f, 1.32f, 1.265f), stretchTo(0.27f, 1.1f, 1.1f), CCDelayTime::create(1.1f),
                                          CCCallFunc::create(this, &StageBubble::hide)));
    _showText(text);
}

void StageBubble::_showText(const std::string& text) {
    if (_text) _text->removeFromParent();
    _text = nullptr;
    if (text.empty()) return;
    _text = Textfield::create(text, TextStyle(), TextStroke(3));
    // 1.1 is the scale at which the stretches end, so the text is fitted to the bubble at rest.
    const CCSize bubble = _bubble->getContentSize() * 1.1f;
    _text->fitInto(CCSize(bubble.width * 0.8f, bubble.height * 0.6f), 1.35f);
    const float scale = _text->getScale();
    // The tip is the node's origin: the text goes 0.45 widths to its left and 0.48 heights above
    // it.
    const CCPoint place((kTextPlace.x - kTip.x) * bubble.width, (kTextPlace.y - kTip.y) * bubble.height);
    _text->setRotation(-10);
    _text->setPosition(place);
    _text->setScale(0);
    addChild(_text, 1);
    _text->runAction(CCScaleTo::create(0.27f, scale));
    // The moves add up to zero (-10 + 16 - 12 + 6), so the text ends at its place.
    _text->runAction(CCSequence::create(fidgetBy(0.18f, -10), fidgetBy(0.09f, 16), fidgetBy(0.072f, -12), fidgetBy(0.072f, 6)));
}

void StageBubble::hide() {
    // Made anew for each node, as one action can't run on two.
    const auto vanish = [] { return CCSpawn::create(CCScaleTo::create(0.2f, 0), CCFadeOut::create(0.2f)); };
    if (_text) _text->runAction(vanish());
    _bubble->stopAllActions();
    _bubble->runAction(CCSequence::create(vanish(), CCCallFunc::create([this](CCNode*) { removeFromParent(); })));
}

}  // namespace vorlane
