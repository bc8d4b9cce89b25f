#pragma once

#include "cocos2d/nodes/CCNode.h"
#include "vorlane.h"

namespace vorlane {

class QBDrawNode;

// A red thread on the board of the case: hangs from one pin to another one to the right of it, and draws itself in.
class BoardThread : public CCNode {
public:
    static BoardThread* create(const CCPoint& from, const CCPoint& to);
    void update(float dt) override;

private:
    void _draw(float share);

    CCPoint _middle;  // of the circle that it is a part of
    float _radius = 0, _start = 0, _end = 0, _elapsed = 0;
    QBDrawNode *_edge = nullptr, *_strand = nullptr;
};

}  // namespace vorlane
