#pragma once

#include <functional>
#include <string>
#include <vector>

#include "cocos2d/nodes/CCNode.h"
#include "vorlane.h"

namespace vorlane {

class PrizeWheel;

// The wheel behind a reward link. It turns by itself until it is told where to stop. One that is off stands still.
class WheelOfFortune : public CCNode {
public:
    static WheelOfFortune* create(const std::vector<std::string>& items, bool isOff);

    void stopAt(int slot, std::function<void()> stopped);
    CCSprite* takeIcon(int slot);  // off the wheel, at its place in the wheel's parent
    void fadeOut();
    void update(float dt) override;

private:
    enum class State { Still, Turning, Stopping };

    void _brake(float dt);
    void _rest();

    PrizeWheel* _wheel = nullptr;
    State _state = State::Still;
    float _angle = 0;
    float _brakeStart = 0, _brakeWay = 0, _brakeTime = 0;
    std::function<void()> _stopped;
};

}  // namespace vorlane
