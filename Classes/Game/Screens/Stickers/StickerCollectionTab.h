#pragma once

#include "Shader/ShaderNodes.h"
#include "cocos2d/nodes/CCNodeRGBA.h"
#include "cocos2d/nodes/CCSprite.h"

namespace vorlane {

class ControlButton;
class StickerCollectionTabBar;
class Textfield;

// A tab at the edge of the album: that of a case, or one that leads elsewhere.
class StickerCollectionTab : public CCNodeRGBA {
public:
    enum Special { kPreviousDistrict = 66667, kNextDistrict = 66668, kInformation = 66669 };
    static constexpr float kRestX = 103;

    static StickerCollectionTab* create(StickerCollectionTabBar* bar);

    // Reachable: the first case that is still shut, which shows what to do for it.
    void setCase(int id, bool reachable);
    int getId() const { return _id; }
    bool isCaseTab() const { return _id < kPreviousDistrict; }
    bool isOpen() const;
    void setInUse(bool inUse);
    bool isInUse() const { return _inUse; }
    void setSelected(bool selected);
    void setInteractionBlocked(bool blocked);
    void refreshNewIcon();

private:
    explicit StickerCollectionTab(StickerCollectionTabBar* bar) : _bar(bar) {}
    void _build();
    void _writeLabel();
    void _placeLabel();
    void _refreshLock();
    void _refreshIcons(bool fade);
    void _onTapped();

    StickerCollectionTabBar* _bar;
    int _id = 0;
    bool _isSelected = false, _inUse = false, _reachable = false;

    // children
    ControlButton* _button = nullptr;
    CCScale9Sprite *_selectedGround = nullptr, *_greyGround = nullptr;
    CCSprite *_arrow = nullptr, *_newIcon = nullptr, *_completeIcon = nullptr;
    ShaderGrey<CCSprite>* _lock = nullptr;
    Textfield* _label = nullptr;
};

}  // namespace vorlane
