#pragma once

#include <string>

#include "cocos2d/nodes/CCSprite.h"
#include "vorlane.h"

namespace vorlane {

// The pointer above a wheel. Each peg that passes pushes it aside with a click.
class WheelPointer : public CCSprite {
public:
    static WheelPointer* create(const std::string& frame, const std::string& clickSound);

    // How far the wheel has turned since some peg stood under the pointer, and the way from one peg to the next, both in degrees and above 0.
    void follow(float turned, float step, bool counterClockwise);
    void swingBack(float duration);

private:
    std::string _clickSound;
};

}  // namespace vorlane
