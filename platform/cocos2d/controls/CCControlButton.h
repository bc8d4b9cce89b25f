#pragma once

#include <map>

#include "cocos2d/controls/CCControl.h"

namespace cocos2d {

class CCScale9Sprite;

// A button of nine-slice sprites, one a state. Shows that of its present state at the preferred size, without one at the
// sprite's own. A missing normal sprite is drawn as a plain box, so that a gap in the art can't take a screen down.
class CCControlButton : public CCControl {
public:
    CCControlButton();
    ~CCControlButton() override;
    virtual bool initWithBackgroundSprite(CCScale9Sprite* normal);

    void setBackgroundSpriteForState(CCScale9Sprite* sprite, int state);
    CCScale9Sprite* getBackgroundSpriteForState(int state) const;  // null where it has none
    virtual void setPreferredSize(const CCSize& size);
    CCSize getPreferredSize() const { return _preferredSize; }
    void setZoomOnTouchDown(bool on) { zoomOnTouchDown = on; }  // for subclasses that zoom

    // The sprites show the button's opacity; what else lies on it keeps its own.
    void setOpacity(GLubyte opacity) override;
    void updateDisplayedOpacity(GLubyte parentOpacity) override;
    GLubyte getOpacityForChildren() const override;
    void needsLayout() override;

    bool ccTouchBegan(CCTouch* touch, CCEvent* event) override;
    void ccTouchMoved(CCTouch* touch, CCEvent* event) override;
    void ccTouchEnded(CCTouch* touch, CCEvent* event) override;
    void ccTouchCancelled(CCTouch* touch, CCEvent* event) override;

protected:
    virtual int getShownState() const { return state; }  // whose sprite is seen

    bool pushed = false;
    bool zoomOnTouchDown = false;

private:
    void _raiseContent();
    bool _isInside(CCTouch* touch) const;
    bool _isVisibleOnScreen() const;

    std::map<int, RefPtr<CCScale9Sprite>> _backgrounds;  // by state
    CCSize _preferredSize;
};

}  // namespace cocos2d
