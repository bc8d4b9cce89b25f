#pragma once

#include <array>

#include "Widget/LoadedSheet.h"
#include "cocos2d/nodes/CCNode.h"
#include "vorlane.h"

namespace vorlane {

class ControlButton;
class HintPanelSlice;
class Teammate;

class HintPanelDelegate {
public:
    virtual ~HintPanelDelegate() = default;
    virtual bool onHintPanelPressed() { return false; }  // gives a hint now, or answers false and none is used up
    virtual void onHintSliceFilled() {}                  // one more during a timed refill
};

// The round hint button of a scene: the partner's portrait in a ring of five slices, one a hint. Also serves as a gauge of five steps.
// Its owner gives it the time of each frame.
class HintPanel : public CCNode {
public:
    static constexpr int kSlices = 5;

    static HintPanel* create(bool small = false);
    ~HintPanel() override;
    // Slices beyond the hints are locked, or filled in another colour when they are a bonus.
    void init(int hints, Teammate* partner, bool bonus = false);
    using CCNode::init;

    void setDelegate(HintPanelDelegate* delegate) { _delegate = delegate; }  // not held
    void setRefillTime(float ms);  // fills all slices in this time, one after the other; below 0 at once. Until then nobody gets a hint
    void setFillPaused(bool paused);
    void setEnabled(bool on) { _isEnabled = on; }
    bool isEnabled() const { return _isEnabled; }

    int getHintsLeft() const { return _hintsLeft; }
    // Spends the last full slice, or all. The first one can fill up again, which takes half a minute. False when none was full.
    bool useHint(bool animated, bool all = false, bool refillFirst = false);
    void update(float dt) override;

private:
    void _buildButton();
    void _buildPortrait(Teammate* partner);
    void _onPressed();
    void _fillFrom(int index);

    const LoadedSheet _sheet{"data/app/ui/common/hintpanel.plist"};
    bool _isSmall = false, _isEnabled = false, _hasBonus = false, _isFilling = false;
    int _hints = 0, _hintsLeft = 0;
    float _timePerSlice = 0;                         // ms
    std::array<HintPanelSlice*, kSlices> _slices{};  // from the lower left, clockwise
    ControlButton* _button = nullptr;
    CCNode* _portrait = nullptr;
    HintPanelDelegate* _delegate = nullptr;
};

}  // namespace vorlane
