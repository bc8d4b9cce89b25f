#pragma once

#include <functional>

#include "cocos2d/nodes/CCNodeRGBA.h"
#include "vorlane.h"

namespace vorlane {

// One piece that was cut out of the picture of a puzzle. It lies in a hole, at first in the wrong one. Points are those of the picture.
class PuzzlePiece : public CCNodeRGBA {
public:
    static PuzzlePiece* create(CCTexture2D* picture, const CCRect& cut);  // y up

    const CCPoint& getHome() const { return _home; }
    const CCPoint& getHole() const { return _hole; }  // where it belongs at the moment
    void setHole(const CCPoint& hole) { _hole = hole; }
    bool isAtHome() const { return _hole.getDistance(_home) < 1; }
    bool isMoving() const { return _isMoving; }

    void moveToHole(float seconds, float curve, std::function<void()> onArrived);  // curve 0: straight
    void lift(bool up);
    void setHighlighted(bool on);
    void setBlinking(bool on);
    void shine();   // a light passes over it
    void settle();  // it is at home: becomes a part of the picture again

private:
    void _addFrames(const CCSize& size);
    CCScale9Sprite* _addFrame(const char* name, const CCRect& insets, const CCSize& size, int z);

    CCPoint _home, _hole;
    bool _isMoving = false;

    // children
    CCScale9Sprite *_shadow = nullptr, *_frame = nullptr, *_bevel = nullptr;
    CCClippingNode* _light = nullptr;
};

}  // namespace vorlane
