#pragma once

#include <string>
#include <utility>
#include <vector>

#include "Popup/Popup.h"
#include "TopBar/StarCounter.h"
#include "cocos2d/nodes/CCNodeRGBA.h"
#include "vorlane.h"

namespace vorlane {

class CaseScreen;
class ControlButton;
class Node;
class NotePadNodeListNode;
class Textfield;

// Told by an entry of what it does. Not held by it.
class NotePadNodeListNodeDelegate {
public:
    virtual ~NotePadNodeListNodeDelegate() = default;
    virtual void onEntryPressed(NotePadNodeListNode* entry) {}
    virtual void onEntryActionEnded(NotePadNodeListNode* entry) {}  // and the notebook stays
    virtual void onEntryAppeared(NotePadNodeListNode* entry) {}
    virtual void onEntryLeft(NotePadNodeListNode* entry) {}
};

// One entry on the right page of the notebook: a picture, what to do, what it costs, and the button that does it. Every kind of task and
// offer is a subclass with its own words, pictures and press. Its position is its lower left corner.
class NotePadNodeListNode : public CCNodeRGBA, public PopupDelegate, public StarCounterDelegate {
public:
    static constexpr float kLargeHeight = 200;  // of most kinds

    ~NotePadNodeListNode() override;
    virtual void build();  // once; see createNotePadEntry

    Node* getNode() const { return _node; }               // its task; null for an offer
    ControlButton* getButton() const { return _button; }  // null while there is nothing to press
    void setDelegate(NotePadNodeListNodeDelegate* delegate) { _delegate = delegate; }

    // --- pressing
    void setEnabled(bool enabled);  // one that leaves stays deaf
    void setGrey(bool grey);        // the button will be deaf for a while
    void press();                   // as a finger on the button
    virtual void onPress();
    void endAction(bool enablesButton);
    void showButton(bool show);

    // --- coming and going
    void appear();
    void playCompletion();  // a check mark, then it leaves
    void slideOut();
    bool isLeaving() const { return _isLeaving; }

    // --- the arrow of the tutorial; the angle tells where it stands
    void focus(int angle);
    void stopFocus();

    void popupDidClose(Popup* popup) override;

protected:
    enum class CostKind { Energy, Stars, None };
    struct Cost {
        CostKind kind = CostKind::None;
        int amount = 0;
    };
    struct Layout {
        CCSize size;
        float pictureSize;  // 0: without a picture
        CCPoint pictureCenter;
        float titleWidth;
    };
    static const Layout kLarge, kSmall;

    explicit NotePadNodeListNode(Node* node, const Layout& layout = kLarge);

    // --- what a subclass fills in
    virtual std::string getActionText() const { return ""; }  // "Talk to"; may mark a part with "{}...{/}"
    virtual std::string getNodeName() const;                  // of the task; follows the action in another colour
    virtual std::string getButtonTextKey() const { return ""; }
    virtual CCNode* createPictureSprite();
    virtual std::string getIconFrame() const { return ""; }
    virtual Cost getCost() const { return {}; }
    virtual ccColor3B getTitleColor() const;
    virtual void colorTitle(Textfield* title, int nameStart, const std::vector<int>& marked) const;  // nameStart is -1 without a name

    // --- steps of build, in drawing order
    virtual void createBackground();
    virtual void createPicture();
    virtual void createTitle();  // in place of the present one, if any
    virtual ControlButton* createButton();
    virtual void createIcon();
    virtual void createCost();  // in place of the present one, if any

    ControlButton* createStarButton(int stars);  // shows its cost
    void addButton(ControlButton* button);       // in place of the present one; null takes that away
    void addPictureHolder();
    CCNode* getPictureHolder() const { return _pictureHolder; }
    CCPoint getTitleCorner() const;  // upper left
    const Layout& getLayout() const { return _layout; }

    // --- actions that several kinds share
    void openPopup(Popup* popup);        // the action ends when it closes, unless popupDidClose says otherwise
    void payStars(int stars);            // then calls onStarsSpent; a popup tells when there are too few
    static CaseScreen* getCaseScreen();  // null when another screen shows
    void onButtonClicked(CCObject* sender, unsigned event) { press(); }

private:
    Node* const _node;
    const Layout _layout;
    NotePadNodeListNodeDelegate* _delegate = nullptr;
    bool _isEnabled = true, _isGrey = false, _isLeaving = false;

    // children
    CCNode *_pictureHolder = nullptr, *_title = nullptr, *_cost = nullptr;
    ControlButton* _button = nullptr;
};

template <class Entry, class... Arguments>
Entry* createNotePadEntry(Arguments&&... arguments) {
    auto* entry = autoreleased(new Entry(std::forward<Arguments>(arguments)...));
    entry->build();
    return entry;
}

}  // namespace vorlane
