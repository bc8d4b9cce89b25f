#pragma once

#include "Case/ClueNode.h"
#include "cocos2d/base/CCSelector.h"
#include "cocos2d/nodes/CCNodeRGBA.h"
#include "vorlane.h"

namespace vorlane {

class ControlButton;

// The parts of the decoding game. Runes are letters cut apart: those of a problem and those of its answer, laid over each other, can
// be read.
using Runes = ClueNode::Runes;

// A part of the message, in the upper window.
class MGDecodeProblemSlot : public CCNodeRGBA {
public:
    static MGDecodeProblemSlot* create(const Runes& runes, float scale);

    void setLit(bool lit);  // the others wait in the dark
    // The answer rises from below and lies down over the problem.
    void showAnswer(const Runes& runes, CCAction* atEnd);
    void confirmAnswer();
    void refuseAnswer();

private:
    float _scale = 1;
    CCNodeRGBA *_problem = nullptr, *_answer = nullptr;  // children
};

// A piece to choose, with its letter above the button.
class MGDecodeAnswerSlot : public CCNodeRGBA {
public:
    static MGDecodeAnswerSlot* create(const Runes& runes, char letter, CCObject* target, CCControlSelector onClick);

    const Runes& getRunes() const { return _runes; }
    ControlButton* getButton() const { return _button; }

private:
    Runes _runes;
    ControlButton* _button = nullptr;  // a child
};

}  // namespace vorlane
