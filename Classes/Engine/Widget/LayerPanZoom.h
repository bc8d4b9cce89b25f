#pragma once

#include <optional>

#include "Widget/Layer.h"

namespace vorlane {

// Told what happens on a pan and zoom layer.
class LayerPanZoomDelegate {
public:
    virtual ~LayerPanZoomDelegate() = default;
    virtual void onPanZoomTap(CCTouch* touch) {}
    virtual void onPanZoomTouchesBegan(CCSet* touches) {}
    virtual void onPanZoomTouchesEnded(CCSet* touches) {}
    virtual void onPanZoomMoved() {}
    virtual void onPanZoomFocusFinished() {}
};

// Holds a picture that is larger than the window, such as the city map: one finger moves it, two make it larger and smaller. It runs on
// after a push, and gives way a little beyond its limits before it comes back. Children are added to the picture.
class LayerPanZoom : public Layer {
public:
    static LayerPanZoom* create(CCNode* background = nullptr);  // shows only what lies over the background
    bool init() override;
    void setPanZoomDelegate(LayerPanZoomDelegate* delegate) { _delegate = delegate; }  // not held

    // --- limits. The picture always covers the bounds; the space between them and the inner rectangle grows with the scale.
    void setPanBounds(const CCRect& bounds) { setPanBoundsRect(bounds, bounds); }
    void setPanBoundsRect(const CCRect& bounds, const CCRect& inner);
    void setPannableSize(float width, float height) { _pannableSize = CCSize(width, height); }
    void setTouchArea(const CCRect& area) { _touchArea = area; }
    const CCRect& getTouchArea() const { return _touchArea; }
    void setMinScale(float scale) { _minScale = scale; }
    void setMaxScale(float scale) { _maxScale = scale; }
    void setInertia(float factor) { _inertia = factor; }
    void setPanEnabled(bool on) { _panEnabled = on; }
    bool isPanEnabled() const { return _panEnabled; }
    void setZoomEnabled(bool on) { _zoomEnabled = on; }
    bool isZoomEnabled() const { return _zoomEnabled; }

    void cancelTouches();
    void zoomOutAnimated(float duration);
    void focusOn(const CCPoint& point, float scale, bool animated);  // brings a point of the picture to the middle
    CCPoint getFocus() const;  // that point, also where a limit keeps it aside; once the picture has been moved, what lies in the middle
    virtual CCArray* getTouches() const { return _touches; }
    virtual void setTouches(CCArray* touches) { _touches = touches; }

    std::vector<std::string> getSoundEffects() override { return {}; }
    void onEnter() override;
    void update(float dt) override;
    using Layer::setPosition;
    void setPosition(const CCPoint& position) override;
    using Layer::setScale;
    void setScale(float scale) override;
    using Layer::addChild;
    void addChild(CCNode* child, int z, int tag) override;

    void ccTouchesBegan(CCSet* touches, CCEvent* event) override;
    void ccTouchesMoved(CCSet* touches, CCEvent* event) override;
    void ccTouchesEnded(CCSet* touches, CCEvent* event) override;
    void ccTouchesCancelled(CCSet* touches, CCEvent* event) override;
    CCWheelUse getWheelUse() const override { return CCWheelUse::Takes; }

protected:
    explicit LayerPanZoom(CCNode* background);

private:
    struct Limits {
        CCPoint low, high;
    };

    CCTouch* _touch(int index) const { return static_cast<CCTouch*>(_touches->objectAtIndex(index)); }
    void _forget(CCSet* touches);
    bool _beginsMoving();
    CCPoint _pinch(CCSet* moved);
    Limits _getLimits() const;
    CCPoint _clamp(const CCPoint& position) const;
    CCPoint _getMiddle() const;
    void _moveTo(const CCPoint& position) { Layer::setPosition(position); }
    void _stepFocus();
    void _coast();
    void _easeScale();

    CCNode* _contentNode = nullptr;
    RefPtr<CCNode> _background;
    RefPtr<CCArray> _touches;
    LayerPanZoomDelegate* _delegate = nullptr;
    CCRect _bounds, _inner, _touchArea;
    CCSize _pannableSize;
    float _minScale = 1, _maxScale = 2, _inertia = 0.8f;
    bool _panEnabled = true, _zoomEnabled = true;

    bool _isTap = false, _moving = false, _focusing = false;
    CCPoint _firstStart, _secondStart;  // where the fingers came down
    CCPoint _momentum, _zoomAnchor;
    std::optional<CCPoint> _focus;  // until a finger moves the picture
    CCPoint _focusPosition;
    float _focusScale = 1;
};

}  // namespace vorlane
