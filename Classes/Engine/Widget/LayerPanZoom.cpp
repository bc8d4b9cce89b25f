/*
 * Pans and zooms by changing the layer's own position and scale, while children go into an inner
 * node. Touches that begin in the touch area are collected in _touches; once a finger has gone far
 * enough, moves become pans or pinches, and the last pan is kept as momentum. update() lets the
 * picture coast and eases it back within its limits, or steps towards a focus point. The
 * overridden setPosition and setScale limit and damp what they are given, so steps that must land
 * exactly use _moveTo and Layer::setScale.
 */
#include "Widget/LayerPanZoom.h"

#include <algorithm>
#include <cmath>

#include "Widget/TouchGate.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

constexpr float kMoveThreshold = 80;  // shorter ways are taps
constexpr float kEaseDivisor = 10, kFocusDivisor = 30;
constexpr float kRest = 0.1f;
constexpr float kElasticity = 0.15f;  // how much of its way a finger pulls the picture beyond its limits

// A tenth of the way back to the nearer limit, with its sign, or 0 between the limits: 2.5 with
// limits 1 and 2 gives -0.05.
float towards(float value, float low, float high) {
    return value < low ? (low - value) / kEaseDivisor : value > high ? (high - value) / kEaseDivisor : 0;
}

// A finger that rests keeps the place before its last movement, and has none now.
CCPoint getLastPlace(CCTouch* touch, const CCSet* moved) {
    return moved->containsObject(touch) ? touch->getPreviousLocation() : touch->getLocation();
}

}  // namespace

LayerPanZoom::LayerPanZoom(CCNode* background) : Layer("LayerPanZoom"), _background(background), _touches(CCArray::create()) {}

LayerPanZoom* LayerPanZoom::create(CCNode* background) {
    auto* layer = autoreleased(new LayerPanZoom(background));
    return layer->init() ? layer : nullptr;
}

bool LayerPanZoom::init() {
    if (!Layer::init()) return false;
    _contentNode = CCNode::create();
    CCNode* holder = _contentNode;
    if (_background) {
        holder = CCClippingNode::create(_background);
        holder->addChild(_contentNode);
    }
    // The base method is needed here: the own addChild would put the holder into _contentNode,
    // which is the holder itself or lies within it.
    Layer::addChild(holder, 0, -1);
    setAnchorPoint(CCPointZero);
    _pannableSize = getContentSize();
    _touchArea = CCRect(CCPointZero, getContentSize());
    return true;
}

void LayerPanZoom::addChild(CCNode* child, int z, int tag) { _contentNode->addChild(child, z, tag); }

void LayerPanZoom::onEnter() {
    Layer::onEnter();
    scheduleUpdate();
}

void LayerPanZoom::setPanBoundsRect(const CCRect& bounds, const CCRect& inner) {
    _bounds = bounds;
    _inner = inner;
}

// --- limits

LayerPanZoom::Limits LayerPanZoom::_getLimits() const {
    // The range of the layer's position. With bounds from 0 to 1000 and a picture 1500 wide, x may
    // go from -500 to 0 at scale 1 and from -2000 to 0 at scale 2. An inner rectangle from 50 to
    // 950 narrows the latter to -1950 and -50, and changes nothing at scale 1.
    const float scale = getScale(), growth = scale - 1;
    const float right = _bounds.getMaxX() - _inner.getMaxX(), top = _bounds.getMaxY() - _inner.getMaxY();
    return {
        {_bounds.getMaxX() - scale * _pannableSize.width + right * growth, _bounds.getMaxY() - scale * _pannableSize.height + top * growth},
        {_bounds.getMinX() - (_inner.getMinX() - _bounds.getMinX()) * growth, _bounds.getMinY() - (_inner.getMinY() - _bounds.getMinY()) * growth}};
}

CCPoint LayerPanZoom::_clamp(const CCPoint& position) const {
    const Limits limits = _getLimits();
    // A picture smaller than the bounds has its limits the wrong way round, which std::clamp
    // doesn't allow, so it is centred: 800 in 1000 gives 200 and 0, thus 100.
    const auto clamp = [](float value, float low, float high) { return low > high ? (low + high) / 2 : std::clamp(value, low, high); };
    return {clamp(position.x, limits.low.x, limits.high.x), clamp(position.y, limits.low.y, limits.high.y)};
}

// One finger may pull the picture a little beyond its limits.
void LayerPanZoom::setPosition(const CCPoint& position) {
    // Whoever moves the picture through here ends the remembered focus; _moveTo keeps it.
    _focus.reset();
    const CCPoint before = getPosition();
    if (_bounds == CCRectZero) {
        _moveTo(position);
        return;
    }
    if (_touches->count() != 1) {
        _moveTo(_clamp(position));
        return;
    }
    const CCPoint inside = _clamp(position);
    // Each axis gives way by itself. At a limit of 0, a pull of 20 beyond it moves the picture by
    // 3; a place within the limits is taken as it is.
    const auto give = [](float was, float wanted, float allowed) { return wanted == allowed ? wanted : was + (wanted - was) * kElasticity; };
    _moveTo({give(before.x, position.x, inside.x), give(before.y, position.y, inside.y)});
}

