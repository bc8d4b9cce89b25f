#pragma once

#include <functional>
#include <string>

#include "Shader/brightSprites.h"
#include "vorlane.h"

namespace vorlane {

class QBDrawNode;

// One hint in the ring of the hint panel: locked, empty, filling or full.
class HintPanelSlice : public CCNode {
public:
    static HintPanelSlice* create(int index, bool small);  // its origin is the middle of the ring

    void reset(bool locked, bool bonus);
    // Calls back once it is full; a locked one does so at once. A duration below 0 fills it at once.
    void startFill(float ms, std::function<void()> onFilled);
    void setPaused(bool paused) { _isPaused = paused; }
    bool isUsable() const { return _state == State::Full; }
    void spend(bool animated);
    void update(float dt) override;

private:
    enum class State { Locked, Empty, Filling, Full };

    HintPanelSlice(int index, bool small);
    std::string _getFrame(const std::string& name) const;
    CCPoint _getPlace(float degrees, float distance) const;
    BrightSprite* _addPart(CCNode* parent, const std::string& name);
    void _showProgress();
    void _finish();
    void _flyOut();
    void _dropFill();

    const float _angle;  // of its middle; 0 is at the top
    const bool _isSmall;
    State _state = State::Empty;
    bool _isBonus = false, _isPaused = false;
    float _progress = 0, _rate = 0;  // percent, and percent a second
    float _cursorPhase = 0;
    std::function<void()> _onFilled;

    BrightSprite *_base = nullptr, *_fill = nullptr;
    CCClippingNode* _clip = nullptr;  // while it fills
    QBDrawNode* _stencil = nullptr;
    CCSprite* _cursor = nullptr;
};

}  // namespace vorlane
