/*
 * Keeps the tree of nodes, their place, their running state and their drawing. A parent holds its
 * children in an array, and a child points back without owning. Adding ends in the addChild with z
 * and tag, removing in _letGo; these two keep the pointer, the array and the running state in
 * step. A visit goes down the tree, sorting children and computing transforms where a change has
 * marked them as old. Callbacks may change the tree on the way, so the loops that call them ask
 * again whether a child still belongs here.
 */
#include "cocos2d/nodes/CCNode.h"

#include <cmath>

#include "cocos2d/actions/CCActionList.h"
#include "cocos2d/base/CCArray.h"
#include "cocos2d/base/CCLog.h"
#include "cocos2d/base/CCWalk.h"
#include "cocos2d/director/CCDirector.h"
#include "cocos2d/director/CCScheduler.h"
#include "cocos2d/gl/CCGLProgram.h"
#include "cocos2d/gl/CCGLState.h"
#include "cocos2d/touches/CCTouch.h"

namespace cocos2d {

namespace {

constexpr float kRadians = static_cast<float>(M_PI / 180);

CCScheduler* scheduler() { return CCDirector::sharedDirector()->getScheduler(); }

}  // namespace

CCNode* CCNode::create() {
    auto* node = autoreleased(new CCNode);
    return node->init() ? node : nullptr;
}

CCNode::CCNode() = default;

CCNode::~CCNode() {
    if (_actions) _actions->end();
    // The local keeps the array alive until the loop is over.
    const RefPtr<CCArray> children = std::move(_children);
    if (!children) return;
    for (CCNode* child : children->as<CCNode>()) {
        // Cleared before onExit, so that the child can't reach a parent that is half destroyed.
        child->_parent = nullptr;
        if (child->_running) child->onExit();  // somebody else may keep it
    }
}

// --- tree

CCArray* CCNode::getChildren() const {
    if (!_children) _children = RefPtr<CCArray>::adopt(new CCArray);
    return _children;
}

// Makes no array, unlike getChildren, so it suits a mere question.
int CCNode::getChildrenCount() const { return _children ? _children->count() : 0; }

// Looks at direct children only. Of several with the same tag the first in the array wins, and
// sorting may change which one that is.
CCNode* CCNode::getChildByTag(int tag) const {
    if (!_children) return nullptr;
    for (CCNode* child : _children->as<CCNode>()) {
        if (child->_tag == tag) return child;
    }
    return nullptr;
}

// A node counts as below itself, so addChild also refuses to add a node to itself.
bool CCNode::_isBelow(const CCNode* node) const {
    const CCNode* above = this;
    while (above && above != node) above = above->_parent;
    return above != nullptr;
}

void CCNode::_append(CCNode* child) {
    auto* last = static_cast<CCNode*>(getChildren()->lastObject());
    // Comparing with the last child is enough: a sorted array stays sorted unless the new one
    // belongs before it. After a last z of 3, a 3 or 5 needs no sorting, a 1 does.
    if (last && child->_isDrawnBefore(last)) _childrenNeedSorting = true;
    _children->addObject(child);
}

// Looks from the last child down, where the next one to go mostly is.
void CCNode::_forget(CCNode* child) {
    // Ends at -1, and removes nothing, if the child isn't in the array.
    int index = getChildrenCount() - 1;
    while (index >= 0 && _children->objectAtIndex(index) != child) --index;
    if (index >= 0) _children->removeObjectAtIndex(index);
}

void CCNode::addChild(CCNode* child) {
    if (CCAssert(child, "A node takes no null child")) addChild(child, child->_zOrder, child->_tag);
}

void CCNode::addChild(CCNode* child, int z) {
    if (CCAssert(child, "A node takes no null child")) addChild(child, z, child->_tag);
}

void CCNode::addChild(CCNode* child, int z, int tag) {
    if (!CCAssert(child, "A node takes no null child")) return;
    // Checked before anything changes. A ring of parents would keep the walks up the tree, such as
    // nodeToWorldTransform, from ending.
    if (!CCAssert(!_isBelow(child), "A node can't be added below itself")) return;
    // The old parent may hold the last reference, which is dropped before this node takes its own.
    const RefPtr<CCNode> held = child;
    if (!CCAssert(!child->_parent, "The child has a parent already and leaves it")) child->removeFromParentAndCleanup(false);
    // Set before _append, which compares the z.
    child->_zOrder = z;
    child->_tag = tag;
    child->_parent = this;
    _append(child);
    // Comes before onEnter, so that what depends on the parent, such as a cascaded colour, is
    // right when the child enters.
    child->onParentChanged();
    if (_running && !child->_running) child->onEnter();
}

void CCNode::_letGo(CCNode* child, bool cleanup) {
    // The array may hold the last reference, and the child is still used after _forget.
    const RefPtr<CCNode> held = child;
    // Exit and clean-up run while the child still has its parent, so their callbacks can reach it.
    if (child->_running) child->onExit();
    if (cleanup) child->cleanup();
    if (child->_parent != this) return;  // a callback has moved it
    child->_parent = nullptr;
    _forget(child);
    child->onParentChanged();
}

void CCNode::removeChild(CCNode* child, bool cleanup) {
    if (child && child->_parent == this) _letGo(child, cleanup);
}

void CCNode::removeAllChildrenWithCleanup(bool cleanup) {
    if (!_children) return;
    const CCWalk<CCNode> children(*_children);
    // Goes from the last child down, where _forget finds it at the first look.
    for (int i = children.count() - 1; i >= 0; --i) {
        if (children[i]->_parent == this) _letGo(children[i], cleanup);
    }
}

void CCNode::removeFromParentAndCleanup(bool cleanup) {
    // The parent may have held the last reference, so the node may be gone after this call.
    if (_parent) _parent->removeChild(this, cleanup);
}

void CCNode::reorderChild(CCNode* child, int z) {
    if (!CCAssert(child && child->_parent == this, "Only a child can be reordered")) return;
    const RefPtr<CCNode> held = child;
    // Taking the child out and appending it puts it above its equals. It neither exits nor enters,
    // and its parent stays the same.
    _forget(child);
    child->_zOrder = z;
    _append(child);
}

void CCNode::setZOrder(int z) {
    // With a parent, even an unchanged z moves the node on top of its equals.
    if (_parent) _parent->reorderChild(this, z);
    else _zOrder = z;
}

void CCNode::setOrderOfArrival(int order) {
    if (_orderOfArrival == order) return;
    _orderOfArrival = order;
    if (_parent) _parent->_childrenNeedSorting = true;
}

bool CCNode::_isDrawnBefore(const CCNode* sibling) const {
    // At equal z, an arrival of 2 is drawn before one of 5; a z of 1 comes after both, whatever
    // its arrival.
    return _zOrder != sibling->_zOrder ? _zOrder < sibling->_zOrder : _orderOfArrival < sibling->_orderOfArrival;
}

void CCNode::sortAllChildren() {
    if (!_childrenNeedSorting) return;
    _childrenNeedSorting = false;
    // Children equal in z and arrival compare as neither before the other, so their order of
    // adding holds only if the sort is stable.
    _children->sort([](CCObject* a, CCObject* b) { return static_cast<CCNode*>(a)->_isDrawnBefore(static_cast<CCNode*>(b)); });
}

// --- place

void CCNode::setPosition(const CCPoint& position) { _change(_position, position); }

void CCNode::setScale(float scale) {
    // _change marks the transform as old only if the value differs, so repeating a scale costs no
    // new computation.
    _change(_scaleX, scale);
    _change(_scaleY, scale);
}

void CCNode::setScale(float x, float y) {
    _change(_scaleX, x);
    _change(_scaleY, y);
}

void CCNode::setScaleX(float x) { _change(_scaleX, x); }
void CCNode::setScaleY(float y) { _change(_scaleY, y); }

void CCNode::setRotation(float degrees) {
    _change(_rotationX, degrees);
    _change(_rotationY, degrees);
}

// Tilts the y axis alone, as setRotationY tilts the x axis; with unequal angles the node is
// sheared and not just turned.
void CCNode::setRotationX(float degrees) { _change(_rotationX, degrees); }
void CCNode::setRotationY(float degrees) { _change(_rotationY, degrees); }
void CCNode::setAnchorPoint(const CCPoint& share) { _change(_anchorPoint, share); }
void CCNode::ignoreAnchorPointForPosition(bool ignore) { _change(_ignoresAnchor, ignore); }
void CCNode::setContentSize(const CCSize& size) { _change(_contentSize, size); }

CCRect CCNode::boundingBox() const { return nodeToParentTransform().apply(CCRect(CCPointZero, _contentSize)); }

// --- spaces

// Skews, scales and turns around the anchor, which then lies on the position.
CCAffineTransform CCNode::_computeTransform() const {
    CCAffineTransform result;
    if (_rotationX != 0 || _rotationY != 0) {
        // The minus makes positive degrees turn clockwise: at 90 the x axis (1, 0) becomes (0,
        // -1), which points down.
        const float x = -_rotationX * kRadians, y = -_rotationY * kRadians;
        result = {std::cos(y) * _scaleX, std::sin(y) * _scaleX, -std::sin(x) * _scaleY, std::cos(x) * _scaleY, 0, 0};
    } else {
        result = {_scaleX, 0, 0, _scaleY, 0, 0};
    }
    if (_skewX != 0 || _skewY != 0) {
        // The skew stands on the left of concat, so it applies before scale and turn.
        result = CCAffineTransform{1, std::tan(_skewY * kRadians), std::tan(_skewX * kRadians), 1, 0, 0}.concat(result);
    }
    const CCPoint anchor(_anchorPoint.x * _contentSize.width, _anchorPoint.y * _contentSize.height);
    // The result has no translation yet, so apply only scales and turns the anchor. Size 100 x 50,
    // anchor (0.5, 0.5), scale 2, position (200, 100): the anchor (50, 25) becomes (100, 50) and
    // the origin (100, 50), which puts the anchor at (200, 100). With the anchor ignored the
    // origin is (150, 75).
    const CCPoint origin = _position + (_ignoresAnchor ? anchor : CCPointZero) - result.apply(anchor);
    result.tx = origin.x;
    result.ty = origin.y;
    return result;
}

CCAffineTransform CCNode::nodeToParentTransform() const {
    // The flag starts out false, so a new node relies on the default transform being the identity.
    if (_transformIsOld) {
        _transform = _computeTransform();
        _transformIsOld = false;
    }
    return _transform;
}

CCAffineTransform CCNode::nodeToWorldTransform() const {
    CCAffineTransform result = nodeToParentTransform();
    // Goes from the node outwards, as concat applies its left side first.
    for (const CCNode* above = _parent; above; above = above->_parent) result = result.concat(above->nodeToParentTransform());
    return result;
}

CCPoint CCNode::convertTouchToNodeSpace(CCTouch* touch) const { return convertToNodeSpace(touch->getLocation()); }

// --- life

void CCNode::onEnter() {
    // Set first: a child added by a callback from here on enters in addChild, and the loop then
    // skips it.
    _running = true;
    _arrive();
    resumeSchedulerAndActions();
    if (!_children) return;
    for (CCNode* child : CCWalk<CCNode>(*_children)) {
        // A child's onEnter may take this node out again; the children after it must then not
        // enter.
        if (child->_parent == this && _running && !child->_running) child->onEnter();
    }
}

void CCNode::onExit() {
    _running = false;  // first: callbacks on the way may take out this node, or add children that shall not enter
    if (_children) {
        for (CCNode* child : CCWalk<CCNode>(*_children)) {
            if (child->_parent == this && child->_running) child->onExit();
        }
    }
    pauseSchedulerAndActions();
}

void CCNode::setVisible(bool visible) {
    // Showing a node that is visible already doesn't count as a new arrival.
    if (visible && !_visible) _arrive();
    _visible = visible;
}

void CCNode::_arrive() { _arrival = CCClickSeries::shared().getNow(); }

bool CCNode::isNewTo(const CCTouch* touch, bool decides) const { return touch && CCClickSeries::shared().isNew(_arrival, *touch, decides); }

void CCNode::cleanup() {
    stopAllActions();
    unscheduleAllSelectors();
    if (!_children) return;
    for (CCNode* child : CCWalk<CCNode>(*_children)) {
        if (child->_parent == this) child->cleanup();
    }
}

// --- drawing

void CCNode::visit() {
    if (!_visible) return;
    ccGLPushMatrix();
    transform();
    if (getChildrenCount() == 0) {
        draw();
    } else {
        sortAllChildren();
        const CCWalk<CCNode> children(*_children);
        int next = 0;
        // Children with negative z lie behind the node's own drawing, the others on it: with -1, 0
        // and 2 the order is -1, the node, 0, 2. The loop stops at the first z from 0 up and so
        // needs the sorting above.
        for (; next < children.count() && children[next]->_zOrder < 0; ++next) {
            if (children[next]->_parent == this) children[next]->visit();
        }
        draw();
        for (; next < children.count(); ++next) {
            if (children[next]->_parent == this) children[next]->visit();
        }
    }
    ccGLPopMatrix();
}

void CCNode::transform() { ccGLMultMatrix(nodeToParentTransform()); }

void CCNode::setShaderProgram(CCGLProgram* program) { _shaderProgram = program; }
CCGLProgram* CCNode::getShaderProgram() const { return _shaderProgram; }

// --- actions and timers

CCAction* CCNode::runAction(CCAction* action) {
    if (!CCAssert(action, "A node runs no null action")) return nullptr;
    // The list takes over the paused state, so actions given to a node before it enters wait.
    if (!_actions) _actions = RefPtr<CCActionList>::adopt(new CCActionList(this, _paused));
    _actions->add(action);
    return action;
}

void CCNode::stopAction(CCAction* action) {
    if (_actions) _actions->remove(action);
}

void CCNode::stopAllActions() {
    if (_actions) _actions->removeAll();
}

void CCNode::stopActionByTag(int tag) { stopAction(getActionByTag(tag)); }

CCAction* CCNode::getActionByTag(int tag) const { return _actions ? _actions->find(tag) : nullptr; }

void CCNode::scheduleUpdateWithPriority(int priority) { scheduler()->_addUpdate(this, priority, _paused, false); }
void CCNode::unscheduleUpdate() { scheduler()->unscheduleUpdateForTarget(this); }

void CCNode::schedule(CCTimeSelector timer, float interval) { scheduler()->_addTimer(timer, this, interval, kCCRepeatForever, 0, _paused, false); }

// Interval 0 and no repeats: the timer fires once, after the delay.
void CCNode::scheduleOnce(CCTimeSelector timer, float delay) { scheduler()->_addTimer(timer, this, 0, 0, delay, _paused, false); }
void CCNode::unschedule(CCTimeSelector timer) { scheduler()->unscheduleSelector(timer, this); }
void CCNode::unscheduleAllSelectors() { scheduler()->unscheduleAllForTarget(this); }

void CCNode::pauseSchedulerAndActions() {
    // Kept here too, because actions and timers added during the pause must start paused.
    _paused = true;
    if (_actions) _actions->setPaused(true);
    scheduler()->_pause(this, true);
}

void CCNode::resumeSchedulerAndActions() {
    // A flag and not a count: one resume ends the pause, however often it was asked for.
    _paused = false;
    if (_actions) _actions->setPaused(false);
    scheduler()->resumeTarget(this);
}

}  // namespace cocos2d
