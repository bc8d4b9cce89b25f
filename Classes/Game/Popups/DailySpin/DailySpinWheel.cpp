/*
 * Lets the player turn a prize wheel by swipe or button and reports when it has come to rest. Both
 * inputs become a push, from which _turn plans a course to the prize set before; update then moves
 * the wheel along it frame by frame, and _stop settles it on the slice. The prize must therefore
 * be set before the turn starts, as later changes don't alter the course. Each turn disables the
 * wheel, and the owner has to enable it again. While it is enabled and idle, hints appear.
 */
#include "Popups/DailySpin/DailySpinWheel.h"

#include "Effect/pulse.h"
#include "Popups/DailySpin/DailySpinSlice.h"
#include "Popups/DailySpin/PrizeWheel.h"
#include "Popups/DailySpin/WheelPointer.h"
#include "Sound/SoundManager.h"
#include "Text/TextManager.h"
#include "Util/utils.h"
#include "Widget/ControlButton.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

// The lower number is asked first, so the button gets its touches before the layer that listens
// for swipes over the same place.
constexpr int kTouchPriority = -11, kButtonPriority = -12;
constexpr float kSwipeHintTime = 0.7f, kWobbleTime = 6.7f;  // seconds without a touch
constexpr CCPoint kFingerStart{243, 420.9f}, kFingerEnd{484.2f, 42.4f};

}  // namespace

DailySpinWheel* DailySpinWheel::create(const std::vector<RewardItemData>& prizes, std::function<void()> stopped) {
    // The angle of a slice is 360 divided by their number, so there must be at least one.
    if (prizes.empty()) return nullptr;
    auto* wheel = autoreleased(new DailySpinWheel(std::move(stopped)));
    wheel->addChild(wheel->_wheel = PrizeWheel::create(prizes, true, 0, "common/ui_button"));
    wheel->_buildButton();
    wheel->_buildSwipeHint();
    SimpleLayer* touches = SimpleLayer::create("", false);
    touches->setDelegate(wheel);
    touches->setTouchPriority(kTouchPriority);
    touches->setTouchEnabled(true);
    wheel->addChild(touches);
    wheel->scheduleUpdate();
    return wheel;
}

// --- building

void DailySpinWheel::_buildButton() {
    _button = ControlButton::createWithFrame("dailyspin_roulette", this, &DailySpinWheel::_onButton);
    _button->setTouchPriority(kButtonPriority);
    _button->setPressZoom(true, 0.9f);
    _button->setPreferredSize(_button->getContentSize());
    _button->setContentFitRatio(0.66f, 0.6f);
    // Stays blocked and hidden until setEnabled(true) brings it in.
    _button->setInteractionBlocked(true);
    _button->setTitle(TextManager::getText("DailySpinButtonTxt"), 0, 84);
    _button->fitContent();
    _button->setVisible(false);
    addChild(_button);
}

void DailySpinWheel::_showButton() {
    _button->showContent();
    // After a turn the button is still there and only lacks its content, so it pops in just the
    // first time.
    if (_button->isVisible()) return;
    _button->setVisible(true);
    _button->setScale(0);
    _button->runAction(CCEaseBackOut::create(CCScaleTo::create(0.3f, 1)));
    SoundManager::getInstance()->playEffect("case/cse_transitionfx3");
}

void DailySpinWheel::_buildSwipeHint() {
    _swipeHint = addGroup(this);
    _swipeHint->setVisible(false);
    _arrow = addSprite(_swipeHint, "dailyspin_arrow", {446.8f, 365.7f});
    _arrow->setRotation(10);
    _finger = addSprite(_swipeHint, "dailyspin_finger", kFingerStart);
    _finger->setAnchorPoint({0.2f, 1});
    _finger->setScale(1.5f);
}

// --- who may turn it

void DailySpinWheel::setEnabled(bool enabled) {
    _enabled = enabled;
    // Hints start anew with each change, so the waiting time counts from the moment the wheel was
    // enabled.
    _idleTime = 0;
    _hasWobbled = false;
    _button->setInteractionBlocked(!enabled);
    if (enabled) _showButton();
    else _showSwipeHint(false);
}

void DailySpinWheel::turnOff() {
    setEnabled(false);
    _button->setVisible(true);
    _button->hideContent();
    _button->setEnabled(false);
}

bool DailySpinWheel::layerTouchBegan(Layer*, CCTouch* touch, CCEvent*) {
    if (!_enabled || _turning) return false;
    _touchBegin = convertTouchToNodeSpace(touch);
    _touchTime = utils::currentTimeMillis();
    // Touches outside the rim are left to others. The point is kept in this node's space, which
    // doesn't turn with the disc, so start and end of a swipe can be compared.
    return _touchBegin.getLength() <= PrizeWheel::kRadius;
}

