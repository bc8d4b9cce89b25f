#pragma once

#include "Font/TextStyle.h"
#include "cocos2d/nodes/CCNodeRGBA.h"
#include "vorlane.h"

namespace vorlane {

class Textfield;

// A number of points that counts up to a new value, fast at first.
class ScoreLabel : public CCNodeRGBA {
public:
    // The alignment is that of the number at the node's position.
    static ScoreLabel* create(float size, int gradient, int alignment = kTextCenter);

    void setValue(int value);
    void countTo(int value, float seconds);
    void finish();  // counting, at once
    int getValue() const { return _target; }
    float getWidth() const;
    void pop(float factor, float seconds);
    void update(float dt) override;

private:
    void _show(int value);

    float _size = 64;
    int _gradient = 0, _alignment = kTextCenter;
    int _start = 0, _shown = -1, _target = 0;
    float _elapsed = 0, _duration = 0;
    Textfield* _text = nullptr;
};

}  // namespace vorlane
