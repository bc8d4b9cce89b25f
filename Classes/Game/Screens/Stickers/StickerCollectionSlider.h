#pragma once

#include <string>
#include <vector>

#include "cocos2d/nodes/CCNode.h"
#include "vorlane.h"

namespace vorlane {

class ControlButton;
class StickerCollectionScreen;
class StickerSliderMainList;
class Textfield;

// The menu that is pulled down over the album, with the districts of the city. Its position is the lower left corner of the window.
class StickerCollectionSlider : public CCNode {
public:
    static StickerCollectionSlider* create(StickerCollectionScreen* screen, float x, int district);

    void open();
    void close();  // also while it opens
    bool isOpen() const { return _isOpen; }
    bool hitTest(CCTouch* touch) const;

    // --- districts
    void selectDistrict(int district, bool backwards);  // backwards: to its last page
    void onListItemChosen(int district);
    int getDistrict() const { return _district; }
    const std::vector<int>& getDistricts() const { return _districts; }  // by their ids
    bool isFirstDistrict(int district) const;
    bool isLastReachableDistrict(int district) const;
    std::string getName(int district) const;
    std::vector<int> getAvailableCases(int district) const;
    bool hasNewStickers(int district) const;

    void setInteractionBlocked(bool blocked);
    void refreshNewIcon();

private:
    StickerCollectionSlider(StickerCollectionScreen* screen, float x, int district) : _screen(screen), _x(x), _district(district) {}
    void _build();
    void _buildButtons();
    ControlButton* _addButton(const char* frame, CCControlSelector selector);
    void _move(float y, float duration, float overshoot);
    void _onMoved();
    void _showTitle();
    void _onDown(CCObject* sender, unsigned event) { open(); }
    void _onUp(CCObject* sender, unsigned event) { close(); }

    StickerCollectionScreen* _screen;
    const float _x;
    int _district;
    std::vector<int> _districts;
    bool _isOpen = false, _isMoving = false;
    float _closedY = 0, _openY = 0;

    // children
    CCNode* _container = nullptr;
    CCSprite* _background = nullptr;
    ControlButton *_down = nullptr, *_up = nullptr;
    CCSprite* _newIcon = nullptr;
    Textfield* _title = nullptr;
    StickerSliderMainList* _list = nullptr;
};

}  // namespace vorlane
