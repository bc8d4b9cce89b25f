#include "Screens/Stage/PuzzleHint.h"

#include "Screens/Stage/HintBurst.h"
#include "Screens/Stage/PuzzlePiece.h"
#include "Util/utils.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

constexpr CCPoint kFingertip{0.2f, 0.9f};  // of the hand's picture

CCPoint getPlace(const CCNode* piece) { return piece->getParent()->convertToWorldSpace(piece->getPosition()); }

}  // namespace

PuzzleHint* PuzzleHint::create(PuzzlePiece* piece, const CCPoint& from, const std::function<PuzzlePiece*()>& findOther) {
    auto* hint = autoreleased(new PuzzleHint);
    hint->_piece = piece;
    hint->_findOther = findOther;
    piece->setBlinking(true);
    hint->_setOther(findOther());
    hint->_burst = HintBurst::create(
        from, [piece] { return getPlace(piece); }, [hint] { hint->_addHand(); });
    hint->addChild(hint->_burst);
    return hint;
}

PuzzleHint::~PuzzleHint() {
    _piece->setBlinking(false);
    _setOther(nullptr);
}

void PuzzleHint::_setOther(PuzzlePiece* other) {
    if (_other == other) return;
    if (_other) _other->setBlinking(false);
    if (other) other->setBlinking(true);
    _other = other;
}

bool PuzzleHint::isFlying() const { return _burst->isFlying(); }

void PuzzleHint::_addHand() {
    _hand = addSprite(this, "puzzle_hint_step1", CCPointZero, 1);
    _hand->setAnchorPoint(kFingertip);
    _hand->setOpacity(0);
    schedule(&PuzzleHint::_dropDot, 0.1f);
    _showWay();
}

// Once; then the pieces may lie elsewhere.
void PuzzleHint::_showWay() {
    PuzzlePiece* other = _findOther();
    if (other && other != _piece) _setOther(other);
    const CCPoint from = getPlace(_piece), to = getPlace(_other);
    const CCPoint bend = utils::getArcControlPoint(from, to, from.x < to.x ? 1 : -1, 0.75f);
    _hand->runAction(CCSequence::create(CCPlace::create(from), CCFadeIn::create(0.3f), CCScaleTo::create(0.2f, 0.85f), CCScaleTo::create(0.2f, 1),
                                        CCEaseSineInOut::create(CCBezierTo::create(1, bend, bend, to)), CCDelayTime::create(0.4f),
                                        CCFadeOut::create(0.3f), CCDelayTime::create(0.5f), CCCallFunc::create(this, &PuzzleHint::_showWay)));
}

// Marks the way behind the hand.
void PuzzleHint::_dropDot(float) {
    if (_hand->getOpacity() < 255) return;
    CCSprite* dot = addSprite(this, "puzzle_hint_dot", _hand->getPosition());
    dot->setScale(0.1f);
    dot->runAction(CCSequence::create(CCScaleTo::create(0.2f, 1), CCDelayTime::create(0.8f), CCFadeOut::create(0.2f), CCRemoveSelf::create()));
}

}  // namespace vorlane
