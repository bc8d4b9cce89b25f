/*
 * Passes touches from the dispatcher on to a delegate and keeps their registration in step with
 * the layer's visibility. Switching touches on stores the wanted mode, which registering then
 * reads to choose between single touches and sets. A new touch must first get past TouchGate; the
 * moves and ends that follow go straight to the delegate.
 */
#include "Widget/Layer.h"

#include "Widget/TouchGate.h"
#include "cocos2d/director/CCDirector.h"
#include "cocos2d/touches/CCTouchDispatcher.h"

namespace vorlane {

namespace {

CCTouchDispatcher* dispatcher() { return CCDirector::sharedDirector()->getTouchDispatcher(); }

}  // namespace

Layer::Layer(const std::string& name, bool targetedAlways) : _name(name), _targetedAlways(targetedAlways) {}

void Layer::preloadSounds() {
    _sounds.load(getSoundEffects());
    build();
}
void Layer::unloadSounds() { _sounds.clear(); }

// --- touches

void Layer::setTouchEnabledWithSwallow(bool enabled, bool multiTouch) {
    // Both are stored before the base is called, as registerWithTouchDispatcher reads the mode.
    // Switching off also ends the management, so showing the layer again doesn't bring its touches
    // back.
    _touchManaged = enabled;
    _multiTouch = multiTouch;
    CCLayer::setTouchEnabled(enabled);
}

void Layer::unregisterTouch() { dispatcher()->removeDelegate(this); }

void Layer::registerWithTouchDispatcher() {
    // A layer that always claims its touches gets them one by one, even when sets were asked for.
    // Otherwise a single touch can be claimed without being swallowed.
    if (!_targetedAlways && _multiTouch) dispatcher()->addStandardDelegate(this, getTouchPriority());
    else dispatcher()->addTargetedDelegate(this, getTouchPriority(), _targetedAlways);
}

void Layer::setVisible(bool visible) {
    CCLayer::setVisible(visible);
    if (_touchManaged) CCLayer::setTouchEnabled(visible);  // not the own one, which would forget that they are managed
}

bool Layer::ccTouchBegan(CCTouch* touch, CCEvent* event) {
    // When the gate refuses, a layer that swallows still claims the touch, so that it doesn't fall
    // through to what lies below; the delegate isn't asked.
    if (!TouchGate::mayReach(this, touch)) return _targetedAlways;
    return !_delegate || _delegate->layerTouchBegan(this, touch, event);
}

void Layer::ccTouchMoved(CCTouch* touch, CCEvent* event) {
    if (_delegate) _delegate->layerTouchMoved(this, touch, event);
}

void Layer::ccTouchEnded(CCTouch* touch, CCEvent* event) {
    if (_delegate) _delegate->layerTouchEnded(this, touch, event);
}

void Layer::ccTouchCancelled(CCTouch* touch, CCEvent* event) {
    if (_delegate) _delegate->layerTouchCancelled(this, touch, event);
}

void Layer::ccTouchesBegan(CCSet* touches, CCEvent* event) {
    if (_delegate && TouchGate::mayAnyReach(this, touches)) _delegate->layerTouchesBegan(this, touches, event);
}

void Layer::ccTouchesMoved(CCSet* touches, CCEvent* event) {
    if (_delegate) _delegate->layerTouchesMoved(this, touches, event);
}

void Layer::ccTouchesEnded(CCSet* touches, CCEvent* event) {
    if (_delegate) _delegate->layerTouchesEnded(this, touches, event);
}

void Layer::ccTouchesCancelled(CCSet* touches, CCEvent* event) {
    if (_delegate) _delegate->layerTouchesCancelled(this, touches, event);
}

CCWheelUse Layer::getWheelUse() const {
    const bool holdsBack = _targetedAlways && !(_delegate && _delegate->mayWheelPassLayer());
    return holdsBack ? CCWheelUse::HoldsBack : CCWheelUse::None;
}

SimpleLayer* SimpleLayer::create(const std::string& name, bool targetedAlways) {
    auto* layer = autoreleased(new SimpleLayer(name, targetedAlways));
    return layer->init() ? layer : nullptr;
}

}  // namespace vorlane
