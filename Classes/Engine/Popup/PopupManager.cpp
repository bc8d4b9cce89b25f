/*
 * Keeps shown and waiting popups in one stack whose back is the top one, and takes the touches
 * that reach its layer. enqueue opens a popup at once or puts it below the top; Popup::open comes
 * back to show, which adds it to the layer and dims what lies below. When a popup has closed,
 * remove drops it and opens or wakes the one that is now at the back. setRoot has to come first,
 * as the other steps use the layer and the dimmer it sets.
 */
#include "Popup/PopupManager.h"

#include <algorithm>

#include "Widget/ControlButton.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

constexpr int kTouchPriority = -10;
constexpr GLubyte kDimming = 128;
constexpr float kFadeTime = 0.2f;
constexpr int kTouchMargin = 30;  // a finger beside the panel still means it

}  // namespace

PopupManager* PopupManager::getInstance() {
    static auto* manager = new PopupManager;
    return manager;
}

void PopupManager::setRoot(Layer* layer) {
    _root = layer;
    layer->setTouchPriority(kTouchPriority);
    layer->setDelegate(this);
    _dimmer = CCLayerColor::create({0, 0, 0, 255});
    _dimmer->setOpacity(0);
    layer->addChild(_dimmer);
}

void PopupManager::fitWindow() { _dimmer->setContentSize(getWindowSize()); }

bool PopupManager::show(Popup* popup) {
    if (!popup) return false;
    for (Popup* other : _stack) other->disableButtons();
    // A popup that waited is in the stack already and keeps its place; one opened directly goes on
    // top.
    if (std::find(_stack.begin(), _stack.end(), popup) == _stack.end()) _stack.emplace_back(popup);
    if (!popup->getParent()) _root->addChild(popup);
    popup->_shown = true;
    _takeFingersAway();
    _fadeIn();
    _order();
    return true;
}

// What was pressed before lies below the popup now, and must not act any more. In the next step: this one may be handing out a touch.
void PopupManager::_takeFingersAway() {
    _root->runAction(CCCallFunc::create([](CCNode*) { CCDirector::sharedDirector()->getTouchDispatcher()->cancelAllTouches(); }));
}

void PopupManager::enqueue(Popup* popup, Popup::Order order) {
    if (!popup) return;
    if (_stack.empty()) {
        popup->open();
        return;
    }
    // With B on top of a waiting A, kNext turns [A, B] into [A, C, B] and kLast into [C, A, B]. Of
    // two popups added with kNext, the later one opens first.
    _stack.insert(order == Popup::kNext ? _stack.end() - 1 : _stack.begin(), popup);
}

void PopupManager::remove(Popup* popup) {
    if (!popup) return;
    // Keeps the popup alive to the end of this method, even when the stack and the layer held the
    // last references.
    const RefPtr<Popup> held = popup;
    // Has to be asked before the drop, after which another popup is at the back.
    const bool wasOnTop = popup == getTopPopup();
    _drop(popup);
    _root->removeChild(popup);
    if (_fadeOutWhenEmpty()) return;
    Popup* top = _stack.back();
    // One that only waited starts its life now. One that was merely covered gets its buttons back,
    // unless it wants to stay deaf.
    if (!top->_shown) top->open();
    else if (wasOnTop && top->_reenableOnTop) top->enableButtons();
    _order();
}

void PopupManager::_drop(Popup* popup) {
    const auto entry = std::find(_stack.begin(), _stack.end(), popup);
    if (entry != _stack.end()) _stack.erase(entry);
}

void PopupManager::closeAll() {
    // Goes through a copy because _drop changes the stack. The copied references also keep each
    // popup alive until its turn is over.
    for (const RefPtr<Popup>& popup : std::vector<RefPtr<Popup>>(_stack)) {
        // Ends a running movement together with its callback, which would otherwise call remove
        // later.
        popup->stopAllActions();
        popup->onForcedClose();
        popup->removeFromParent();
        _drop(popup);
    }
    _fadeOutWhenEmpty();
}

void PopupManager::closeAllButTop() {
    const Popup* top = getTopPopup();
    for (const RefPtr<Popup>& popup : std::vector<RefPtr<Popup>>(_stack)) {
        if (popup == top) continue;
        popup->removeFromParent();
        _drop(popup);
    }
    _fadeOutWhenEmpty();
}