void LayerPanZoom::setScale(float scale) {
    // A scale that is already beyond a limit takes the limit's place, so only the further way is
    // damped. With a maximum of 2, going from 2 to 2.2 gives 2.03. Below the minimum the damping
    // is three times as strong.
    const float lowest = std::min(getScale(), _minScale), highest = std::max(getScale(), _maxScale);
    if (scale < lowest) scale = lowest + (scale - lowest) * kElasticity / 3;
    else if (scale > highest) scale = highest + (scale - highest) * kElasticity;
    Layer::setScale(scale);
}

// --- touches

void LayerPanZoom::_forget(CCSet* touches) {
    for (CCObject* touch : *touches) _touches->removeObject(touch);
}

void LayerPanZoom::cancelTouches() {
    // Fingers that are still down are forgotten, so their further moves do nothing until one comes
    // down anew.
    _touches->removeAllObjects();
    _moving = _isTap = false;
}

void LayerPanZoom::ccTouchesBegan(CCSet* touches, CCEvent* event) {
    if (!TouchGate::mayAnyReach(this, touches)) return;
    for (CCObject* object : *touches) {
        auto* touch = static_cast<CCTouch*>(object);
        if (_touchArea.containsPoint(touch->getLocation())) _touches->addObject(touch);
    }
    _isTap = true;
    if (_touches->count() == 1) _firstStart = _touch(0)->getLocation();
    if (_touches->count() == 2) _secondStart = _touch(1)->getLocation();
    if (_delegate) _delegate->onPanZoomTouchesBegan(touches);
}

// Whether a finger has gone far enough. The way to there does not count, so the picture doesn't jump.
bool LayerPanZoom::_beginsMoving() {
    const bool first = _touch(0)->getLocation().getDistance(_firstStart) > kMoveThreshold;
    const bool second = _touches->count() > 1 && _touch(1)->getLocation().getDistance(_secondStart) > kMoveThreshold;
    if (!first && !second) return false;
    _moving = true;
    _isTap = false;
    return true;
}

// Scales by what two fingers do, around their middle; answers how far that has moved.
CCPoint LayerPanZoom::_pinch(CCSet* moved) {
    const CCPoint a = _touch(0)->getLocation(), b = _touch(1)->getLocation();
    const CCPoint lastA = getLastPlace(_touch(0), moved), lastB = getLastPlace(_touch(1), moved);
    const CCPoint middle = a.getMidpoint(b);
    const float distance = a.getDistance(b), lastDistance = lastA.getDistance(lastB), before = getScale();
    // Two fingers that were on the same spot give no ratio, and would divide by zero.
    if (lastDistance > 0) setScale(before * distance / lastDistance);
    if (getScale() != before) {
        // The point of the picture under the middle of the fingers stays there. With the middle at
        // 500, position 0 and scale 1, the anchor is 500; at scale 1.1 the position becomes -50,
        // and -50 + 500 * 1.1 is 500 again. The scale is read back because setScale may have
        // damped it, and _easeScale uses the same anchor later.
        _zoomAnchor = (middle - getPosition()) / before;
        setPosition(getPosition() - _zoomAnchor * (getScale() - before));
        _isTap = false;
    }
    return middle - lastA.getMidpoint(lastB);
}

void LayerPanZoom::ccTouchesMoved(CCSet* touches, CCEvent* event) {
    if ((!_panEnabled && !_zoomEnabled) || _touches->count() == 0) return;
    if (!_moving) {
        _beginsMoving();
        return;
    }
    const bool pinches = _touches->count() > 1 && _zoomEnabled;
    const CCPoint delta = pinches ? _pinch(touches) : _touch(0)->getLocation() - getLastPlace(_touch(0), touches);
    if (_panEnabled && delta != CCPointZero) {
        // The last movement is what _coast runs on with when the fingers are gone.
        _momentum = delta;
        setPosition(getPosition() + delta);
    }
    if (_delegate) _delegate->onPanZoomMoved();
}

void LayerPanZoom::ccTouchesEnded(CCSet* touches, CCEvent* event) {
    // The delegate may let go of the layer when it hears of the tap, and _delegate is still read
    // after that.
    const RefPtr<LayerPanZoom> held = this;
    _forget(touches);
    const bool wasTap = std::exchange(_isTap, false) && _touches->count() < 2;
    // Moving lasts until the last finger is up, so one that stays after a pinch goes on panning
    // without a new threshold.
    if (_touches->count() == 0) _moving = false;
    if (wasTap && _delegate) _delegate->onPanZoomTap(static_cast<CCTouch*>(touches->anyObject()));
    if (_delegate) _delegate->onPanZoomTouchesEnded(touches);
}

