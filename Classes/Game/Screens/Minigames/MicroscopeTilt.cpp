/*
 * Fits the tilt pause to its screen by stretching the grill from above the window's top and
 * lowering the countdown digit.
 */
#include "Screens/Minigames/MicroscopeTilt.h"

#include <cmath>

#include "Widget/parts.h"
#include "cocos2d/nodes/CCSprite.h"

namespace vorlane {

MicroscopeTilt* MicroscopeTilt::create() {
    auto* tilt = autoreleased(new MicroscopeTilt);
    return tilt->init() ? tilt : nullptr;
}

bool MicroscopeTilt::init() {
    constexpr float kHigher = 100;
    if (!Tilt::init()) return false;
    CCSprite* grill = getGrill();
    if (!grill) return true;
    const float top = getWindowSize().height + kHigher;
    grill->setScaleY(std::floor(top) / grill->getContentSize().height);
    grill->setPosition(0, top);
    return true;
}

void MicroscopeTilt::showCountdown() {
    constexpr float kLower = 175;
    Tilt::showCountdown();
    // The shift starts from wherever the base call has left the digit, so that call has to come
    // first.
    if (CCSprite* digit = getDigit()) digit->setPositionY(digit->getPositionY() - kLower);
}

}  // namespace vorlane
