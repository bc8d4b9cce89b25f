#pragma once

#include <functional>
#include <string>

#include "Shader/ShaderNodes.h"
#include "cocos2d/nodes/CCNode.h"
#include "cocos2d/nodes/CCSprite.h"
#include "vorlane.h"

namespace vorlane {

class QBDrawNode;

// One hint in the ring of the hint panel: locked, empty, filling or full.
class HintPanelSlice : public CCNode {
public:
    static HintPanelSlice* create(int index, bool small);  // from the lower left, clockwise

    void reset(bool locked, bool bonus);
    // Calls back once it is full; a locked one does so at once. A duration below 0 fills it at once.
    void startFill(float ms, std::function<void()> onFilled);
    void setPaused(bool paused) { _isPaused = paused; }
    bool isUsable() const { return !_isLocked && _isFull; }
    void spend(bool animated);
    void update(float dt) override;

private:
    using BrightSprite = ShaderBrightSatCont<CCSprite>;

    BrightSprite* _addState(const std::string& name);
    CCPoint _getPlace(float degrees, float radius) const;
    void _showProgress();
    void _finish();

    const int _index;
    const bool _isSmall;
    bool _isLocked = false, _isBonus = false, _isFull = false, _isFilling = false, _isPaused = false;
    float _progress = 0, _rate = 0;  // percent, and percent a second
    float _cursorPhase = 0;
    std::function<void()> _onFilled;

    BrightSprite *_empty = nullptr, *_fill = nullptr;
    QBDrawNode* _stencil = nullptr;
    CCClippingNode* _clip = nullptr;
    CCSprite* _cursor = nullptr;

    HintPanelSlice(int index, bool small) : _index(index), _isSmall(small) {}
};

}  // namespace vorlane