void LayerPanZoom::ccTouchesCancelled(CCSet* touches, CCEvent* event) {
    _forget(touches);
    _momentum = CCPointZero;
    _moving = _isTap = false;
}

// --- movement by itself, in fixed steps

void LayerPanZoom::update(float dt) {
    if (_focusing) {
        _stepFocus();
        return;
    }
    if (_touches->count() > 1) return;
    const CCPoint place = getPosition();
    const float scale = getScale();
    // While one finger holds the picture only the scale eases back; pulling the position back as
    // well would work against the finger.
    if (_touches->count() == 0) _coast();
    if (kElasticity != 0) _easeScale();
    if (_delegate && (place != getPosition() || scale != getScale())) _delegate->onPanZoomMoved();
}

// Runs on after a push, slower beyond the limits, and comes back to them.
void LayerPanZoom::_coast() {
    CCPoint correction;
    if (kElasticity != 0 && _bounds != CCRectZero) {
        const CCPoint place = getPosition(), inside = _clamp(place);
        correction = (inside - place) / kEaseDivisor;
        // Beyond a limit the push dies down fast. At 100 too far with a momentum of 20, the
        // correction is -10 and the momentum falls to 4, then to 3.2 with an inertia of 0.8, so
        // the step is -6.8.
        if (correction.x != 0) _momentum.x /= 5;
        if (correction.y != 0) _momentum.y /= 5;
    }
    _momentum = _momentum * _inertia;
    if (std::abs(_momentum.x) < kRest) _momentum.x = 0;
    if (std::abs(_momentum.y) < kRest) _momentum.y = 0;
    const CCPoint step = correction + _momentum;
    if (step != CCPointZero) _moveTo(getPosition() + step);
}

void LayerPanZoom::_easeScale() {
    const float before = getScale(), correction = towards(before, _minScale, _maxScale);
    if (correction == 0) return;
    const float limit = correction > 0 ? _minScale : _maxScale;
    // Near the end it lands on the limit itself. Steps of a tenth would otherwise go on with ever
    // smaller changes, each of them told to the delegate.
    const float scale = std::abs(limit - before - correction) < 0.001f ? limit : before + correction;
    Layer::setScale(scale);
    _moveTo(getPosition() - _zoomAnchor * (scale - before));
}

void LayerPanZoom::zoomOutAnimated(float duration) {
    runAction(CCEaseSineIn::create(CCScaleTo::create(duration, _minScale)));
    runAction(CCEaseSineIn::create(CCMoveTo::create(duration, _bounds.origin)));
}

CCPoint LayerPanZoom::_getMiddle() const {
    const CCPoint corner = _bounds.origin - (_inner.origin - _bounds.origin) * (getScale() - 1);
    return corner + CCPoint(_inner.size.width / 2, _inner.size.height / 2);
}

// Undoes place = position + point * scale: with the middle at 500, position -1000 and scale 2, the
// point is 750.
CCPoint LayerPanZoom::getFocus() const { return _focus ? *_focus : (_getMiddle() - getPosition()) / getScale(); }

void LayerPanZoom::focusOn(const CCPoint& point, float scale, bool animated) {
    cancelTouches();
    _focus = point;
    const CCPoint target = _getMiddle() - point * scale;
    if (!animated) {
        // The scale comes first, since _clamp works out the limits from the present one.
        Layer::setScale(scale);
        _moveTo(_clamp(target));
        return;
    }
    // Touches stay off on the way, even if the layer is hidden and shown again; _stepFocus
    // switches them on at the end.
    setTouchEnabled(false);
    _focusPosition = target;
    _focusScale = scale;
    _focusing = true;
}

void LayerPanZoom::_stepFocus() {
    const CCPoint before = getPosition();
    Layer::setScale(getScale() + (_focusScale - getScale()) / kFocusDivisor);
    _moveTo(_clamp(before + (_focusPosition - before) / kFocusDivisor));
    const CCPoint way = getPosition() - before;
    // Goes on while a step is at least 0.1 on either axis. Steps are a thirtieth of the rest, so
    // it ends with less than 3 points to go, or earlier where a limit holds the picture.
    if (std::abs(way.x) >= kRest || std::abs(way.y) >= kRest) return;
    _focusing = false;
    // Asks for sets of touches again; setTouchEnabled(true) would register for single ones, and
    // the handlers here take sets.
    setTouchEnabledWithSwallow(true, true);
    _moveTo(_clamp(getPosition()));
    // Told last, when the state is settled, so the delegate can start another focus from here.
    if (_delegate) _delegate->onPanZoomFocusFinished();
}

}  // namespace vorlane
