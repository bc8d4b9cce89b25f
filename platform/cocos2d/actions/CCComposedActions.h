#pragma once

#include <vector>

#include "cocos2d/actions/CCAction.h"

// Actions made of others, which they hold. They hand the time that a part leaves over to the next one, so rounds keep their
// pace whatever the frames do.
namespace cocos2d {

class CCArray;

// An action inside another one.
class CCActionPart {
public:
    explicit CCActionPart(CCAction* action) : _action(action) {}

    CCAction* getAction() const { return _action; }
    bool isWaiting() const { return _state == State::Waiting; }
    // Begins the part when its turn has come and gives it time. Answers whether it has ended, and leaves in `time` what it did
    // not need; false also when `whole` was interrupted meanwhile.
    bool run(const CCAction& whole, float& time);
    // Inside an easing, where t may go beyond 0 and 1.
    void follow(const CCAction& whole, float t, float seconds);
    void reset();  // for another round

private:
    void _begin(const CCAction& whole);
    void _endIfDone();

    enum class State { Waiting, Running, Ended };

    RefPtr<CCAction> _action;
    State _state = State::Waiting;
};

// What composed actions share. Time comes in by steps or, inside an easing, as t; there it only runs forward.
class CCComposedAction : public CCActionInterval {
public:
    void startWithTarget(CCNode* target) override;
    void step(float dt) override;
    void update(float t) override;
    bool isDone() const override { return _ended; }
    void stop() override;

protected:
    static std::vector<CCAction*> listOf(CCArray* actions);
    std::vector<CCAction*> copyParts() const;
    void addPart(CCAction* action);
    virtual bool run(float& time) = 0;  // as CCActionPart::run, for all parts

    std::vector<CCActionPart> parts;

private:
    float _given = 0;
    bool _ended = false;
};

class CCSequence : public CCComposedAction {
public:
    template <class... Actions>
    static CCSequence* create(CCAction* first, Actions*... rest) {
        return create(std::vector<CCAction*>{first, static_cast<CCAction*>(rest)...});
    }
    static CCSequence* create(CCArray* actions) { return create(listOf(actions)); }  // empty: ends at once
    static CCSequence* create(const std::vector<CCAction*>& actions);
    CCObject* copyWithZone() const override;

protected:
    bool run(float& time) override;
};

class CCSpawn : public CCComposedAction {
public:
    template <class... Actions>
    static CCSpawn* create(CCAction* first, Actions*... rest) {
        return create(std::vector<CCAction*>{first, static_cast<CCAction*>(rest)...});
    }
    static CCSpawn* create(CCArray* actions) { return create(listOf(actions)); }
    static CCSpawn* create(const std::vector<CCAction*>& actions);
    CCObject* copyWithZone() const override;
    void update(float t) override;

protected:
    bool run(float& time) override;
};

class CCRepeat : public CCComposedAction {
public:
    static CCRepeat* create(CCAction* action, int times);
    CCObject* copyWithZone() const override;
    void startWithTarget(CCNode* target) override;

protected:
    bool run(float& time) override;

private:
    int _times = 0;
    int _rounds = 0;
};

// A round that takes no time runs once a frame.
class CCRepeatForever : public CCComposedAction {
public:
    static CCRepeatForever* create(CCAction* action);
    CCObject* copyWithZone() const override;

protected:
    bool run(float& time) override;
};

class CCDelayTime : public CCActionInterval {
public:
    static CCDelayTime* create(float duration);
    CCObject* copyWithZone() const override;
};

}  // namespace cocos2d
