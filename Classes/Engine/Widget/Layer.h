#pragma once

#include <string>
#include <vector>

#include "Sound/LoadedSounds.h"
#include "cocos2d/nodes/CCLayer.h"
#include "vorlane.h"

namespace vorlane {

class Layer;

// Told of a layer's touches. Without a delegate a layer claims every touch and does nothing with it.
class LayerDelegate {
public:
    virtual ~LayerDelegate() = default;
    virtual bool layerTouchBegan(Layer* layer, CCTouch* touch, CCEvent* event) { return true; }
    virtual void layerTouchMoved(Layer* layer, CCTouch* touch, CCEvent* event) {}
    virtual void layerTouchEnded(Layer* layer, CCTouch* touch, CCEvent* event) {}
    virtual void layerTouchCancelled(Layer* layer, CCTouch* touch, CCEvent* event) {}
    virtual void layerTouchesBegan(Layer* layer, CCSet* touches, CCEvent* event) {}
    virtual void layerTouchesMoved(Layer* layer, CCSet* touches, CCEvent* event) {}
    virtual void layerTouchesEnded(Layer* layer, CCSet* touches, CCEvent* event) {}
    virtual void layerTouchesCancelled(Layer* layer, CCSet* touches, CCEvent* event) {}
    virtual bool mayWheelPassLayer() const { return false; }  // a layer that swallows holds the mouse wheel back, too
};

// The base of every screen and of the game's own layers: a layer with a name, with sounds that are loaded while it shows, and with
// touches that follow its visibility.
class Layer : public CCLayer {
public:
    // "targetedAlways": claims and swallows its touches, however they are switched on.
    explicit Layer(const std::string& name, bool targetedAlways = false);

    const std::string& getName() const { return _name; }
    void setDelegate(LayerDelegate* delegate) { _delegate = delegate; }  // not held

    // --- called by the game scene
    virtual void onTimeAway(long seconds) {}  // the player comes back after a while
    void preloadSounds();                     // called once before the screen shows; then lets it build itself
    virtual void build() {}                   // all that is seen in it
    virtual void unloadSounds();
    virtual void onScreenReady() {}
    virtual void onWindowActive() {}                         // again; only heard before the player begins to play
    virtual bool isBeforeGame() const { return false; }      // the player has not begun to play yet
    virtual bool mayBeInterrupted() const { return false; }  // by news and gifts: nothing runs, flies or is told in it
    virtual void reloadGraphics() {}
    // For Escape: leaves what is open in it, or the screen. False when there is nothing to leave.
    virtual bool goBack() { return false; }
    virtual Layer* createAgain() { return nullptr; }         // for a window of another shape; null while it must not be left
    virtual std::vector<std::string> getSoundEffects() = 0;  // of this screen, by id

    // --- touches. "multiTouch" asks for sets of touches, which others get too.
    virtual void setTouchEnabledWithSwallow(bool enabled, bool multiTouch);
    virtual void enableTouch(bool multiTouch) { setTouchEnabledWithSwallow(true, multiTouch); }
    virtual void unregisterTouch();
    void setTouchEnabled(bool on) override { setTouchEnabledWithSwallow(on, false); }
    void registerWithTouchDispatcher() override;
    void setVisible(bool visible) override;
    void update(float dt) override {}

    bool ccTouchBegan(CCTouch* touch, CCEvent* event) override;
    void ccTouchMoved(CCTouch* touch, CCEvent* event) override;
    void ccTouchEnded(CCTouch* touch, CCEvent* event) override;
    void ccTouchCancelled(CCTouch* touch, CCEvent* event) override;
    void ccTouchesBegan(CCSet* touches, CCEvent* event) override;
    void ccTouchesMoved(CCSet* touches, CCEvent* event) override;
    void ccTouchesEnded(CCSet* touches, CCEvent* event) override;
    void ccTouchesCancelled(CCSet* touches, CCEvent* event) override;
    CCWheelUse getWheelUse() const override;

private:
    const std::string _name;
    const bool _targetedAlways;
    bool _touchManaged = false;  // touches follow visibility
    bool _multiTouch = false;
    LayerDelegate* _delegate = nullptr;
    LoadedSounds _sounds;
};

// A layer without sounds.
class SimpleLayer : public Layer {
public:
    using Layer::Layer;
    static SimpleLayer* create(const std::string& name, bool targetedAlways);
    std::vector<std::string> getSoundEffects() override { return {}; }
};

}  // namespace vorlane
