#pragma once

#include "Widget/TouchGate.h"
#include "cocos2d/nodes/CCNodeRGBA.h"
#include "cocos2d/touches/CCTouch.h"
#include "vorlane.h"

namespace vorlane {

class SimpleScrollView;

// Told of what happens to a scroll view. Points lie in the view, from its lower left corner.
class SimpleScrollViewDelegate {
public:
    virtual ~SimpleScrollViewDelegate() = default;
    virtual void scrollViewDidScroll(SimpleScrollView* view, const CCPoint& delta) {}
    virtual void scrollViewTouchBegan(SimpleScrollView* view, const CCPoint& point) {}
    virtual void scrollViewTouchEnded(SimpleScrollView* view, const CCPoint& offsetAtBegin) {}
    virtual void scrollViewClicked(SimpleScrollView* view, const CCPoint& point) {}
};

// A window onto a larger container that the finger moves behind it. Coasts on after release, springs back at its limits and can rest
// on pages. An axis without limits stays where it is.
class SimpleScrollView : public CCNodeRGBA, public CCTargetedTouchDelegate, public TouchGate {
public:
    // Multi-touch: follows the first finger alone and leaves every touch to others too; else those that begin in the view end here.
    static SimpleScrollView* create(CCNode* container, const CCSize& viewSize, bool multiTouch = false);
    void setDelegate(SimpleScrollViewDelegate* delegate) { _delegate = delegate; }  // not held

    // --- limits of the offset. Dirty: the delegate is told at the next step, whatever happens. Clamp: the offset goes inside at once.
    void setHorizontalScroll(bool bounce, bool dirty, bool clamp, float min, float max);
    void setVerticalScroll(bool bounce, bool dirty, bool clamp, float min, float max);
    void setHorizontalLimits(bool clamp, float min, float max);  // without bouncing; both axes so: the view doesn't move by itself
    void setVerticalLimits(bool clamp, float min, float max);
    void setScrollLimits(bool bounce, bool dirty, bool animated, float minX, float maxX, float minY, float maxY);
    CCPoint getHorizontalLimits() const { return {_x.min, _x.max}; }
    CCPoint getVerticalLimits() const { return {_y.min, _y.max}; }
    // Rests on multiples of the page size, counted from 0 or from the lower limit, once it is slower than the threshold.
    void setHorizontalPaging(int pageSize, bool gridFromMinimum, float speedThreshold = 200, float factor = 10);
    void setVerticalPaging(int pageSize, bool gridFromMinimum, float speedThreshold = 200, float factor = 10);

    // --- place
    void scrollTo(const CCPoint& target, float factor = 10);  // the larger the factor, the slower; ignored during a drag
    void setOffset(const CCPoint& offset, bool dirty = true);
    void resetOffset();
    CCPoint getOffset() const { return {_x.offset, _y.offset}; }
    CCPoint getContainerPosition() const { return _container->getPosition(); }
    CCNode* getContainer() const { return _container; }
    const CCSize& getViewSize() const { return _viewSize; }
    float getVerticalExtent() const;  // for scroll bars: grows while the content is pulled beyond its limits
    void updateNow();                 // one step; they come by themselves once a frame

    // --- touches
    void setTouchOutsideAllowed(bool allowed) { _touchOutsideAllowed = allowed; }  // a drag goes on beside the view
    void setTouchDisabled(bool disabled);
    void setDragging(bool dragging);
    virtual void setTouchPriority(int priority);
    virtual int getTouchPriority() const { return _touchPriority; }
    bool isTouchInView(CCTouch* touch) const;
    bool letsIn(CCTouch* touch) const override { return isTouchInView(touch); }

    void onEnter() override;
    void onExit() override;
    void update(float dt) override;
    bool ccTouchBegan(CCTouch* touch, CCEvent* event) override;
    void ccTouchMoved(CCTouch* touch, CCEvent* event) override;
    void ccTouchEnded(CCTouch* touch, CCEvent* event) override;
    void ccTouchCancelled(CCTouch* touch, CCEvent* event) override;
    void ccTouchesBegan(CCSet* touches, CCEvent* event) override;
    void ccTouchesMoved(CCSet* touches, CCEvent* event) override;
    void ccTouchesEnded(CCSet* touches, CCEvent* event) override;
    void ccTouchesCancelled(CCSet* touches, CCEvent* event) override;
    CCWheelUse getWheelUse() const override { return CCWheelUse::Takes; }

protected:
    void initWithContainer(CCNode* container, const CCSize& viewSize, bool multiTouch);
    bool isClick() const;                                                      // the finger has hardly moved so far
    bool follows(CCTouch* touch) const { return touch->getID() == _touchId; }  // the first finger

private:
    struct Paging {
        int size = 0;
        bool fromMinimum = false;
        float speedThreshold = 200, factor = 10;
    };
    // One direction of the movement.
    struct Axis {
        bool isEnabled = false, isFixed = false, bounces = false;
        float min = 0, max = 0;
        float offset = 0, speed = 0;  // points, points a second
        Paging paging;

        void setLimits(float newMin, float newMax, bool clamps, bool bouncing, bool fixed);
        float inside(float value) const;
        void drag(float way, bool hasStarted);
        void step(float dt);
        float findPage() const;
    };

    void _placeContainer();
    void _animate();
    void _tellScrolled(const CCPoint& before);
    bool _letGo(CCTouch* touch);
    CCPoint _toView(CCTouch* touch) const;
    CCTouch* _findFirstFinger(CCSet* touches) const;

    Axis _x, _y;
    RefPtr<CCNode> _container;
    CCSize _viewSize;
    SimpleScrollViewDelegate* _delegate = nullptr;
    bool _dirty = false;

    bool _multiTouch = false, _touchOutsideAllowed = false, _touchDisabled = false;
    int _touchPriority = 0;
    bool _touching = false, _dragStarted = false;
    int _touchId = 0;
    CCPoint _beganPoint, _lastPoint, _offsetAtBegin;
    float _travel = 0;  // how far the finger has been from where it went down

    bool _animating = false;
    CCPoint _animationTarget;
    float _animationFactor = 10;
};

}  // namespace vorlane
