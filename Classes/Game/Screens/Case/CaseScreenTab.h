#pragma once

#include "cocos2d/nodes/CCNode.h"
#include "vorlane.h"

namespace vorlane {

class Case;
class CaseScreen;

// One of the four tabs of the case screen, which makes them all at once and shows one at a time. A hidden tab is neither updated nor touched.
class CaseScreenTab : public CCNode {
public:
    virtual void build() {}                            // once: what stays while the tab is hidden
    virtual void onShow() {}                           // builds the rest from what is true now
    virtual void onHide() {}                           // takes that away again
    virtual void setInteractionBlocked(bool blocked);  // of the tab and of all that lies around it
    virtual bool touchBegan(CCTouch* touch, CCEvent* event) { return true; }
    virtual void touchMoved(CCTouch* touch, CCEvent* event) {}
    virtual void touchEnded(CCTouch* touch, CCEvent* event) {}
    virtual void touchCancelled() {}         // the system took it away
    virtual bool goBack() { return false; }  // as for Layer: leaves what is open in it

    // What the player has chosen in it, a node of the case, or -1. Chosen again when the window has changed its shape.
    virtual int getChosenNode() const { return -1; }
    virtual void choose(int nodeId) {}

    Case* getCase() const { return _case; }
    CaseScreen* getScreen() const { return _screen; }

protected:
    explicit CaseScreenTab(CaseScreen* screen);

private:
    Case* _case;
    CaseScreen* _screen;
};

}  // namespace vorlane
