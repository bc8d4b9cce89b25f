/*
 * Shows a container through a clipping window and moves it by drag, coasting, spring and
 * animation. Touches and setters change the offsets of two independent axes, which keep fractions,
 * and _placeContainer() carries them over to the container. Once a frame updateNow() advances a
 * running animation; the axes coast, spring back and seek a page only when there is neither an
 * animation nor a finger. Touches and frames arrive only between onEnter() and onExit().
 */
#include "Widget/SimpleScrollView.h"

#include <algorithm>
#include <cmath>

#include "Effect/QBDrawNode.h"
#include "Util/utilsMath.h"
#include "Widget/parts.h"
#include "cocos2d/director/CCDirector.h"
#include "cocos2d/nodes/CCClippingNode.h"
#include "cocos2d/touches/CCTouchDispatcher.h"

namespace vorlane {

namespace {

// The first is the straight distance from the start, the second the sum of both directions, so a
// drag can begin and still end as a click: 15 right and 15 up make 21.2 and 30.
constexpr float kDragStart = 20, kClickTravel = 32;  // points
constexpr float kVelocityFactor = 24, kPulledVelocityFactor = 10;
constexpr float kDeceleration = 16, kOutsideDeceleration = 4;
constexpr float kSpringFactor = 10;
constexpr float kMinStep = 0.05f;

CCTouchDispatcher* getDispatcher() { return CCDirector::sharedDirector()->getTouchDispatcher(); }

}  // namespace

SimpleScrollView* SimpleScrollView::create(CCNode* container, const CCSize& viewSize, bool multiTouch) {
    auto* view = autoreleased(new SimpleScrollView);
    view->initWithContainer(container, viewSize, multiTouch);
    return view;
}

void SimpleScrollView::initWithContainer(CCNode* container, const CCSize& viewSize, bool multiTouch) {
    _multiTouch = multiTouch;
    _viewSize = viewSize;
    _container = container ? container : CCNode::create();
    _container->setPosition(CCPointZero);
    setContentSize(viewSize);

    // The rectangle is the stencil, so only the container is clipped, not children added to the
    // view itself.
    QBDrawNode* window = QBDrawNode::create();
    window->drawRect(CCRect(CCPointZero, viewSize), {0, 0, 0, 1});
    window->setContentSize(viewSize);
    CCClippingNode* clip = CCClippingNode::create(window);
    clip->addChild(_container);
    addChild(clip);
}

// --- limits

float SimpleScrollView::Axis::inside(float value) const { return std::max(min, std::min(value, max)); }

// Until this is called drag() ignores the axis. If min were above max, inside() would return min
// for any value. The speed is kept.
void SimpleScrollView::Axis::setLimits(float newMin, float newMax, bool clamps, bool bouncing, bool fixed) {
    isEnabled = true;
    min = newMin;
    max = newMax;
    bounces = bouncing;
    isFixed = fixed;
    if (clamps) offset = inside(offset);
}

// Clamping changes the offset alone; the container follows when it is placed next. The flag is
// replaced, so false here drops a notice still pending.
void SimpleScrollView::setHorizontalScroll(bool bounce, bool dirty, bool clamp, float min, float max) {
    _x.setLimits(min, max, clamp, bounce, false);
    _dirty = dirty;
}

void SimpleScrollView::setVerticalScroll(bool bounce, bool dirty, bool clamp, float min, float max) {
    _y.setLimits(min, max, clamp, bounce, false);
    _dirty = dirty;
}

void SimpleScrollView::setHorizontalLimits(bool clamp, float min, float max) {
    _x.setLimits(min, max, clamp, false, true);
    _dirty = true;
}

void SimpleScrollView::setVerticalLimits(bool clamp, float min, float max) {
    _y.setLimits(min, max, clamp, false, true);
    _dirty = true;
}

void SimpleScrollView::setScrollLimits(bool bounce, bool dirty, bool animated, float minX, float maxX, float minY, float maxY) {
    const CCPoint before = getOffset();
    _x.setLimits(minX, maxX, true, bounce && minX != maxX, minX == maxX);
    _y.setLimits(minY, maxY, true, bounce && minY != maxY, minY == maxY);
    const CCPoint inside = getOffset();
    if (animated) {
        // Clamping has already moved the offset, so it is put back for the animation to start from
        // the old place.
        setOffset(before, dirty);
        scrollTo(inside);
    } else {
        setOffset(CCPoint(std::trunc(inside.x), std::trunc(inside.y)), dirty);
    }
}

void SimpleScrollView::setHorizontalPaging(int pageSize, bool gridFromMinimum, float speedThreshold, float factor) {
    _x.paging = {pageSize, gridFromMinimum, speedThreshold, factor};
}

void SimpleScrollView::setVerticalPaging(int pageSize, bool gridFromMinimum, float speedThreshold, float factor) {
    _y.paging = {pageSize, gridFromMinimum, speedThreshold, factor};
}

// --- place

void SimpleScrollView::scrollTo(const CCPoint& target, float factor) {
    if (_touching) return;
    _animating = true;
    _animationTarget = target;
    _animationFactor = factor;
    // The axes don't step during the animation, so a speed left over would carry the view off its
    // target afterwards.
    _x.speed = _y.speed = 0;
}

// Neither clamps nor ends an animation or coasting. The delegate hears of it at a later step, not
// from here.
void SimpleScrollView::setOffset(const CCPoint& offset, bool dirty) {
    _x.offset = offset.x;
    _y.offset = offset.y;
    _dirty = dirty;
    _placeContainer();
}

void SimpleScrollView::resetOffset() {
    _x.offset = _y.offset = 0;
    _x.speed = _y.speed = 0;
    _animating = false;
    _placeContainer();
}

float SimpleScrollView::getVerticalExtent() const {
    const float y = getContainerPosition().y;
    return std::abs(y - _y.inside(y)) + _viewSize.height + std::abs(_y.max - _y.min);
}

// Whole points keep texts and pictures sharp.
void SimpleScrollView::_placeContainer() { _container->setPosition(std::trunc(_x.offset), std::trunc(_y.offset)); }

// --- movement

void SimpleScrollView::update(float) { updateNow(); }

void SimpleScrollView::updateNow() {
    const CCPoint before = getOffset();
    if (_animating) _animate();
    const bool isFixed = _x.isFixed && _y.isFixed;
    if (!isFixed && !_touching && !_animating) {
        // The set frame interval, not the time really passed, so a late frame doesn't make the
        // content leap.
        const auto step = static_cast<float>(CCDirector::sharedDirector()->getAnimationInterval());
        _x.step(step);
        _y.step(step);
    }
    _placeContainer();
    if (!isFixed) _tellScrolled(before);
}

void SimpleScrollView::_animate() {
    utils::smoothTowardF(_x.offset, _animationTarget.x, _animationFactor, kMinStep);
    utils::smoothTowardF(_y.offset, _animationTarget.y, _animationFactor, kMinStep);
    const CCPoint rest = _animationTarget - getOffset();
    if (std::abs(rest.x) >= 1 || std::abs(rest.y) >= 1) return;
    _x.offset = _animationTarget.x;
    _y.offset = _animationTarget.y;
    _animating = false;
}

void SimpleScrollView::Axis::step(float dt) {
    // Taken before anything moves: even if the spring brings the offset inside now, this step
    // still brakes with the outside factor and paging waits for the next one.
    const bool isOutside = isEnabled && offset != inside(offset);
    if (isOutside) utils::smoothTowardF(offset, inside(offset), kSpringFactor, kMinStep);
    if (speed != 0) {
        offset += dt * speed;
        utils::smoothTowardF(speed, 0, isOutside ? kOutsideDeceleration : kDeceleration, kMinStep);
        if (isEnabled && !bounces) offset = inside(offset);
    }
    // At a limit no page is sought, so the content can rest at its end even where that is no
    // multiple of the page size.
    const bool findsPage = paging.size >= 1 && !isOutside && std::abs(speed) < paging.speedThreshold && offset > min && offset < max;
    if (findsPage) utils::smoothTowardF(offset, inside(findPage()), paging.factor, kMinStep);
}

// The nearest one. Ways run below 0, so half a page more and cutting off rounds them.
float SimpleScrollView::Axis::findPage() const {
    // With pages of 100, an offset of -130 gives -180 / 100 = -1 and so -100, while -160 gives
    // -200. From a minimum of -300, an offset of -170 is a way of -130, which leads to -200.
    const float way = paging.fromMinimum ? min - offset : offset;
    const int pages = static_cast<int>(way - static_cast<float>(paging.size / 2)) / paging.size;
    const auto place = static_cast<float>(pages * paging.size);
    return paging.fromMinimum ? min - place : place;
}

void SimpleScrollView::_tellScrolled(const CCPoint& before) {
    const CCPoint delta = getOffset() - before;
    if (!_dirty && delta == CCPointZero) return;
    // Cleared before the call, so a delegate that sets it again from there is told at the next
    // step.
    _dirty = false;
    if (_delegate) _delegate->scrollViewDidScroll(this, delta);
}

// --- touches

void SimpleScrollView::onEnter() {
    // A standard delegate gets touches in sets and keeps none from others; a targeted one swallows
    // those that ccTouchBegan() claims.
    if (_multiTouch) getDispatcher()->addStandardDelegate(this, _touchPriority);
    else getDispatcher()->addTargetedDelegate(this, _touchPriority, true);
    CCNodeRGBA::onEnter();
    scheduleUpdate();
}

void SimpleScrollView::onExit() {
    // No end of the touch is heard after removal, and _touching left on would block steps and
    // scrollTo() later.
    _touching = _dragStarted = false;
    getDispatcher()->removeDelegate(this);
    unscheduleUpdate();
    CCNodeRGBA::onExit();
}

void SimpleScrollView::setTouchPriority(int priority) {
    _touchPriority = priority;
    getDispatcher()->setPriority(this, priority);
}

void SimpleScrollView::setTouchDisabled(bool disabled) {
    _touchDisabled = disabled;
    if (disabled) setDragging(false);  // its end won't be heard
}

void SimpleScrollView::setDragging(bool dragging) {
    _touching = dragging;
    if (!dragging) _dragStarted = false;
}

// Works in the parent's space, so the view's own scale, rotation and anchor play no part: its
// position is its lower left corner.
CCPoint SimpleScrollView::_toView(CCTouch* touch) const {
    const CCPoint point = getParent() ? getParent()->convertTouchToNodeSpace(touch) : touch->getLocation();
    return point - getPosition();
}

bool SimpleScrollView::isTouchInView(CCTouch* touch) const { return touch && CCRect(CCPointZero, _viewSize).containsPoint(_toView(touch)); }

bool SimpleScrollView::isClick() const { return _travel < kClickTravel; }

bool SimpleScrollView::ccTouchBegan(CCTouch* touch, CCEvent*) {
    if (_touchDisabled || !isTouchInView(touch) || !mayReach(this, touch)) return false;
    if (_touching) return true;  // a second finger does nothing here, nor to what lies below
    _touching = true;
    _touchId = touch->getID();
    _beganPoint = _lastPoint = _toView(touch);
    _offsetAtBegin = getOffset();
    _travel = 0;
    // updateNow() animates even while a finger is down, so the animation would otherwise pull
    // against the drag.
    _animating = false;
    if (_delegate) _delegate->scrollViewTouchBegan(this, _beganPoint);
    return true;
}

void SimpleScrollView::ccTouchMoved(CCTouch* touch, CCEvent*) {
    if (!_touching || !follows(touch)) return;
    // _lastPoint stays as well, so a finger that comes back moves the content by its whole way
    // outside at once.
    if (!_touchOutsideAllowed && !touch->isFromWheel() && !isTouchInView(touch)) return;
    const CCPoint point = _toView(touch), fromStart = point - _beganPoint;
    // Stays on until release. The way made before isn't caught up: with moves of 8 points in one
    // direction, the third, at 24, is the first to shift the content, and only by 8.
    if (fromStart.getLength() >= kDragStart) _dragStarted = true;
    const CCPoint way = point - _lastPoint, before = getOffset();
    _lastPoint = point;
    _travel = std::max(_travel, std::abs(fromStart.x) + std::abs(fromStart.y));  // a finger that trembles stays where it is
    _x.drag(way.x, _dragStarted);
    _y.drag(way.y, _dragStarted);
    _placeContainer();
    _tellScrolled(before);
}

void SimpleScrollView::Axis::drag(float way, bool hasStarted) {
    if (!isEnabled) return;
    const float wanted = offset + (hasStarted ? way : 0);
    const float beyond = std::abs(wanted - inside(wanted));
    const bool isPulled = bounces && beyond != 0;
    if (hasStarted) {
        const float fullPull = getWindowSize().width / 11;
        // The further the pull beyond a limit, the less the content follows: a resistance of 0.5
        // lets a move of 10 shift it by 5, and at 1 it stays put.
        const float resistance = isPulled ? utils::mapRange(beyond, 0, fullPull, 0.01f, 1, true) : 0;
        offset += way * (1 - resistance);
    }
    if (!bounces) offset = inside(offset);
    speed = way * (isPulled ? kPulledVelocityFactor : kVelocityFactor);
}

bool SimpleScrollView::_letGo(CCTouch* touch) {
    if (!_touching || !follows(touch)) return false;
    // Cleared before the delegate is told, so that it can call scrollTo(), which a drag would
    // block.
    _touching = _dragStarted = false;
    if (_delegate) _delegate->scrollViewTouchEnded(this, _offsetAtBegin);
    return true;
}

void SimpleScrollView::ccTouchEnded(CCTouch* touch, CCEvent*) {
    // The delegate may let go of the view in scrollViewTouchEnded(), yet members are read after
    // that.
    const RefPtr<SimpleScrollView> self(this);
    if (_letGo(touch) && _delegate && isClick()) _delegate->scrollViewClicked(this, _beganPoint);
}

// A press that is broken off, by a message of the system for example, is no click.
void SimpleScrollView::ccTouchCancelled(CCTouch* touch, CCEvent*) { _letGo(touch); }

CCTouch* SimpleScrollView::_findFirstFinger(CCSet* touches) const {
    for (CCObject* each : *touches) {
        if (auto* touch = static_cast<CCTouch*>(each); touch->getID() == 0) return touch;
    }
    return nullptr;
}

void SimpleScrollView::ccTouchesBegan(CCSet* touches, CCEvent* event) {
    CCTouch* touch = _findFirstFinger(touches);
    // An override may act before its own check, as the table tells its delegate first. Null counts
    // as outside.
    if (isTouchInView(touch)) ccTouchBegan(touch, event);
}

void SimpleScrollView::ccTouchesMoved(CCSet* touches, CCEvent* event) {
    if (CCTouch* touch = _findFirstFinger(touches)) ccTouchMoved(touch, event);
}

void SimpleScrollView::ccTouchesEnded(CCSet* touches, CCEvent* event) {
    if (CCTouch* touch = _findFirstFinger(touches)) ccTouchEnded(touch, event);
}

void SimpleScrollView::ccTouchesCancelled(CCSet* touches, CCEvent* event) {
    if (CCTouch* touch = _findFirstFinger(touches)) ccTouchCancelled(touch, event);
}

}  // namespace vorlane
