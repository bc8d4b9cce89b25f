#pragma once

#include "cocos2d/nodes/CCNode.h"
#include "vorlane.h"

namespace vorlane {

class NotePadNodeListNode;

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
class NotePad : public CCNode {
public:
    static NotePad* create();
    void setDelegate(NotePadDelegate* delegate) { _delegate = delegate; }

    void open(float delay);  // dims the screen at once
    void close();
    bool isOpen() const { return _isOpen; }
    void setInteractionBlocked(bool blocked);

    // --- entries by the id of their task; null when there is none
    NotePadNodeListNode* getEntryByNodeId(int nodeId) const;
    NotePadNodeListNode* getChapterEntry() const;
    NotePadNodeListNode* getEliteEntry() const;
    void showEntryButton(bool show, int nodeId);
    void focusEntry(int nodeId, int angle);  // with the arrow of the tutorial
    void stopFocus();
    void setKeepNodes();  // the case starts anew: what the notebook shows is not remembered

private:
    void _slideIn();
    void _onClosed();

    NotePadDelegate* _delegate = nullptr;
    bool _isOpen = false;
};

}  // namespace vorlane
