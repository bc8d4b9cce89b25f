/*
 * Does the work of each action in startWithTarget(), once the base call has set the target.
 * isDone() is true from the base class, so an action ends in the same pass that starts it. Calls
 * on an object are wrapped in a lambda with a weak pointer to it, so every call action ends up as
 * a CCCallFunc with one stored function.
 */
#include "cocos2d/actions/CCInstantActions.h"

#include "cocos2d/nodes/CCNode.h"

namespace cocos2d {

namespace {

// Makes a call on an object if it is still there, and holds it meanwhile.
template <class Call>
std::function<void(CCNode*)> callOn(CCObject* target, Call call) {
    return [target = WeakPtr<CCObject>(target), call](CCNode* node) {
        const CCHold<CCObject> held(target.get());
        if (held) call(held.get(), node);
    };
}

}  // namespace

CCCallFunc* CCCallFunc::create(CCObject* target, CCSelector selector) {
    return create(callOn(target, [selector](CCObject* object, CCNode*) { selector(object); }));
}

CCCallFunc* CCCallFunc::create(std::function<void(CCNode* node)> call) {
    auto* action = autoreleased(new CCCallFunc);
    action->_call = std::move(call);
    return action;
}

CCObject* CCCallFunc::copyWithZone() const { return asCopy(create(_call)); }

void CCCallFunc::startWithTarget(CCNode* target) {
    CCAction::startWithTarget(target);
    // The call may remove the node from its parent; the hold keeps the node alive until the call
    // returns.
    const CCHold<CCNode> held(target);
    if (_call) _call(target);
}

// Makes a plain CCCallFunc, so the inherited copyWithZone() loses nothing.
CCCallFunc* CCCallFuncN::create(CCObject* target, CCNodeSelector selector) { return CCCallFunc::create(callOn(target, selector)); }

// data is a bare pointer, passed on as it is; it must stay valid as long as the action or a copy
// of it may run.
CCCallFunc* CCCallFuncND::create(CCObject* target, CCDataSelector selector, void* data) {
    return CCCallFunc::create(callOn(target, [selector, data](CCObject* object, CCNode* node) { selector(object, node, data); }));
}

CCShow* CCShow::create() { return autoreleased(new CCShow); }
CCObject* CCShow::copyWithZone() const { return asCopy(create()); }

void CCShow::startWithTarget(CCNode* target) {
    CCAction::startWithTarget(target);
    target->setVisible(true);
}

CCHide* CCHide::create() { return autoreleased(new CCHide); }
CCObject* CCHide::copyWithZone() const { return asCopy(create()); }

void CCHide::startWithTarget(CCNode* target) {
    CCAction::startWithTarget(target);
    target->setVisible(false);
}

CCToggleVisibility* CCToggleVisibility::create() { return autoreleased(new CCToggleVisibility); }
CCObject* CCToggleVisibility::copyWithZone() const { return asCopy(create()); }

void CCToggleVisibility::startWithTarget(CCNode* target) {
    CCAction::startWithTarget(target);
    target->setVisible(!target->isVisible());
}

CCRemoveSelf* CCRemoveSelf::create() { return autoreleased(new CCRemoveSelf); }
CCObject* CCRemoveSelf::copyWithZone() const { return asCopy(create()); }

void CCRemoveSelf::startWithTarget(CCNode* target) {
    CCAction::startWithTarget(target);
    // When this takes the node's last owner away, mayGoOn() turns false and a sequence begins none
    // of its later parts.
    target->removeFromParent();
}

}  // namespace cocos2d
