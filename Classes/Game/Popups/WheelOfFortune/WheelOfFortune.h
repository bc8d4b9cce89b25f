#pragma once

#include <functional>
#include <string>
#include <vector>

#include "cocos2d/nodes/CCNode.h"
#include "vorlane.h"

namespace vorlane {

class WheelPointer;

// The wheel behind a reward link. It turns by itself until it is told where to stop. One that is off has no pointer and stands still.
class WheelOfFortune : public CCNode {
public:
    static WheelOfFortune* create(const std::vector<std::string>& items, bool isOff);
    static CCSprite* createIcon(const std::string& item, int cardId = 0);  // without a card its back

    void stopAt(int slot, std::function<void()> stopped);
    CCSprite* takeIcon(int slot);  // off the wheel, at its place in the wheel's parent
    void update(float dt) override;

private:
    enum class State { Still, Turning, Stopping };

    void _buildGround();
    void _buildSlots(const std::vector<std::string>& items);
    void _buildOffSign();
    void _brake(float dt);
    void _rest();

    State _state = State::Still;
    float _step = 0;  // degrees of a slot
    float _angle = 0;
    float _brakeStart = 0, _brakeWay = 0, _brakeTime = 0;
    std::function<void()> _stopped;

    CCNode* _rotor = nullptr;
    std::vector<CCSprite*> _icons;
    WheelPointer* _pointer = nullptr;
};

}  // namespace vorlane