void DailySpinWheel::layerTouchEnded(Layer*, CCTouch* touch, CCEvent*) {
    const WheelPush push = WheelPush::bySwipe(_touchBegin, convertTouchToNodeSpace(touch), utils::currentTimeMillis() - _touchTime);
    if (push.isStrongEnough()) _turn(push);
}

void DailySpinWheel::_onButton() { _turn(WheelPush::byTap()); }

// --- turning

bool DailySpinWheel::setPrize(int index) {
    const bool exists = index >= 0 && index < _wheel->getCount();
    // An unknown index leaves the former prize in place, which is slice 0, the jackpot, if none
    // was ever set.
    if (exists) _prize = index;
    return exists;
}

DailySpinSlice* DailySpinWheel::getPrizeSlice() const { return _wheel->getSlice(_prize); }

void DailySpinWheel::_turn(const WheelPush& push) {
    if (_turning || !_enabled) return;
    setEnabled(false);
    _button->hideContent();  // the prize comes to lie on it
    _turning = true;
    _elapsed = 0;
    // The coin toss only picks the way of ending: short of the middle of the slice, or past its
    // edge and back. The prize is the same.
    _course = WheelTurn(push, _wheel->getAngle(), _prize, _wheel->getCount(), utils::randomInt(0, 1) != 0);
    _wheel->setLampsRunning(true);
    // A pop-in or trembling that is cut off would leave the button tilted or at the wrong size.
    _button->stopAllActions();
    _button->setRotation(0);
    _button->setScale(1);
}

void DailySpinWheel::update(float dt) {
    if (_turning) _updateTurn(dt);
    else if (_enabled) _updateHints(dt);
}

void DailySpinWheel::_updateTurn(float dt) {
    // _turning stays true while the wheel settles, until _onRested. Without this check each frame
    // in between would set the angle against the swing back and call _stop again.
    if (_course.isOver(_elapsed)) return;
    _elapsed += dt;
    _wheel->turnTo(_course.getAngle(_elapsed), _course.isCounterClockwise());
    if (_course.isOver(_elapsed)) _stop();
}

// Where it has overshot its slice, the pointer pushes it back.
void DailySpinWheel::_stop() {
    // PrizeWheel::swingBack goes on by another 0.7 of this, so the wheel returns 11.9 degrees in
    // all. With ten slices it has overshot the middle by about 24, which is 6 past the edge at 18,
    // and comes to lie about 12 from the middle.
    constexpr float kBack = 7;
    if (_course.stopsShort()) {
        _wheel->getPointer()->swingBack(0.1f);
        utils::callAfterDelay(this, &DailySpinWheel::_onRested, 0.2f);
        return;
    }
    _wheel->swingBack(_course.isCounterClockwise() ? kBack : -kBack);
    runAction(CCSequence::create(CCDelayTime::create(0.7f), CCCallFunc::create([](CCNode*) {
                                     SoundManager::getInstance()->playEffectWithParams("case/cse_transitionfx1", false, 1, 0, 0.3f);
                                 })));
    // The swing back takes 0.7 + 1 seconds, so the end is reported just after it.
    utils::callAfterDelay(this, &DailySpinWheel::_onRested, 1.8f);
}

void DailySpinWheel::_onRested() {
    // Cleared before the callback, so that the owner may already enable the wheel for another turn
    // there.
    _turning = false;
    _wheel->setLampsRunning(false);
    _stopped();
}

// --- hints for who doesn't turn it

void DailySpinWheel::_updateHints(float dt) {
    _idleTime += dt;
    if (_idleTime > kSwipeHintTime && !_swipeHint->isVisible()) _showSwipeHint(true);
    if (_idleTime < kWobbleTime || _hasWobbled) return;
    _hasWobbled = true;
    _button->runAction(createTrembling());
    SoundManager::getInstance()->playEffect("bonus/bns_timeclockend");
}

// A finger draws the wheel down, beside an arrow.
void DailySpinWheel::_showSwipeHint(bool visible) {
    if (_swipeHint->isVisible() == visible) return;
    _swipeHint->setVisible(visible);
    for (CCSprite* part : {_arrow, _finger}) {
        part->stopAllActions();
        part->setOpacity(0);
    }
    if (!visible) return;
    _finger->setPosition(kFingerStart);
    _arrow->runAction(CCFadeTo::create(0.1f, 255));
    const CCPoint bend = utils::getArcControlPoint(kFingerStart, kFingerEnd, -1, 0.5f);
    // One round takes 3.1 seconds. The curve starts wherever the finger is, so it has to be put
    // back to its start while it is faded out.
    _finger->runAction(CCRepeatForever::create(
        CCSequence::create(CCFadeIn::create(0.1f), CCEaseIn::create(CCBezierTo::create(0.6f, bend, bend, kFingerEnd), 2.3f),
                           CCDelayTime::create(0.7f), CCFadeOut::create(0.2f), CCPlace::create(kFingerStart), CCDelayTime::create(1.5f))));
}

}  // namespace vorlane
