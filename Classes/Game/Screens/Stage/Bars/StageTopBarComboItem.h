#pragma once

#include <string>

#include "cocos2d/nodes/CCNode.h"
#include "vorlane.h"

namespace vorlane {

class StageTopBarCombo;
class Textfield;

// One cell of the combo gauge, with its factor: fills when its level is reached, then runs out and takes the level with it.
class StageTopBarComboItem : public CCNode {
public:
    static StageTopBarComboItem* create(StageTopBarCombo* gauge, int level, float window);  // ms
    void addGlowTo(CCNode* layer);                                                          // above all cells

    void fill(float ms);
    void refill();                   // at once, with its whole time
    void finish(bool emptiesLater);  // the next level was reached, or play is over
    void pause();
    // A full cell waits while it doesn't run out.
    void setRunsOut(bool runsOut) { _runsOut = runsOut; }
    void update(float dt) override;

private:
    enum class State { Empty, Filling, Full, Done };

    void _build();
    Textfield* _createFactor() const;
    void _start(State state);
    void _onRanOut();
    void _empty();
    void _pop();
    void _letFactorFall();

    StageTopBarCombo* _gauge = nullptr;  // its parent
    int _level = 0;
    float _window = 0, _fillTime = 0, _elapsed = 0;  // ms
    State _state = State::Empty;
    bool _runsOut = true;

    CCProgressTimer* _fill = nullptr;
    Textfield* _factor = nullptr;
    CCSprite* _glow = nullptr;
};

}  // namespace vorlane