void PopupManager::dropOffersOf(const CCNode* screen) {
    const auto isItsOwn = [screen](const Popup* popup) {
        // Walks up from the popup's delegate to see whether it is the screen or lies within it.
        // Popups without a delegate, or with one that isn't a node, stay, as do those already
        // shown.
        const auto* opener = dynamic_cast<const CCNode*>(popup->_delegate.getObject());
        while (opener && opener != screen) opener = opener->getParent();
        return opener && !popup->_shown;
    };
    _stack.erase(std::remove_if(_stack.begin(), _stack.end(), isItsOwn), _stack.end());
}

// --- what shows

void PopupManager::_fadeIn() {
    _dimmer->stopAllActions();  // also the hiding at the end of a fade-out
    // If the layer is still visible, the shade is there or just fading, so it is set at once
    // instead of starting anew.
    if (_root->isVisible()) _dimmer->setOpacity(kDimming);
    else _dimmer->runAction(CCFadeTo::create(kFadeTime, kDimming));
    _root->setVisible(true);
}

void PopupManager::hideDimmer() {
    _dimmer->stopAllActions();
    _dimmer->runAction(CCFadeTo::create(kFadeTime, 0));
}

bool PopupManager::_fadeOutWhenEmpty() {
    if (!_stack.empty()) return false;
    _dimmer->stopAllActions();
    // The layer is hidden only after the fade, or the shade would vanish with a jump.
    _dimmer->runAction(CCSequence::create(CCFadeTo::create(kFadeTime, 0), CCCallFunc::create([this](CCNode*) { _root->setVisible(false); })));
    return true;
}

// The dimmer lies right under the top popup.
void PopupManager::_order() {
    for (Popup* popup : _stack) {
        // Reordering to the same depth moves a child in front of its equals. With A and B shown
        // this gives A, dimmer, B.
        if (popup == _stack.back()) _root->reorderChild(_dimmer, 0);
        if (popup->_shown) _root->reorderChild(popup, 0);
    }
}

// --- finding

Popup* PopupManager::getTopPopup() const { return !_stack.empty() && _stack.back()->_shown ? _stack.back().get() : nullptr; }

Popup* PopupManager::findPopup(const std::string& name) const {
    // Searches from the top down, so the uppermost of several with this name is found; waiting
    // ones count too.
    const auto found = std::find_if(_stack.rbegin(), _stack.rend(), [&](const auto& popup) { return popup->getName() == name; });
    return found == _stack.rend() ? nullptr : found->get();
}

// --- keys

bool PopupManager::pressWayOut() {
    Popup* top = getTopPopup();
    ControlButton* button = top ? top->findWayOut() : nullptr;
    if (button) button->tap();
    // True whenever a popup is on top, even if it had no button to press.
    return top;
}

bool PopupManager::pressOnlyButton() {
    Popup* top = getTopPopup();
    ControlButton* button = top ? ControlButton::findOnly(top->getButtonRow(), top->getCloseButton()) : nullptr;
    if (button) button->tap();
    return top;
}

// --- touches: all are taken, only the open popup on top reacts

bool PopupManager::layerTouchBegan(Layer* layer, CCTouch* touch, CCEvent* event) {
    if (_stack.empty()) return false;  // the last one has gone, only its shade still fades
    // Held because the reactions below may close the popup.
    const RefPtr<Popup> top = getTopPopup();
    // The touch is still taken here, so that it doesn't reach the screen below while the popup
    // moves or is deaf.
    if (!top || top->getState() != Popup::kOpen || top->isNewTo(touch) || !top->letsIn(touch)) return true;
    const CCPoint local = touch->getLocation() - top->getPosition();
    // A panel 900 wide reaches 450 + 30 = 480 to either side of its centre.
    const auto halfWidth = static_cast<float>(top->getWidth() / 2 + kTouchMargin),
               halfHeight = static_cast<float>(top->getHeight() / 2 + kTouchMargin);
    const bool isInside = std::abs(local.x) <= halfWidth && std::abs(local.y) <= halfHeight;
    // A disabled close button also blocks closing by a tap outside; a popup without one isn't held
    // back.
    const bool mayClose = !top->getCloseButton() || top->getCloseButton()->isEnabled();
    if (isInside) top->onTouchInside(local);
    else if (top->isClosableByTapOutside() && mayClose) top->onTapOutside();
    return true;
}

}  // namespace vorlane
