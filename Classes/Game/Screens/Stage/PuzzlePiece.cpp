/*
 * Builds a puzzle piece from a cut of the picture and animates it. Everything is centred on the
 * node's origin, in layers: shadow, picture, bevel and passing light, and the frame on top.
 * Shadow, bevel and frame always exist but begin invisible, so lifting, moving and blinking merely
 * change their opacity. settle puts the piece to rest and lets it shine once.
 */
#include "Screens/Stage/PuzzlePiece.h"

#include <algorithm>

#include "Effect/QBDrawNode.h"
#include "Util/utils.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

constexpr int kBlinkTag = 1;

}  // namespace

PuzzlePiece* PuzzlePiece::create(CCTexture2D* picture, const CCRect& cut) {
    auto* piece = autoreleased(new PuzzlePiece);
    piece->setCascadeOpacityEnabled(true);
    // At first the piece lies in its own place, so both are the same.
    piece->_home = piece->_hole = {cut.getMidX(), cut.getMidY()};
    piece->setPosition(piece->_home);
    // The cut is measured from the bottom, a texture from the top: in a picture 600 high, a cut
    // from 100 to 250 begins at 350.
    const float top = picture->getContentSize().height - cut.getMaxY();
    piece->_addFrames(cut.size);
    piece->addChild(CCSprite::createWithTexture(picture, CCRect(cut.getMinX(), top, cut.size.width, cut.size.height)));
    return piece;
}

void PuzzlePiece::_addFrames(const CCSize& size) {
    // At least 192, which is 94 + 4 + 94, so the corners of the stretched picture keep their size.
    // A piece 100 wide would otherwise get just 130.
    const CCSize shadow(std::max(size.width * 1.3f, 192.0f), std::max(size.height * 1.3f, 192.0f));
    _shadow = _addFrame("puzzle_piece_shadow", {94, 94, 4, 4}, shadow, -1);
    _bevel = _addFrame("puzzle_piece_bevel", {16, 16, 4, 4}, size, 1);
    _frame = _addFrame("puzzle_piece_select", {64, 64, 4, 4}, {size.width + 24, size.height + 24}, 2);
    // Only a stencil: it cuts the light off at the borders of the piece and isn't seen itself.
    QBDrawNode* shape = QBDrawNode::create();
    shape->drawRect(CCRect(-size.width / 2, -size.height / 2, size.width, size.height), {0, 0, 0, 1});
    _light = CCClippingNode::create(shape);
    addChild(_light, 1);
    setContentSize(size);
}

CCScale9Sprite* PuzzlePiece::_addFrame(const char* name, const CCRect& insets, const CCSize& size, int z) {
    CCScale9Sprite* frame = createPanel(name, size, insets);
    frame->setOpacity(0);
    addChild(frame, z);
    return frame;
}

void PuzzlePiece::moveToHole(float seconds, float curve, std::function<void()> onArrived) {
    _isMoving = true;
    _bevel->setOpacity(255);
    const int side = _hole.x > getPositionX() ? 1 : -1;
    const CCPoint bend = utils::getArcControlPoint(getPosition(), _hole, side, curve);
    // One point serves as both controls, which gives a single even bend. The hole is read now; a
    // later change doesn't redirect the flight.
    runAction(CCSequence::create(CCEaseSineInOut::create(CCBezierTo::create(seconds, bend, bend, _hole)),
                                 CCCallFunc::create([this, onArrived = std::move(onArrived)](CCNode*) {
                                     // Before the callback, so that it finds the piece at rest and
                                     // may send it on.
                                     _isMoving = false;
                                     onArrived();
                                 })));
}

void PuzzlePiece::lift(bool up) {
    runAction(CCScaleTo::create(0.1f, up ? 1.2f : 1));
    _shadow->runAction(CCFadeTo::create(0.1f, up ? 150 : 0));
    // The shadow slides out to the lower right as the piece rises, and back below it when it is
    // put down.
    _shadow->runAction(CCMoveTo::create(0.1f, up ? CCPoint(30, -30) : CCPointZero));
    setHighlighted(up);
}

void PuzzlePiece::setHighlighted(bool on) {
    // A blinking frame is left alone, as two fades would fight over its opacity.
    if (!_frame->getActionByTag(kBlinkTag)) _frame->runAction(CCFadeTo::create(0.1f, on ? 255 : 0));
}

void PuzzlePiece::setBlinking(bool on) {
    // Stopped in either case, so switching it on twice doesn't leave two running. Switching it off
    // hides the frame at once, even if it was highlighted.
    _frame->stopActionByTag(kBlinkTag);
    if (!on) return _frame->setOpacity(0);
    CCAction* blinking = CCRepeatForever::create(CCSequence::create(CCFadeTo::create(1, 255), CCFadeTo::create(1, 0)));
    blinking->setTag(kBlinkTag);
    _frame->runAction(blinking);
}

void PuzzlePiece::shine() {
    CCSprite* light = addSprite(_light, "puzzle_piece_reflect");
    // For a piece 200 wide and a light of 50, the light goes from -150 to 150: it begins and ends
    // outside the stencil, out of sight.
    const float way = getContentSize().width / 2 + light->getContentSize().width;
    light->setPositionX(-way);
    light->setOpacity(200);
    light->runAction(CCSequence::create(CCMoveTo::create(0.5f, {way, 0}), CCRemoveSelf::create()));
}

void PuzzlePiece::settle() {
    setBlinking(false);
    setZOrder(0);
    _shadow->setOpacity(0);
    // moveToHole has made the bevel visible; it fades so that the piece blends into the picture.
    _bevel->runAction(CCFadeTo::create(0.5f, 0));
    shine();
}

}  // namespace vorlane
