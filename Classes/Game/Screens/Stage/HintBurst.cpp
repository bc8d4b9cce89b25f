/*
 * Moves a head along a curve and strews sparks behind it. The target is asked for anew in each
 * frame, so the flight still ends in the right place when the picture moves below it. update
 * drives it all: progress goes from 0 to 1, rings open shortly before the end, and onArrived is
 * called once. Afterwards the node lives on for the rings, which keep following the target.
 */
#include "Screens/Stage/HintBurst.h"

#include <algorithm>

#include "Util/utils.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

// A flight takes 1 / 1.4, about 0.7 seconds, however long the way is.
constexpr float kSpeed = 1.4f;      // flights a second
constexpr float kRingsFrom = 0.7f;  // of the flight
constexpr int kSparksPerFrame = 4;

}  // namespace

HintBurst* HintBurst::create(const CCPoint& from, std::function<CCPoint()> getTarget, std::function<void()> onArrived) {
    auto* burst = autoreleased(new HintBurst);
    burst->_start = from;
    burst->_getTarget = std::move(getTarget);
    burst->_onArrived = std::move(onArrived);
    burst->_addHead();
    burst->scheduleUpdate();
    return burst;
}

void HintBurst::_addHead() {
    _head = addSprite(this, "hintpanel_roundedburst", _start, 1);
    _head->setOpacity(0);
    _head->setScale(0.2f);
    _head->runAction(CCSpawn::create(CCFadeIn::create(0.2f), CCScaleTo::create(0.2f, 1)));
}

void HintBurst::update(float dt) {
    const CCPoint target = _getTarget();
    if (_rings) _rings->setPosition(target);
    // After the flight only the rings are moved; this also keeps _arrive from running twice.
    if (!isFlying()) return;
    // Cut off at 1, so the head ends exactly on the target and isFlying turns false.
    _progress = std::min(_progress + dt * kSpeed, 1.0f);
    // The curve bends the other way for targets in the right quarter of the window: from x = 750
    // on if it is 1000 wide.
    const int side = target.x < getWindowSize().width * 0.75f ? 1 : -1;
    const CCPoint place = utils::quadBezierPoint(_start, target, utils::getArcControlPoint(_start, target, side, 0.75f), _progress);
    _head->setPosition(place);
    _addSparks(place);
    if (_progress > kRingsFrom && !_rings) _addRings();
    if (!isFlying()) _arrive();
}

void HintBurst::_addSparks(const CCPoint& place) {
    for (int i = 0; i < kSparksPerFrame; ++i) {
        // Children of this node and not of the head, so they stay behind as a trail. Each one
        // removes itself after 0.3 to 0.6 seconds, which also ends its endless turning.
        CCSprite* spark = addSprite(this, "hintpanel_particle_star", place + CCPoint(utils::randomFloat(-30, 30), utils::randomFloat(-30, 30)));
        spark->setScale(utils::randomFloat(0.85f, 1.3f));
        spark->runAction(CCRepeatForever::create(CCRotateBy::create(utils::randomFloat(0.7f, 1.5f), 360)));
        spark->runAction(CCSequence::create(CCFadeOut::create(utils::randomFloat(0.3f, 0.6f)), CCRemoveSelf::create()));
    }
}

void HintBurst::_addRings() {
    _rings = utils::loadCCBI("data/app/ui/common", "hint_anim_ripples.ccbi", "Default Timeline");
    if (!_rings) return;
    _rings->setScale(2);
    _rings->setPosition(_getTarget());
    addChild(_rings);
}

void HintBurst::_arrive() {
    // The head fades for another half second, while the callback already runs.
    _head->runAction(CCSequence::create(CCSpawn::create(CCScaleTo::create(0.5f, 0.4f), CCFadeOut::create(0.5f)), CCRemoveSelf::create()));
    if (_onArrived) _onArrived();
}

}  // namespace vorlane
