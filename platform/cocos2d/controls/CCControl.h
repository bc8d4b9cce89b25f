#pragma once

#include "cocos2d/nodes/CCNodeRGBA.h"
#include "cocos2d/touches/CCTouch.h"

namespace cocos2d {

enum : unsigned {
    CCControlEventTouchDown = 1,
    CCControlEventTouchDragInside = 2,
    CCControlEventTouchDragOutside = 4,
    CCControlEventTouchDragEnter = 8,
    CCControlEventTouchDragExit = 16,
    CCControlEventTouchUpInside = 32,
    CCControlEventTouchUpOutside = 64,
    CCControlEventTouchCancel = 128,
};

enum { CCControlStateNormal = 1, CCControlStateHighlighted = 2, CCControlStateDisabled = 4 };

// A node that is operated by touch and tells its targets. Claims and swallows touches at priority -1, in front of screens
// and lists. Targets are weak. Anchor (0.5, 0.5).
class CCControl : public CCNodeRGBA, public CCTouchDelegate {
public:
    CCControl();
    ~CCControl() override;

    // Targets are called in the order of adding, with (sender, event).
    void addTargetWithActionForControlEvents(CCObject* target, CCControlSelector action, unsigned events);
    virtual void sendActionsForControlEvents(unsigned events);

    virtual void setEnabled(bool on);
    virtual bool isEnabled() const { return enabled; }
    virtual void setHighlighted(bool on);
    virtual bool isHighlighted() const { return _highlighted; }
    virtual void setSelected(bool on);
    virtual bool isSelected() const { return _selected; }
    virtual void needsLayout() {}

    void setTouchPriority(int priority);
    int getTouchPriority() const { return _touchPriority; }
    void setTouchEnabled(bool on);  // off: the control is only drawn
    bool isTouchEnabled() const { return _touchEnabled; }

    void onEnter() override;
    void onExit() override;

protected:
    int state = CCControlStateNormal;
    bool enabled = true;

private:
    struct Target {
        WeakPtr<CCObject> object;
        CCControlSelector action;
        unsigned events;
    };

    void _registerTouches();

    std::vector<Target> _targets;
    int _touchPriority = -1;
    bool _touchEnabled = true;
    bool _highlighted = false;
    bool _selected = false;
};

}  // namespace cocos2d
