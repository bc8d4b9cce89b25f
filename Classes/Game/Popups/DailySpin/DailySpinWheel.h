#pragma once

#include <functional>
#include <vector>

#include "Managers/Rewards/RewardItemData.h"
#include "Popups/DailySpin/WheelTurn.h"
#include "Screens/Stage/Bars/HintPanel.h"
#include "Widget/Layer.h"

namespace vorlane {

class ControlButton;
class DailySpinSlice;
class WheelPointer;

// The daily wheel: slices with prizes, rings of lights, a pointer, and in the middle first the days in a row, then a button. A swipe or a
// tap on the button turns it; it rests on the prize that was set before.
class DailySpinWheel : public CCNode, public LayerDelegate, public HintPanelDelegate {
public:
    static constexpr float kRadius = 543;

    static DailySpinWheel* create(const std::vector<RewardItemData>& prizes, std::function<void()> stopped);

    void countDays(int day);  // one after the other, then the wheel can be turned
    void showButton();
    bool setPrize(int index);  // false when there is no such slice
    DailySpinSlice* getPrizeSlice() const;

    void enable(bool again);  // the player may turn it
    void disable(bool atOnce);
    void setTouchBlocked(bool blocked);

    void update(float dt) override;
    void onHintSliceFilled() override;
    bool layerTouchBegan(Layer* layer, CCTouch* touch, CCEvent* event) override;
    void layerTouchEnded(Layer* layer, CCTouch* touch, CCEvent* event) override;

private:
    enum Ring { kYellow, kInnerBlue, kOuterBlue, kRings };

    explicit DailySpinWheel(std::function<void()> stopped) : _stopped(std::move(stopped)) {}
    void _buildGround();
    void _buildLights(int count);
    void _buildSlices(const std::vector<RewardItemData>& prizes);
    void _buildPointer();
    void _buildSwipeHint();
    CCSprite* _addShadow(int z);
    void _flashLights(bool turning);
    void _addLight(Ring ring, const char* frame, float angle, float radius);

    void _start();
    void _onButton(CCObject* sender, unsigned event);
    void _turn(const WheelPush& push);
    void _updateTurn(float dt);
    void _stop();
    void _onRested();
    void _updateHints(float dt);
    void _showSwipeHint(bool visible);
    void _showText(const std::string& text, float fontSize);
    float _getStep() const { return 360 / static_cast<float>(_slices.size()); }

    const std::function<void()> _stopped;
    std::vector<DailySpinSlice*> _slices;
    int _prize = 0;

    // children, from below
    CCNode* _rings[kRings] = {};
    CCNode* _disc = nullptr;  // what turns
    WheelPointer* _pointer = nullptr;
    CCSprite* _dayShadow = nullptr;  // leaves the counter of days bright
    HintPanel* _days = nullptr;
    CCNode* _hub = nullptr;  // turns above the shadow: the button and its dots
    ControlButton* _button = nullptr;
    CCNodeRGBA* _swipeHint = nullptr;
    CCSprite* _shadow = nullptr;
    SimpleLayer* _touches = nullptr;

    bool _enabled = false, _turning = false, _touchBlocked = false;
    int _day = 0, _daysFilled = 0;
    unsigned _fillSound = 0;
    WheelTurn _course;
    float _elapsed = 0, _idleTime = 0;
    bool _hasWobbled = false;
    CCPoint _touchBegin;
    int64_t _touchTime = 0;  // milliseconds
};

}  // namespace vorlane
