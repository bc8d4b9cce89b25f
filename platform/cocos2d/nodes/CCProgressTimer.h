#pragma once

#include "cocos2d/nodes/CCNodeRGBA.h"

namespace cocos2d {

class CCSprite;

// A sprite of which only a share shows: bars and gauges. Of each side the share 1 - rate + rate x percentage / 100 is seen,
// around the midpoint; midpoint (0, 0) and rate (1, 0) fill from the left. Anchor (0.5, 0.5).
class CCProgressTimer : public CCNodeRGBA {
public:
    static CCProgressTimer* create(CCSprite* sprite);
    CCProgressTimer();
    ~CCProgressTimer() override;
    virtual bool initWithSprite(CCSprite* sprite);

    void setPercentage(float percentage) { _percentage = percentage; }  // 0 to 100
    float getPercentage() const { return _percentage; }
    void setMidpoint(const CCPoint& midpoint) { _midpoint = midpoint; }
    CCPoint getMidpoint() const { return _midpoint; }
    void setBarChangeRate(const CCPoint& rate) { _barChangeRate = rate; }
    CCSprite* getSprite() const { return _sprite; }

    void draw() override;

private:
    RefPtr<CCSprite> _sprite;
    float _percentage = 0;
    CCPoint _midpoint{0.5f, 0.5f};
    CCPoint _barChangeRate{1, 1};
};

}  // namespace cocos2d
