/*
 * Handles touches, visibility and the coming and going of a pin. Its sprites are children of a
 * shared layer and not of the pin, so each change of visibility has to be handed on to them. What
 * the caller wants is kept apart from what the dock covers, and setVisible joins the two.
 */
#include "Screens/Map/MapPin.h"

#include "Screens/Map/MapDock.h"
#include "Screens/Map/zoomFade.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

// --- touches

bool MapPin::touchBegan(CCTouch* touch) {
    if (!_touchEnabled || _touchBlocked || !_pinSprite || !isVisible()) return false;
    // Tested in the sprite's own space, so its scale and anchor are allowed for.
    if (!CCRect(CCPointZero, _pinSprite->getContentSize()).containsPoint(_pinSprite->convertTouchToNodeSpace(touch))) return false;
    setPressed(true);
    return true;
}

// Must follow a touchBegan that returned true, since setPressed does not check for a sprite. The
// scale is restored before onTapped, which may change the pin.
void MapPin::touchEnded() {
    setPressed(false);
    onTapped();
}

void MapPin::setPressed(bool pressed) { _pinSprite->setScale(pressed ? 0.76f : kPinScale); }

// --- pieces

void MapPin::setPinSprite(const std::string& frame, const CCPoint& offset) {
    replacePiece(_pinSprite, frame, kPinScale, _point + offset);
    // Anchored at the middle of its foot, so the pin grows and shrinks from the point it marks.
    if (_pinSprite) _pinSprite->setAnchorPoint({0.5f, 0});
}

// The piece is passed by reference, so the caller's member follows the change. It becomes null for
// an empty frame name, which is how a piece is taken away.
void MapPin::replacePiece(CCSprite*& piece, const std::string& frame, float scale, const CCPoint& position) {
    if (piece) piece->removeFromParent();
    piece = frame.empty() ? nullptr : CCSprite::createWithSpriteFrameName(frame);
    if (!piece) return;
    piece->setScale(scale);
    piece->setPosition(position);
    piece->setVisible(isVisible());
    _layers.pins->addChild(piece);
}

void MapPin::setVisible(bool isShown) {
    const bool visible = isShown && !_isCovered;
    // Keeps the wish itself, not the result, so that hideBehind can bring the pin back when the
    // dock no longer covers it.
    _isShown = isShown;
    CCNode::setVisible(visible);
    if (_pinSprite) _pinSprite->setVisible(visible);
    setFaceVisible(visible);
    for (CCNodeRGBA* detail : getDetails()) fadeForZoom(detail, visible && !_hasCoveredDetails && _zoom >= kNearZoom, 0);
}

void MapPin::hideBehind(const MapDock& dock) {
    const auto isBehind = [&](const CCPoint& place) { return dock.covers(_layers.pins->convertToWorldSpace(place)); };
    const std::vector<CCNodeRGBA*> details = getDetails();
    const bool covered = isBehind(_point + CCPoint(0, 50)), coveredDetails = !details.empty() && isBehind(details[0]->getPosition());
    // Without a change nothing is touched, because setVisible sets the details with a duration of
    // 0 and would cut short a running fade. The first detail decides for all of them.
    if (covered == _isCovered && coveredDetails == _hasCoveredDetails) return;
    _isCovered = covered;
    _hasCoveredDetails = coveredDetails;
    setVisible(_isShown);
}

void MapPin::onZoomChanged(float zoom, float duration) {
    // Stored even for a hidden pin, as setVisible needs the current zoom when it shows the details
    // later.
    _zoom = zoom;
    if (!isVisible() || _hasCoveredDetails) return;
    for (CCNodeRGBA* detail : getDetails()) fadeForZoom(detail, zoom >= kNearZoom, duration);
}

// --- coming and going

void MapPin::appear() {
    // The face stays hidden while the pin springs up for 0.3 seconds, and _onAppeared is called at
    // the end. Without a pin sprite that call does not come.
    setFaceVisible(false);
    if (!_pinSprite) return;
    _pinSprite->stopAllActions();
    _pinSprite->setScale(0);
    _pinSprite->runAction(CCSequence::create(CCEaseSineOut::create(CCScaleTo::create(0.15f, 0.8f, 1.1f)),
                                             CCEaseSineIn::create(CCScaleTo::create(0.15f, kPinScale)),
                                             CCCallFunc::create(this, &MapPin::_onAppeared)));
}

void MapPin::disappear() {
    setFaceVisible(false);
    if (!_pinSprite) return;
    _pinSprite->stopAllActions();
    // Ends with a height of 0. The sprite stays in the layer, squashed out of sight, and is not
    // removed.
    _pinSprite->runAction(
        CCSequence::create(CCEaseSineOut::create(CCScaleTo::create(0.15f, 0.8f, 1.1f)), CCEaseSineIn::create(CCScaleTo::create(0.15f, 0.25f, 0))));
}

}  // namespace vorlane
