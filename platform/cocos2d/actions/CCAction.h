#pragma once

#include "cocos2d/base/CCObject.h"

namespace cocos2d {

class CCNode;

// Something that a node does over time or at once. Belongs to one node; for many nodes run copies (copyWithZone).
class CCAction : public CCObject {
public:
    virtual void startWithTarget(CCNode* target);  // when the action's turn comes, not when it is made
    virtual void step(float dt);
    virtual void update(float t) override {}
    virtual bool isDone() const { return true; }
    virtual void stop();

    CCNode* getTarget() const { return _target; }
    int getTag() const { return _tag; }
    void setTag(int tag) { _tag = tag; }

private:
    CCNode* _target = nullptr;
    int _tag = -1;
};

// An action that lasts: update gets t from 0 to 1, the last one exactly 1, and isDone() is true within it.
class CCActionInterval : public CCAction {
public:
    virtual bool initWithDuration(float seconds);
    float getDuration() const { return duration; }

    void startWithTarget(CCNode* target) override;
    void step(float dt) override;
    bool isDone() const override { return elapsed >= duration && !firstTick; }

protected:
    float duration = 0;
    float elapsed = 0;
    bool firstTick = true;
};

}  // namespace cocos2d
