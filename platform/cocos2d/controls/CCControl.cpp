/*
 * Keeps a control's state, its targets and its place in the touch dispatcher. A change of state
 * ends in needsLayout(), where subclasses redraw, and events go out through
 * sendActionsForControlEvents. The control is registered for touches when it enters, if touch is
 * enabled, and removed when it exits.
 */
#include "cocos2d/controls/CCControl.h"

#include "cocos2d/director/CCDirector.h"
#include "cocos2d/touches/CCTouchDispatcher.h"

namespace cocos2d {

CCControl::CCControl() { setAnchorPoint(CCPoint(0.5f, 0.5f)); }

CCControl::~CCControl() = default;

void CCControl::addTargetWithActionForControlEvents(CCObject* target, CCControlSelector action, unsigned events) {
    _targets.push_back({target, action, events});
}

void CCControl::sendActionsForControlEvents(unsigned events) {
    const CCHold<CCControl> self(this);
    // A copy, as an action may add targets and so move the vector that is being walked.
    const std::vector<Target> targets = _targets;
    for (const Target& target : targets) {
        // Masks are bit sets: a target added for 33 (1 | 32) is called for 32 but not for 2. The
        // action gets the events sent, not its mask.
        if (!(target.events & events)) continue;
        const CCHold<CCObject> object(target.object.get());
        if (object) target.action(object, this, events);
        // The action may have dropped the last owner. Only the hold above then keeps the control,
        // and the remaining targets are skipped.
        if (!isOwned()) return;
    }
}

void CCControl::setEnabled(bool on) {
    enabled = on;
    if (!on) _highlighted = false;
    state = !on ? CCControlStateDisabled : _highlighted ? CCControlStateHighlighted : CCControlStateNormal;
    needsLayout();
}

void CCControl::setHighlighted(bool on) {
    _highlighted = on;
    // While disabled, only the flag changes; setEnabled(true) later turns it into the state.
    if (state != CCControlStateDisabled) state = on ? CCControlStateHighlighted : CCControlStateNormal;
    needsLayout();
}

void CCControl::setSelected(bool on) {
    _selected = on;
    needsLayout();
}

void CCControl::setTouchPriority(int priority) {
    _touchPriority = priority;
    CCDirector::sharedDirector()->getTouchDispatcher()->setPriority(this, priority);
}

void CCControl::setTouchEnabled(bool on) {
    if (_touchEnabled == on) return;
    _touchEnabled = on;
    // A control that is not running is left to onEnter.
    if (isRunning()) _registerTouches();
}

void CCControl::_registerTouches() {
    CCTouchDispatcher* dispatcher = CCDirector::sharedDirector()->getTouchDispatcher();
    if (_touchEnabled) dispatcher->addTargetedDelegate(this, _touchPriority, true);
    else dispatcher->removeDelegate(this);
}

void CCControl::onEnter() {
    if (_touchEnabled) _registerTouches();  // before its children, so that controls on it are asked first
    CCNodeRGBA::onEnter();
}

void CCControl::onExit() {
    CCDirector::sharedDirector()->getTouchDispatcher()->removeDelegate(this);
    CCNodeRGBA::onExit();
}

}  // namespace cocos2d
