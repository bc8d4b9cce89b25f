#pragma once

#include "cocos2d/actions/CCAction.h"
#include "cocos2d/base/CCGeometry.h"

// Actions on opacity and colour. They go through setOpacity and setColor, and do nothing on nodes without CCRGBAProtocol.
namespace cocos2d {

class CCFadeTo : public CCActionInterval {
public:
    static CCFadeTo* create(float duration, GLubyte opacity);  // from the present opacity
    CCObject* copyWithZone() const override;
    void startWithTarget(CCNode* target) override;
    void update(float t) override;

protected:
    GLubyte start = 0, end = 0;
};

class CCFadeIn : public CCFadeTo {  // 0 to 255
public:
    static CCFadeIn* create(float duration);
    CCObject* copyWithZone() const override;
    void startWithTarget(CCNode* target) override;
};

class CCFadeOut : public CCFadeTo {  // 255 to 0
public:
    static CCFadeOut* create(float duration);
    CCObject* copyWithZone() const override;
    void startWithTarget(CCNode* target) override;
};

class CCTintTo : public CCActionInterval {
public:
    static CCTintTo* create(float duration, GLubyte r, GLubyte g, GLubyte b);
    CCObject* copyWithZone() const override;
    void startWithTarget(CCNode* target) override;
    void update(float t) override;

private:
    ccColor3B _start, _end;
};

}  // namespace cocos2d
