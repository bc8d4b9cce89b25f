#pragma once

#include <vector>

#include "Screens/Case/NotePad/NotePadNodeListNode.h"
#include "cocos2d/base/CCArray.h"
#include "vorlane.h"

namespace vorlane {

class Case;
class NotePadStarBurnerNode;
class SimpleScrollView;

// Told by the list, which doesn't hold it.
class NotePadNodeListDelegate {
public:
    virtual ~NotePadNodeListDelegate() = default;
    virtual void onListBusy(bool busy) {}
    virtual void onListRevealFinished() {}
};

// The right page of the notebook: what can be done now, below that what is offered. First it shows what the player saw there last time; when
// the book lies open, what was done since then leaves it, and what is new appears, one entry after the other.
class NotePadNodeList : public CCNode, public NotePadNodeListNodeDelegate {
public:
    static NotePadNodeList* create(NotePadNodeListDelegate* delegate);
    ~NotePadNodeList() override;

    void refresh();  // the next step of that
    bool hasPendingAnimations() const { return _isPending; }
    void setBlocked(bool blocked);
    void setKeepNodes() { _keepsNodes = true; }  // leave alone what the case remembers of the list

    // --- entries; null when there is none
    NotePadNodeListNode* getEntryByNodeId(int nodeId) const;
    NotePadNodeListNode* getChapterEntry() const;
    NotePadNodeListNode* getEliteEntry() const { return _replayEntry; }  // offers another play
    void stopFocus();

    void addAdvertisements();  // those that aren't there yet, as far as the page has room

    void onEntryPressed(NotePadNodeListNode* entry) override;
    void onEntryActionEnded(NotePadNodeListNode* entry) override;
    void onEntryAppeared(NotePadNodeListNode* entry) override;
    void onEntryLeft(NotePadNodeListNode* entry) override;

private:
    explicit NotePadNodeList(NotePadNodeListDelegate* delegate);
    void _buildView();
    void _buildKnownNodes();
    void _collectNewNodes();
    void _buildOffers();
    void _addOffer(NotePadNodeListNode* offer, bool comesLast);
    void _dropStarBurners();
    bool _hasRoom() const;

    void _addEntry(NotePadNodeListNode* entry, int index = -1);  // the last one, or the one of that index
    void _reveal(NotePadNodeListNode* entry, int index = -1);
    NotePadNodeListNode* _findDoneEntry() const;
    NotePadNodeListNode* _createNextEntry() const;
    void _layOut();
    void _onLaidOut();
    void _showScribbles();
    void _showEmptyMessage();

    const RefPtr<Case> _case;
    NotePadNodeListDelegate* _delegate;
    RefPtr<CCArray> _nodes;                      // of the tasks, also of those that have no entry yet
    std::vector<NotePadNodeListNode*> _entries;  // from the top; children of the container
    std::vector<RefPtr<NotePadNodeListNode>> _offersToCome;
    std::vector<NotePadStarBurnerNode*> _starBurners;
    NotePadNodeListNode* _replayEntry = nullptr;
    bool _isPending = false, _isRevealing = false, _isBlocked = false, _keepsNodes = false;

    // children
    CCSprite* _scribbles = nullptr;  // on the paper, seen where no task lies
    CCNode* _container = nullptr;
    SimpleScrollView* _scrollView = nullptr;
    CCNode* _emptyMessage = nullptr;
};

}  // namespace vorlane
