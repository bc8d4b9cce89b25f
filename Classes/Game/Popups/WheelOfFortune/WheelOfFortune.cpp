/*
 * Turns a wheel of prizes at a steady speed until stopAt names a slot, then brakes it to rest
 * there and calls back. update does the work by _state: Turning adds to _angle, Stopping leaves it
 * to _brake, Still does nothing. _angle is in degrees and runs on past 360. After the stop
 * takeIcon and fadeOut clear the stage for the prize.
 */
#include "Popups/WheelOfFortune/WheelOfFortune.h"

#include <algorithm>
#include <cmath>

#include "Effect/QBDrawNode.h"
#include "Popups/DailySpin/DailySpinSlice.h"
#include "Popups/DailySpin/PrizeWheel.h"
#include "Util/utils.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

constexpr float kSpeed = 210;  // degrees a second

}  // namespace

WheelOfFortune* WheelOfFortune::create(const std::vector<std::string>& items, bool isOff) {
    auto* wheel = autoreleased(new WheelOfFortune);
    std::vector<RewardItemData> prizes;
    for (const std::string& item : items) prizes.push_back({item});
    // Half a slot: 30 degrees for six items. The list must not be empty, since its size divides.
    wheel->addChild(wheel->_wheel = PrizeWheel::create(prizes, false, 180 / static_cast<float>(items.size()), "common/ui_mouseover"));
    addSprite(wheel, "dailyspin_hub");
    // One that is off returns before it is scheduled and stays Still, so stopAt ignores it and
    // never calls back.
    if (isOff) {
        wheel->_wheel->hidePointer();
        QBDrawNode* veil = QBDrawNode::create();
        veil->drawSectorAt(CCPointZero, 80, PrizeWheel::kRadius + 4, {0, 0.18f, 0.33f, 0.75f}, 0, 360);
        wheel->addChild(veil);
        addSprite(wheel, "spinthewheel_sign_off")->setScale(1.6f);
        return wheel;
    }
    wheel->_wheel->setLampsRunning(true);
    wheel->_state = State::Turning;
    wheel->scheduleUpdate();
    return wheel;
}

// --- turning

// It stops well inside the slot, or right behind its last peg, which then holds the pointer back.
void WheelOfFortune::stopAt(int slot, std::function<void()> stopped) {
    constexpr float kInside = 19, kBehind = 4, kShortest = 300;
    // A second call is ignored, together with its callback.
    if (_state != State::Turning) return;
    _state = State::Stopping;
    _stopped = std::move(stopped);
    const float slotStart = 360 - static_cast<float>(slot + 1) * _wheel->getStep();
    // With steps of 45, slot 2 spans 225 to 270 of a round. From an angle of 800 the goal is 720 +
    // 225 + 19 = 964, or 994 for the place behind the peg. Both are nearer than 300 degrees, so a
    // round is added: 1324 or 1354.
    float target = std::floor(_angle / 360) * 360 + slotStart + (utils::randomInt(0, 100) > 50 ? _wheel->getStep() + kBehind : kInside);
    while (target - _angle < kShortest) target += 360;
    _brakeStart = _angle;
    _brakeWay = target - _angle;
    _brakeTime = 0;
}

void WheelOfFortune::update(float dt) {
    if (_state == State::Still) return;
    if (_state == State::Turning) _angle += kSpeed * dt;
    else _brake(dt);
    _wheel->turnTo(_angle);
    if (_state == State::Stopping && _angle >= _brakeStart + _brakeWay) _rest();
}

// Evenly, from the full speed on.
void WheelOfFortune::_brake(float dt) {
    // Even braking halves the mean speed, so a way of 524 degrees takes about 5 seconds and begins
    // at just kSpeed, without a jerk.
    const float duration = 2 * _brakeWay / kSpeed;
    // Held at the duration, so that left ends at exactly 0 and the angle on the goal that update
    // waits for.
    _brakeTime = std::min(_brakeTime + dt, duration);
    const float left = 1 - _brakeTime / duration;
    _angle = _brakeStart + _brakeWay * (1 - left * left);
}

void WheelOfFortune::_rest() {
    // The callback may let go of the wheel, which has to outlive the call.
    const RefPtr<WheelOfFortune> self(this);
    _state = State::Still;
    _stopped();
}

// As one picture: its fields can't fade by themselves.
void WheelOfFortune::fadeOut() {
    constexpr float kReach = 680;  // of the pointer, too
    const CCPoint place = getPosition();
    // The picture is taken in the parent's measure: at a scale of 0.72 it is 979 wide.
    const float size = 2 * kReach * getScale();
    CCSprite* picture = utils::renderNodeRectToSprite(this, {-size / 2, -size / 2, size, size});
    setPosition(place);
    setVisible(false);
    if (!picture) return;
    // A rendered texture is upside down.
    picture->setFlipY(true);
    picture->setPosition(place);
    picture->runAction(CCSequence::create(CCFadeOut::create(0.5f), CCRemoveSelf::create()));
    getParent()->addChild(picture, getZOrder());
}

CCSprite* WheelOfFortune::takeIcon(int slot) {
    DailySpinSlice* slice = _wheel->getSlice(slot);
    CCSprite* icon = slice->createIcon();
    const CCPoint place = slice->convertToWorldSpace(icon->getPosition());
    slice->getIcon()->setVisible(false);
    // Brought between -180 and 180: 1369 becomes -71, the short way back to upright.
    icon->setRotation(std::remainder(slice->getRotation() + _angle, 360.0f));
    icon->setPosition(getParent()->convertToNodeSpace(place));
    // The icon leaves the scaled wheel for its parent, so it takes the wheel's scale along.
    icon->setScale(icon->getScale() * getScale());
    getParent()->addChild(icon, getZOrder() + 1);
    return icon;
}

}  // namespace vorlane
