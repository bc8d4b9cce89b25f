#pragma once

#include <string>
#include <vector>

#include "cocos2d/nodes/CCNode.h"
#include "vorlane.h"

namespace vorlane {

class MapDock;
class MapScreen;

// The nodes of the map that take the pieces of all pins, so that those of one kind are drawn together. From below.
struct MapPinLayers {
    CCNode *progress, *pins, *counts, *numbers, *badges, *overlay;
};

// The base of everything on the map that can be tapped. The pin itself is an empty node: its pieces lie in the layers of the map.
class MapPin : public CCNode {
public:
    static constexpr float kPinScale = 0.8f;

    virtual bool touchBegan(CCTouch* touch);  // true: the pin takes it
    void touchCancelled() { setPressed(false); }
    void touchEnded();  // a tap

    void setTouchBlocked(bool blocked) { _touchBlocked = blocked; }
    virtual void onZoomChanged(float zoom, float duration);
    void appear();
    void disappear();
    virtual CCPoint getIndicatorOffset() const { return {2, 62}; }  // where the arrow points to
    const CCPoint& getPoint() const { return _point; }
    virtual int getDistrictId() const { return 0; }  // 0: belongs to none
    void setVisible(bool isShown) override;
    bool isShown() const { return _isShown; }      // unless it is covered
    bool isCovered() const { return _isCovered; }  // by a button: then nothing of it looks out
    void hideBehind(const MapDock& dock);

protected:
    MapPin(MapScreen* screen, const MapPinLayers& layers, const CCPoint& point) : _screen(screen), _layers(layers), _point(point) {}

    virtual void setPressed(bool pressed);
    virtual void onTapped() {}
    virtual void setFaceVisible(bool visible) {}                        // of what lies on the pin, and would not fit onto one that is squeezed
    virtual std::vector<CCNodeRGBA*> getDetails() const { return {}; }  // what hangs beside it, and is only seen from near

    void setPinSprite(const std::string& frame, const CCPoint& offset);
    // A piece of the map's sheet in the layer of the pins, in place of the one before. "" only removes that.
    void replacePiece(CCSprite*& piece, const std::string& frame, float scale = 1, const CCPoint& position = {});

    MapScreen* getScreen() const { return _screen; }
    const MapPinLayers& getLayers() const { return _layers; }
    CCSprite* getPinSprite() const { return _pinSprite; }
    float getZoom() const { return _zoom; }
    void setTouchEnabled(bool enabled) { _touchEnabled = enabled; }

private:
    void _onAppeared() { setFaceVisible(isVisible()); }

    MapScreen* const _screen;
    const MapPinLayers _layers;
    const CCPoint _point;
    CCSprite* _pinSprite = nullptr;
    float _zoom = 0;
    bool _touchEnabled = false, _touchBlocked = false;
    bool _isShown = true, _isCovered = false, _hasCoveredDetails = false;
};

}  // namespace vorlane
