/*
 * Plays a drag demonstration in a loop. Each round asks the callback for a start and an end, moves
 * the hand between them on a curve and finishes by calling the next round, so a target that has
 * moved meanwhile is picked up. A separate timer drops dots behind the hand, and the hand's
 * opacity is the only signal between the two.
 */
#include "Screens/Stage/DragHand.h"

#include "Util/utils.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

constexpr CCPoint kFingertip{0.2f, 0.9f};  // of the hand's picture
constexpr GLubyte kLoadOpacity = 210;

}  // namespace

DragHand* DragHand::create(std::function<Way()> findWay, CCSprite* load) {
    auto* hand = autoreleased(new DragHand);
    hand->_findWay = std::move(findWay);
    hand->_hand = addSprite(hand, "puzzle_hint_step1", CCPointZero, 1);
    hand->_hand->setAnchorPoint(kFingertip);
    hand->_hand->setOpacity(0);
    if (load) hand->_carry(load);
    hand->schedule(&DragHand::_dropDot, 0.1f);
    hand->_showWay();
    return hand;
}

void DragHand::_carry(CCSprite* load) {
    const CCSize size = _hand->getContentSize();
    load->setPosition(size.width * kFingertip.x, size.height * kFingertip.y);
    load->setOpacity(kLoadOpacity);
    // The load is the hand's child, so it follows the hand and must also fade with it.
    _hand->setCascadeOpacityEnabled(true);
    _hand->addChild(load, -1);
}

void DragHand::_showWay() {
    const auto [from, to] = _findWay();
    const CCPoint bend = utils::getArcControlPoint(from, to, from.x < to.x ? 1 : -1, 0.75f);
    _hand->runAction(CCSequence::create(CCPlace::create(from), CCFadeIn::create(0.3f), CCScaleTo::create(0.2f, 0.85f), CCScaleTo::create(0.2f, 1),
                                        CCEaseSineInOut::create(CCBezierTo::create(1, bend, bend, to)), CCDelayTime::create(0.4f),
                                        CCFadeOut::create(0.3f), CCDelayTime::create(0.5f), CCCallFunc::create(this, &DragHand::_showWay)));
}

// Marks the way behind the hand.
void DragHand::_dropDot(float) {
    // Only a fully visible hand leaves dots, none during its fades. One dot lasts 1.2 seconds and
    // the timer runs every 0.1, so about twelve are seen at once.
    if (_hand->getOpacity() < 255) return;
    CCSprite* dot = addSprite(this, "puzzle_hint_dot", _hand->getPosition());
    dot->setScale(0.1f);
    dot->runAction(CCSequence::create(CCScaleTo::create(0.2f, 1), CCDelayTime::create(0.8f), CCFadeOut::create(0.2f), CCRemoveSelf::create()));
}

}  // namespace vorlane
