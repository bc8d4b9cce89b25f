#pragma once

#include <string>
#include <vector>

#include "Popup/Popup.h"
#include "Widget/Layer.h"

namespace vorlane {

// Keeps all popups that are shown or waiting, opens them one after another, darkens what lies beneath the top one and keeps touches
// from it. The last one in the stack is the top one; a popup that waits lies beneath the one after which it opens.
class PopupManager : public CCObject, public LayerDelegate {
public:
    static PopupManager* getInstance();
    void setRoot(Layer* layer);  // where popups are shown; from the game scene, before any opens
    void fitWindow();            // after a change of its shape

    // --- from popups
    bool show(Popup* popup);
    void enqueue(Popup* popup, Popup::Order order);
    void remove(Popup* popup);
    void hideDimmer();  // before the popup goes; the next one brings it back

    // --- without animation, and without a word to their delegates
    void closeAll();
    void closeAllButTop();
    void dropOffersOf(const CCNode* screen);  // which is being left: what has been opened from there and still waits

    Popup* getTopPopup() const;  // null when none is shown
    Popup* findPopup(const std::string& name) const;
    const std::vector<RefPtr<Popup>>& getStack() const { return _stack; }

    // --- keys, on the top popup. False when none is shown.
    bool pressWayOut();      // its close button, for example
    bool pressOnlyButton();  // besides the close button

    bool layerTouchBegan(Layer* layer, CCTouch* touch, CCEvent* event) override;
    bool mayWheelPassLayer() const override { return _stack.empty(); }

private:
    void _takeFingersAway();
    void _fadeIn();
    bool _fadeOutWhenEmpty();
    void _order();
    void _drop(Popup* popup);

    Layer* _root = nullptr;
    RefPtr<CCLayerColor> _dimmer;
    std::vector<RefPtr<Popup>> _stack;
};

}  // namespace vorlane
