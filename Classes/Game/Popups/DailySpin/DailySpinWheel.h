#pragma once

#include <functional>
#include <vector>

#include "Managers/Rewards/RewardItemData.h"
#include "Popups/DailySpin/WheelTurn.h"
#include "Widget/Layer.h"

namespace vorlane {

class ControlButton;
class DailySpinSlice;
class PrizeWheel;

// The daily wheel. As soon as it can be turned, a button comes to its middle. A swipe or a tap on the button turns it; it rests on the prize
// that was set before.
class DailySpinWheel : public CCNode, public LayerDelegate {
public:
    static DailySpinWheel* create(const std::vector<RewardItemData>& prizes, std::function<void()> stopped);

    bool setPrize(int index);  // false when there is no such slice
    DailySpinSlice* getPrizeSlice() const;
    void setEnabled(bool enabled);  // whether the player may turn it
    void turnOff();                 // for good

    void update(float dt) override;
    bool layerTouchBegan(Layer* layer, CCTouch* touch, CCEvent* event) override;
    void layerTouchEnded(Layer* layer, CCTouch* touch, CCEvent* event) override;

private:
    explicit DailySpinWheel(std::function<void()> stopped) : _stopped(std::move(stopped)) {}
    void _buildButton();
    void _buildSwipeHint();

    void _showButton();
    void _onButton();
    void _turn(const WheelPush& push);
    void _updateTurn(float dt);
    void _stop();
    void _onRested();
    void _updateHints(float dt);
    void _showSwipeHint(bool visible);

    const std::function<void()> _stopped;
    PrizeWheel* _wheel = nullptr;
    ControlButton* _button = nullptr;
    CCNode* _swipeHint = nullptr;
    CCSprite *_arrow = nullptr, *_finger = nullptr;  // of the hint

    bool _enabled = false, _turning = false;
    int _prize = 0;
    WheelTurn _course;
    float _elapsed = 0, _idleTime = 0;
    bool _hasWobbled = false;
    CCPoint _touchBegin;
    int64_t _touchTime = 0;  // milliseconds
};

}  // namespace vorlane
