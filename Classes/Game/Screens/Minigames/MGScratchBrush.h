#pragma once

#include "cocos2d/nodes/CCNodeRGBA.h"
#include "vorlane.h"

namespace vorlane {

// The brush in the player's hand. Its hairs bend behind its strokes; their tips lie at its position.
class MGScratchBrush : public CCNodeRGBA {
public:
    static MGScratchBrush* create();

    bool containsPoint(const CCPoint& point) const;  // in the space of its parent
    void sway(float stroke, float tilt);             // how far it went to the right; degrees
    void rest();                                     // the hairs hang straight
    void wobble();                                   // asks to be taken

private:
    void _showHead();

    int _bend = 0;        // -1 left, 0 straight, 1 right
    float _distance = 0;  // to one side, since the hairs last bent
    CCSprite *_handle = nullptr, *_head = nullptr;
};

}  // namespace vorlane
