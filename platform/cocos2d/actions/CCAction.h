#pragma once

#include "cocos2d/base/CCObject.h"

namespace cocos2d {

class CCNode;

// Something that a node does over time or at once. Belongs to one node; for many nodes run copies (copyWithZone).
class CCAction : public CCObject {
public:
    virtual void startWithTarget(CCNode* target);  // when the action's turn comes, not when it is made
    virtual void step(float dt) {}
    virtual void update(float t) override {}
    virtual bool isDone() const { return true; }
    virtual void stop();

    CCNode* getTarget() const { return _target.get(); }  // null before the start, after the end, and once the node is gone
    int getTag() const { return _tag; }
    void setTag(int tag) { _tag = tag; }

    virtual float getDuration() const { return 0; }
    // What an ended action did not need of the time that its last step gave.
    virtual float getTimeLeft(float given) const { return given; }

protected:
    // False once the action was stopped, or its node was paused or let go of. Composed actions ask after every part.
    bool mayGoOn() const;
    // For copyWithZone: makes a new action the caller's own.
    CCObject* asCopy(CCAction* created) const;

private:
    friend class CCActionList;
    friend class CCActionPart;

    WeakPtr<CCNode> _target;
    int _tag = -1;
    bool _isRun = false;  // some node has it
};

// An action that lasts: update gets t from 0 to 1, the last one exactly 1, and isDone() is true within it.
class CCActionInterval : public CCAction {
public:
    virtual bool initWithDuration(float seconds);
    float getDuration() const override { return duration; }
    float getTimeLeft(float given) const override;

    void startWithTarget(CCNode* target) override;
    void step(float dt) override;
    bool isDone() const override { return elapsed >= duration && !firstTick; }
    // In place of step, for an action that holds this one and bends its time.
    void follow(float t, float seconds);

protected:
    float duration = 0;
    float elapsed = 0;
    bool firstTick = true;
};

}  // namespace cocos2d
