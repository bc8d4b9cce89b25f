#pragma once

#include <string>

#include "Screens/Case/NotePad/NotePadNodeList.h"
#include "Widget/LoadedSheet.h"
#include "cocos2d/touches/CCTouch.h"
#include "vorlane.h"

namespace vorlane {

class ControlButton;
class NotePadBox;

// Told of the notebook's life, by the notebook that somebody opened. Not held by it.
class NotePadDelegate {
public:
    virtual ~NotePadDelegate() = default;
    virtual void notePadWillOpen() {}
    virtual void notePadReady() {}  // all that is new has appeared in it
    virtual void notePadWillClose() {}
    virtual void notePadDidClose() {}  // time to remove it
};

// The notebook of the current case: a two-page book that slides in over the case screen. The left page sums up what is known of the
// murder, the right one lists the tasks. Its position is the middle of the window.
class NotePad : public CCNode, public CCTargetedTouchDelegate, public NotePadNodeListDelegate {
public:
    static NotePad* create();
    void setDelegate(NotePadDelegate* delegate) { _delegate = delegate; }

    void open(float delay);  // dims the screen at once
    void close();
    void pressCloseButton();  // as a finger would
    bool isOpen() const { return _isOpen; }
    void setInteractionBlocked(bool blocked);

    // --- entries by the id of their task; null when there is none
    NotePadNodeListNode* getEntryByNodeId(int nodeId) const { return _list->getEntryByNodeId(nodeId); }
    NotePadNodeListNode* getChapterEntry() const { return _list->getChapterEntry(); }
    NotePadNodeListNode* getEliteEntry() const { return _list->getEliteEntry(); }
    void showEntryButton(bool show, int nodeId);
    void focusEntry(int nodeId, int angle);  // with the arrow of the tutorial
    void stopFocus() { _list->stopFocus(); }
    void setKeepNodes() { _list->setKeepNodes(); }  // the case starts anew: what the notebook shows is not remembered

    void onEnter() override;
    void onExit() override;
    bool ccTouchBegan(CCTouch* touch, CCEvent* event) override;
    void onListBusy(bool busy) override;
    void onListRevealFinished() override;

private:
    NotePad();
    void _buildPages();
    void _buildCover();
    void _buildBoxes();
    void _buildCloseButton();
    void _slideIn();
    void _slideTo(const CCPoint& place, CCSelector end);
    void _onSlidIn();
    void _onClosed();
    void _onCloseClicked(CCObject* sender, unsigned event) { close(); }
    CCPoint _getPlaceOutside() const;
    bool _isOnBars(const CCPoint& world) const;

    NotePadDelegate* _delegate = nullptr;
    const LoadedSheet _sheet;
    const bool _isElite;
    bool _isOpen = false, _isClosing = false, _isBlocked = false;

    // children
    CCLayerColor* _dimmer = nullptr;
    CCNode* _book = nullptr;  // all but the dimmer; its middle is that of the book
    NotePadNodeList* _list = nullptr;
    NotePadBox* _boxes[3] = {};
    ControlButton* _closeButton = nullptr;
};

}  // namespace vorlane
