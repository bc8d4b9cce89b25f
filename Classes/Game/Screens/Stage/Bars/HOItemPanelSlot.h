#pragma once

#include "Shader/ShaderNodes.h"
#include "cocos2d/nodes/CCNode.h"
#include "vorlane.h"

namespace vorlane {

class ControlButton;
class HOItem;
class HOItemPanel;
class HOItemScanner;

// One place of the item list: a button with the name of an item. Held down, it opens a scanner that finds out what the item looks like.
class HOItemPanelSlot : public CCNode {
public:
    static HOItemPanelSlot* create(HOItemPanel* list, int slotCount);

    void setSize(const CCSize& size);
    HOItem* getItem() const { return _item.get(); }  // null when empty
    void setItem(HOItem* item, bool flip);
    void clearItem();  // turns away; nothing is left to find
    void onFound();    // until the next item takes its place

    void setEnabled(bool on);
    void setDisabledLook(bool disabled);
    void setDimmed(bool dimmed) { _targetBrightness = dimmed ? 0.5f : 1; }
    void closeScanner();
    void hideName();
    void showName();
    void showTutorialHighlight(bool on);
    void update(float dt) override;

private:
    using BrightNode = ShaderBrightSatCont<CCNodeRGBA>;
    using BrightPart = ShaderBrightSatCont<CCScale9Sprite>;

    void _build();
    void _buildName();
    void _flip();
    void _onPressed(CCObject* sender, unsigned event);
    void _onReleased(CCObject* sender, unsigned event);
    void _openScanner();
    void _updateBrightness(float dt);

    HOItemPanel* _list = nullptr;
    int _slotCount = 0;
    RefPtr<HOItem> _item;
    CCSize _size;

    CCScale9Sprite* _backdrop = nullptr;
    ControlButton* _button = nullptr;
    BrightNode* _name = nullptr;
    BrightPart *_highlight = nullptr, *_tutorialHighlight = nullptr;
    RefPtr<HOItemScanner> _scanner;
    float _brightness = 1, _targetBrightness = 1;
    bool _isPressed = false, _isNameHidden = false;
};

}  // namespace vorlane
