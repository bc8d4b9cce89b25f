#pragma once

#include <vector>

#include "Managers/Social/MessageCenter.h"
#include "cocos2d/nodes/CCNode.h"

namespace vorlane {

class ControlButton;
class Popup;
class PopupDelegate;

// The buttons at the left edge of the map: messages and gifts for a player who is signed in, else the way to sign in where there is one.
class MapFriendsColumn : public CCNode, public MessageCenterDelegate {
public:
    static MapFriendsColumn* create(PopupDelegate* popupDelegate);  // which is not held
    ~MapFriendsColumn() override;

    bool containsPoint(const CCPoint& world) const;
    void setInteractionBlocked(bool blocked);
    void onPendingCountChanged() override;

private:
    void _build();
    ControlButton* _addButton(const char* frame, CCControlSelector action);
    void _addBubble(ControlButton* button, const std::string& textKey);
    void _open(Popup* popup);
    void _onMessages(CCObject* sender, unsigned event);
    void _onGifts(CCObject* sender, unsigned event);
    void _onLogin(CCObject* sender, unsigned event);

    PopupDelegate* _popupDelegate = nullptr;
    std::vector<ControlButton*> _buttons;  // children, from above
    CCNode* _badge = nullptr;              // how many messages wait
};

}  // namespace vorlane
