#pragma once

#include "cocos2d/nodes/CCNode.h"
#include "vorlane.h"

namespace vorlane {

class HintBurst;
class PuzzlePiece;

// The hint of a puzzle: a hand takes a piece to its place, again and again, until the player does. In points of the window.
class PuzzleHint : public CCNode {
public:
    static PuzzleHint* create(PuzzlePiece* piece, PuzzlePiece* other, const CCPoint& from);  // the other one lies in its place
    ~PuzzleHint() override;

    PuzzlePiece* getPiece() const { return _piece; }
    bool isFlying() const;

private:
    void _showWay();
    void _dropDot(float dt);

    RefPtr<PuzzlePiece> _piece, _other;
    HintBurst* _burst = nullptr;
    CCSprite* _hand = nullptr;
};

}  // namespace vorlane
