#pragma once

#include <functional>
#include <utility>

#include "cocos2d/nodes/CCNode.h"
#include "vorlane.h"

namespace vorlane {

class HintBurst;
class PuzzlePiece;

// The hint of a puzzle: a hand takes a piece to its place, again and again, until the player does. In points of the window.
class PuzzleHint : public CCNode {
public:
    // The call tells which piece lies in the place of this one: the player may go on swapping meanwhile.
    static PuzzleHint* create(PuzzlePiece* piece, const CCPoint& from, const std::function<PuzzlePiece*()>& findOther);
    ~PuzzleHint() override;

    PuzzlePiece* getPiece() const { return _piece; }
    bool isFlying() const;

private:
    std::pair<CCPoint, CCPoint> _findWay();
    void _setOther(PuzzlePiece* other);

    RefPtr<PuzzlePiece> _piece, _other;
    std::function<PuzzlePiece*()> _findOther;
    HintBurst* _burst = nullptr;
};

}  // namespace vorlane
