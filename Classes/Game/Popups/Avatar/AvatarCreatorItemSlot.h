#pragma once

#include "Widget/LoadedSheet.h"
#include "cocos2d/nodes/CCNode.h"
#include "vorlane.h"

namespace vorlane {

class AvatarCreatorPopup;
class ControlButton;

// One of the items that the avatar creator offers: its picture on a card, with a mark when the avatar wears it.
class AvatarCreatorItemSlot : public CCNode {
public:
    static AvatarCreatorItemSlot* create(AvatarCreatorPopup* owner);

    void setItem(int id);
    int getItemId() const { return _itemId; }  // -1: nothing is offered
    bool loadArt();                            // draws the picture; false when that has been done
    void setSelected(bool selected);

private:
    AvatarCreatorItemSlot(AvatarCreatorPopup* owner);
    CCSprite* _addMark(const char* frame, float scale);
    void _onClicked();

    LoadedSheet _sheet;
    AvatarCreatorPopup* _owner;
    int _itemId = -1;
    bool _selected = false;
    bool _artLoaded = false;

    ControlButton* _button = nullptr;
    CCSprite *_selectedBackground = nullptr, *_selectHighlight = nullptr, *_checkMark = nullptr;
    CCNode *_artContainer = nullptr, *_spinner = nullptr;
};

}  // namespace vorlane
