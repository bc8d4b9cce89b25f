#pragma once

#include "Shader/brightSprites.h"
#include "vorlane.h"

namespace vorlane {

class ControlButton;
class HOItem;
class HOItemPanel;
class HOItemScanner;
class Textfield;

// One place of the item list: a button with the name of an item. Held down, it opens a scanner that finds out what the item looks like.
class HOItemPanelSlot : public CCNode {
public:
    static HOItemPanelSlot* create(HOItemPanel* list, int slotCount);
    ~HOItemPanelSlot() override;

    void setSize(const CCSize& size);
    HOItem* getItem() const;                     // null when empty
    bool isFilled() const { return _isFilled; }  // with an item that is still to be found
    void setItem(HOItem* item, bool flip);
    void clearItem();  // turns away; nothing is left to find
    void onFound();    // flashes, until the next item takes its place

    void setEnabled(bool on);
    void setDisabledLook(bool disabled) { _hasDisabledLook = disabled; }
    void setDimmed(bool dimmed) { _isDimmed = dimmed; }
    void closeScanner();
    void showName();  // while it turns
    void showTutorialHighlight(bool on);
    void update(float dt) override;

private:
    void _build();
    void _buildName();
    void _flip();
    void _onPressed(CCObject* sender, unsigned event);
    void _onReleased(CCObject* sender, unsigned event);
    void _openScanner();
    float _getTargetBrightness() const;
    void _showBrightness();

    HOItemPanel* _list = nullptr;  // its parent
    int _slotCount = 0;
    RefPtr<HOItem> _item;
    CCSize _size;
    bool _isFilled = false, _isPressed = false, _isDimmed = false, _hasDisabledLook = false;
    float _brightness = 1;

    CCScale9Sprite* _backdrop = nullptr;
    ControlButton* _button = nullptr;
    BrightScale9Sprite *_normal = nullptr, *_clicked = nullptr;  // faces of the button
    Textfield* _name = nullptr;
    CCScale9Sprite *_highlight = nullptr, *_tutorialHighlight = nullptr;
    RefPtr<HOItemScanner> _scanner;  // while it is open
};

}  // namespace vorlane
