#pragma once

#include <vector>

#include "cocos2d/actions/CCAction.h"

// Actions made of others, which they hold. They hand the time that a part leaves over to the next one, so rounds keep their
// pace whatever the frames do.
namespace cocos2d {

class CCArray;

class CCSequence : public CCActionInterval {
public:
    template <class... Actions>
    static CCSequence* create(CCAction* first, Actions*... rest) {
        return _createWith({first, static_cast<CCAction*>(rest)...});
    }
    static CCSequence* create(CCArray* actions);  // empty: ends at once
    CCObject* copyWithZone() const override;
    void startWithTarget(CCNode* target) override;
    void step(float dt) override;
    void update(float t) override;
    bool isDone() const override;
    void stop() override;

private:
    static CCSequence* _createWith(const std::vector<CCAction*>& actions);

    std::vector<RefPtr<CCAction>> _actions;
};

class CCSpawn : public CCActionInterval {
public:
    template <class... Actions>
    static CCSpawn* create(CCAction* first, Actions*... rest) {
        return _createWith({first, static_cast<CCAction*>(rest)...});
    }
    static CCSpawn* create(CCArray* actions);
    CCObject* copyWithZone() const override;
    void startWithTarget(CCNode* target) override;
    void step(float dt) override;
    void update(float t) override;
    bool isDone() const override;
    void stop() override;

private:
    static CCSpawn* _createWith(const std::vector<CCAction*>& actions);

    std::vector<RefPtr<CCAction>> _actions;
};

class CCRepeat : public CCActionInterval {
public:
    static CCRepeat* create(CCAction* action, int times);
    CCObject* copyWithZone() const override;
    void startWithTarget(CCNode* target) override;
    void step(float dt) override;
    void update(float t) override;
    bool isDone() const override;
    void stop() override;

private:
    RefPtr<CCAction> _action;
    int _times = 1;
    int _rounds = 0;
};

// A round that takes no time runs once a frame.
class CCRepeatForever : public CCActionInterval {
public:
    static CCRepeatForever* create(CCAction* action);
    CCObject* copyWithZone() const override;
    void startWithTarget(CCNode* target) override;
    void step(float dt) override;
    bool isDone() const override { return false; }
    void stop() override;

private:
    RefPtr<CCAction> _action;
};

class CCDelayTime : public CCActionInterval {
public:
    static CCDelayTime* create(float duration);
    CCObject* copyWithZone() const override;
};

}  // namespace cocos2d
