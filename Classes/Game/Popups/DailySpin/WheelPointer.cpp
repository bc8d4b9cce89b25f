#include "Popups/DailySpin/WheelPointer.h"

#include <algorithm>
#include <cmath>

#include "Sound/SoundManager.h"
#include "cocos2d/actions/CCMotionActions.h"

namespace vorlane {

namespace {

constexpr int kSwingBack = 42;  // tag
// Degrees of the wheel: from where a peg touches the pointer, how long it pushes, and when it slips through.
constexpr float kTouch = 4.8f, kPush = 10.8f, kSlip = 18;
constexpr float kLean = 4;  // of the pointer for each degree of the wheel

}  // namespace

WheelPointer* WheelPointer::create(const std::string& frame, const std::string& clickSound) {
    auto* pointer = autoreleased(new WheelPointer);
    if (!pointer->initWithSpriteFrameName(frame)) pointer->init();
    pointer->_clickSound = clickSound;
    return pointer;
}

void WheelPointer::follow(float turned, float step, bool counterClockwise) {
    const bool isSwinging = getActionByTag(kSwingBack) != nullptr;
    const float way = std::fmod(turned + kTouch, step);
    if (way >= kSlip) {
        if (!isSwinging && getRotation() != 0) swingBack(0.1f);
        return;
    }
    if (isSwinging || getRotation() == 0) SoundManager::getInstance()->playEffect(_clickSound);
    stopActionByTag(kSwingBack);
    setRotation(std::min(way, kPush) * (counterClockwise ? kLean : -kLean));
}

void WheelPointer::swingBack(float duration) {
    stopActionByTag(kSwingBack);
    CCAction* swing = CCRotateTo::create(duration, 0);
    swing->setTag(kSwingBack);
    runAction(swing);
}

}  // namespace vorlane
