/*
 * Counts the time without a find and then lets a copy of an item wiggle above the scene while the
 * item itself is hidden. The chosen item is kept, so the same one wiggles again after each repeat
 * delay, until restart drops it. A copy exists just as long as a wiggle lasts, and update waits
 * for it to go.
 */
#include "Screens/Stage/IdleHelp.h"

#include "Effect/pulse.h"
#include "Screens/Stage/HOItem.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

constexpr int kTop = 9999;

CCSequence* createHop() {
    // The moves add up to 0 (6 - 10 + 4), so the copy lands where the item is.
    return CCSequence::create(CCEaseSineIn::create(CCMoveBy::create(0.7f, {0, 6})), CCEaseSineOut::create(CCMoveBy::create(0.1f, {0, -10})),
                              CCEaseSineOut::create(CCMoveBy::create(0.1f, {0, 4})));
}

CCSequence* createSquash() {
    return CCSequence::create(CCEaseSineIn::create(CCScaleTo::create(0.1f, 1.1f, 0.9f)), CCEaseSineOut::create(CCScaleTo::create(0.1f, 1)));
}

}  // namespace

IdleHelp* IdleHelp::create(const Delays& delays, std::function<HOItem*()> chooseItem, const std::string& animationFolder) {
    auto* help = autoreleased(new IdleHelp);
    help->_delays = delays;
    help->_chooseItem = std::move(chooseItem);
    help->_animationFolder = animationFolder;
    return help;
}

void IdleHelp::setEnabled(bool on) {
    _isEnabled = on;
    restart();
}

void IdleHelp::restart() {
    // Before _item is dropped, as a wiggle cut short has to show the item again.
    _endWiggle();
    _item = nullptr;
}

void IdleHelp::update(float dt) {
    if (!_isEnabled || _copy) return;
    _idleTime += dt;
    if (_idleTime < (_item ? _delays.repeat : _delays.first)) return;
    // May find none; the time isn't reset then, so the next update asks again.
    if (!_item) _item = _chooseItem();
    if (_item) _wiggle();
}

void IdleHelp::_wiggle() {
    _copy = _item->createCopy();
    _copy->addTo(_item->getNode()->getParent(), kTop, _animationFolder);
    _copy->setFrame(_item->getCurrentFrame());
    CCNodeRGBA* node = _copy->getNode();
    CCActionInterval* trembling = createTrembling();
    // Hop and squash are timed from here to end together, 0.1 seconds after the trembling. If that
    // takes 2 seconds, end is 2.1: the hop runs from 1.3 to 2.2, the squash from 2.0 to 2.2.
    const float end = 0.1f + trembling->getDuration();
    node->setOpacity(0);
    // The item disappears only when the copy is fully there, and returns before the copy fades, so
    // there is no gap to be seen.
    node->runAction(
        CCSequence::create(CCFadeIn::create(0.1f), CCCallFunc::create([this](CCNode*) { _item->getNode()->setVisible(false); }), trembling));
    node->runAction(CCSequence::create(CCDelayTime::create(end - 0.8f), createHop()));
    node->runAction(CCSequence::create(CCDelayTime::create(end - 0.1f), createSquash(),
                                       CCCallFunc::create([this](CCNode*) { _item->getNode()->setVisible(true); }), CCFadeOut::create(0.1f),
                                       CCCallFunc::create([this](CCNode*) { _endWiggle(); })));
}

void IdleHelp::_endWiggle() {
    // Reset even without a copy, since restart counts on it.
    _idleTime = 0;
    if (!_copy) return;
    _item->getNode()->setVisible(true);
    _copy->getNode()->removeFromParent();
    _copy = nullptr;
}

}  // namespace vorlane
