/*
 * Lets two pieces blink, the one to move and the one in its place, and sends a burst to the first.
 * When it lands, a hand is added that asks _findWay where to go, so swaps made meanwhile are
 * followed. The destructor ends the blinking.
 */
#include "Screens/Stage/PuzzleHint.h"

#include "Screens/Stage/DragHand.h"
#include "Screens/Stage/HintBurst.h"
#include "Screens/Stage/PuzzlePiece.h"

namespace vorlane {

namespace {

// A piece's position is in its parent's coordinates, so the parent converts it to the window.
CCPoint getPlace(const CCNode* piece) { return piece->getParent()->convertToWorldSpace(piece->getPosition()); }

}  // namespace

PuzzleHint* PuzzleHint::create(PuzzlePiece* piece, const CCPoint& from, const std::function<PuzzlePiece*()>& findOther) {
    auto* hint = autoreleased(new PuzzleHint);
    hint->_piece = piece;
    hint->_findOther = findOther;
    piece->setBlinking(true);
    hint->_setOther(findOther());
    hint->_burst = HintBurst::create(
        from, [piece] { return getPlace(piece); }, [hint] { hint->addChild(DragHand::create([hint] { return hint->_findWay(); })); });
    hint->addChild(hint->_burst);
    return hint;
}

PuzzleHint::~PuzzleHint() {
    _piece->setBlinking(false);
    _setOther(nullptr);
}

void PuzzleHint::_setOther(PuzzlePiece* other) {
    // The same piece again keeps its blinking, which would otherwise start over.
    if (_other == other) return;
    if (_other) _other->setBlinking(false);
    if (other) other->setBlinking(true);
    _other = other;
}

bool PuzzleHint::isFlying() const { return _burst->isFlying(); }

// The pieces may lie elsewhere than the last time.
std::pair<CCPoint, CCPoint> PuzzleHint::_findWay() {
    PuzzlePiece* other = _findOther();
    // With no answer, or the piece itself, the last other one stays: the hand needs two ends. So
    // findOther must have named another piece before the hand first asks.
    if (other && other != _piece) _setOther(other);
    return {getPlace(_piece), getPlace(_other)};
}

}  // namespace vorlane
