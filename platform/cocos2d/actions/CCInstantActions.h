#pragma once

#include <functional>

#include "cocos2d/actions/CCAction.h"
#include "cocos2d/base/CCSelector.h"

// Actions that are done at once. Call targets are weak: a call to an object that is gone is dropped.
namespace cocos2d {

class CCCallFunc : public CCAction {
public:
    static CCCallFunc* create(CCObject* target, CCSelector selector);
    // Called with the node that runs the action, so copies on other nodes work. Capture everything else by WeakPtr.
    static CCCallFunc* create(std::function<void(CCNode* node)> call);
    CCObject* copyWithZone() const override;
    void startWithTarget(CCNode* target) override;

private:
    std::function<void(CCNode* node)> _call;
};

class CCCallFuncN : public CCCallFunc {
public:
    static CCCallFunc* create(CCObject* target, CCNodeSelector selector);
};

class CCCallFuncND : public CCCallFunc {
public:
    static CCCallFunc* create(CCObject* target, CCDataSelector selector, void* data);
};

class CCShow : public CCAction {
public:
    static CCShow* create();
    CCObject* copyWithZone() const override;
    void startWithTarget(CCNode* target) override;
};

class CCHide : public CCAction {
public:
    static CCHide* create();
    CCObject* copyWithZone() const override;
    void startWithTarget(CCNode* target) override;
};

class CCToggleVisibility : public CCAction {
public:
    static CCToggleVisibility* create();
    CCObject* copyWithZone() const override;
    void startWithTarget(CCNode* target) override;
};

class CCRemoveSelf : public CCAction {  // with clean-up
public:
    static CCRemoveSelf* create();
    CCObject* copyWithZone() const override;
    void startWithTarget(CCNode* target) override;
};

}  // namespace cocos2d
