#pragma once

#include "cocos2d/base/CCGeometry.h"
#include "cocos2d/nodes/CCNode.h"
#include "vorlane.h"

namespace vorlane {

class AvatarItem;
class AvatarShopPopup;
class ControlButton;
class Textfield;

// A card of the avatar shop: the item's picture and, below it, what can be done with it. The list hands it its taps.
class AvatarItemListSlot : public CCNode {
public:
    static constexpr float kWidth = 350, kHeight = 435;

    static AvatarItemListSlot* create(AvatarShopPopup* shop);

    void setItem(int id);  // below 0: nothing, hidden
    int getItemId() const { return _itemId; }
    void refresh();
    bool loadArt();                               // draws the picture; false when that has been done
    void touch(const CCPoint& local, bool down);  // lights up the button under the finger
    void tap(const CCPoint& local);

private:
    explicit AvatarItemListSlot(AvatarShopPopup* shop);
    void _setPicture(CCSprite* picture);
    void _showFigure();
    void _markNew(const AvatarItem* item);
    void _buildState(const AvatarItem* item);
    void _addText(const std::string& text);
    void _addButton(const std::string& text, int color, CCNode* icon = nullptr);
    bool _isOnButton(const CCPoint& local) const;
    void _act();

    AvatarShopPopup* _shop;
    int _itemId = -1;
    bool _locked = false, _triedOn = false, _equipped = false, _owned = false;
    bool _artLoaded = false;

    // from back to front
    CCNode *const _background, *const _art;
    CCScale9Sprite* const _selection;
    CCSprite* const _ownedMark;
    CCNode* const _state;
    Textfield* const _newBadge;
    const float _badgeScale;
    ControlButton* _button = nullptr;
};

}  // namespace vorlane
