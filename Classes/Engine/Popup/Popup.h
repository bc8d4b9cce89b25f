#pragma once

#include <string>
#include <vector>

#include "Sound/LoadedSounds.h"
#include "Widget/TouchGate.h"
#include "cocos2d/nodes/CCNodeRGBA.h"
#include "vorlane.h"

namespace vorlane {

class ControlButton;
class Popup;
class PopupTitle;

// Told of the life of a popup that somebody opened, who may go before it: a screen, for example.
class PopupDelegate {
public:
    virtual ~PopupDelegate() = default;
    virtual void popupWillOpen(Popup* popup) {}
    virtual void popupDidOpen(Popup* popup) {}
    virtual void popupWillClose(Popup* popup) {}
    virtual void popupDidClose(Popup* popup) {}
};

// The base of every popup: a framed panel above the screen that moves in and out. Its position is its centre. Shown with enqueue; the
// popup manager holds it until it has closed. Whatever lies in it hears touches only while it is the top popup: from a moment after it has
// come to rest, when the player knows what he touches, until it closes.
class Popup : public CCNodeRGBA, public TouchGate {
public:
    enum Style { kReward = 0, kBlue = 1, kAvatarShop = 2 };  // the first one, golden, for what the player wins
    // From where it comes and where it goes.
    enum Side { kAbove = 0, kTopLeft = 1, kTopRight = 2, kBottomLeft = 3, kBottomRight = 4 };
    // What it has, put together with |. City themed: in a city that brings its own panels.
    enum Feature { kCloseButton = 1, kTapOutside = 2, kCityThemed = 4 };
    // When it opens: once the present popup has closed, or once all others have.
    enum Order { kNext, kLast };
    enum State { kNew = -1, kOpening = 0, kOpen = 1, kClosing = 2, kClosed = 3 };

    Popup(int style, int width, int height, int features = 0);
    ~Popup() override;
    virtual std::string getName() const = 0;

    // --- life
    void enqueue(Order order);  // opens at once when nothing shows
    virtual void open();
    virtual void close();
    virtual bool canBeClosed() const;  // by its close button
    int getState() const { return _state; }
    void setDelegate(PopupDelegate* delegate) { _delegate = delegate; }  // not held

    // --- settings
    virtual void setSize(int width, int height);  // at least 315 each
    int getWidth() const { return _width; }
    int getHeight() const { return _height; }
    void setVerticalOffset(int offset) { _verticalOffset = offset; }
    void setAnimationModes(int appear, int disappear);
    void setCloseDelay(float seconds) { _closeDelay = seconds; }
    void setClosableByTapOutside(bool on) { _closableByTapOutside = on; }
    bool isClosableByTapOutside() const { return _closableByTapOutside; }
    void setReenableOnTop(bool on) { _reenableOnTop = on; }

    // --- what subclasses add and answer
    void addRibbon(const std::string& title);                                         // over the upper edge
    void addRibbon(const std::string& title, const CCPoint& place, float textWidth);  // beside a person or a picture
    void addControl(CCControl* control, int z);                                       // one that is asked for touches before all else
    void setWayOut(ControlButton* button) { _wayOut = button; }  // its child that Escape presses; else the close button, or the only one
    virtual CCNode* getButtonRow() { return this; }              // for Escape and Return: other buttons only explain
    virtual void enableButtons() { _isDeaf = false; }
    virtual void disableButtons() { _isDeaf = true; }  // all that it has, which keeps its colours
    bool areButtonsEnabled() const { return !_isDeaf; }
    bool letsIn(CCTouch* touch) const override;
    virtual std::vector<std::string> getResourceNames() { return {}; }  // effects that are loaded while it is open
    virtual void onTouchInside(const CCPoint& local) {}
    virtual void onTapOutside() { close(); }
    virtual void onForcedClose() {}  // removed without a word, for a restart
    virtual void onExtraHook1(CCObject* object) {}
    virtual void onExtraHook2(CCObject* object) {}
    virtual bool isManaged() const { return true; }

    static CCSize getContentMargin(int style);
    static bool isCityThemed(bool asked);

protected:
    virtual void playOpenAnimation();
    virtual void playCloseAnimation();
    virtual void placeCloseButton();
    virtual void onOpenAnimationDone();
    virtual void onCloseAnimationDone();
    virtual void onCloseButtonClicked(CCObject* sender, unsigned event);
    virtual ControlButton* findWayOut();  // what Escape presses

    std::string getCityPrefix() const;  // "" when the plain art is used
    // The themed form of a file in "data/app/ui/popup/" where there is one, else the plain one.
    static std::string getArtPath(const std::string& cityPrefix, const std::string& name, const std::string& ending);

    CCNode* getContentNode() const { return _content; }
    CCNode* getHeadNode() const { return _head; }  // above the frame
    void keepFromCorners(PopupTitle* ribbon) const;
    void setRibbonY(float y);  // the frame begins behind the ribbon, which lies over its edge
    // The edges of a picture that reaches from side to side: a dark one above, a light one below.
    void addPictureEdges(CCNode* parent, const CCRect& picture) const;
    ControlButton* getCloseButton() const { return _closeButton; }
    int getStyle() const { return _style; }
    bool hasCityTheme() const { return _cityThemed; }

private:
    friend class PopupManager;

    void _buildPanel();
    void _layOutPanel();
    void _buildCloseButton();
    CCPoint _getCorner(int side) const;
    void _move(CCActionInterval* movement, float delay, CCSelector end);
    void _tell(void (PopupDelegate::*event)(Popup*));

    int _style;
    int _width = 0, _height = 0;
    bool _closableByTapOutside;
    bool _cityThemed;
    int _appearMode = kAbove, _disappearMode = kAbove;
    int _verticalOffset = 0;
    float _headHeight = 0;  // the part of the panel above its frame
    float _closeDelay = 0;
    int _state = kNew;
    bool _shown = false;  // on the screen, not only waiting
    bool _isDeaf = false;
    bool _isSeen = false;  // it has stood for a moment
    bool _reenableOnTop = true;
    WeakDelegate<PopupDelegate> _delegate;
    std::string _sheet;
    LoadedSounds _sounds;

    // children
    CCSprite* _background = nullptr;
    CCScale9Sprite* _overlay = nullptr;
    CCScale9Sprite* _border = nullptr;
    CCNode *_content = nullptr, *_head = nullptr;
    ControlButton *_closeButton = nullptr, *_wayOut = nullptr;
};

}  // namespace vorlane
