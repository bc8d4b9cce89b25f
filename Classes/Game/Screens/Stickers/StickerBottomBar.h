#pragma once

#include <map>
#include <string>

#include "Widget/LoadedSheet.h"
#include "cocos2d/nodes/CCNode.h"
#include "vorlane.h"

namespace vorlane {

class ControlButton;

class StickerBottomBarDelegate {
public:
    virtual ~StickerBottomBarDelegate() = default;
    virtual void onBottomBarButton(int button) = 0;
};

// The bar below the album and the shelf of albums. Its position is the middle of its lower edge.
class StickerBottomBar : public CCNode {
public:
    enum Button { kStore = 0, kBookshelf = 1, kMap = 2 };

    static StickerBottomBar* create(StickerBottomBarDelegate* delegate);
    void setUpForScreen(const std::string& layerName);
    void setButtonEnabled(int button, bool enabled);
    void setInteractionBlocked(bool blocked);
    void goBack();       // from an album to the shelf, if there is one, else to the map
    void showNewMark();  // on the shelf: another album has something new

private:
    explicit StickerBottomBar(StickerBottomBarDelegate* delegate);
    void _addButton(Button button);
    void _onButton(CCObject* sender, unsigned event);

    const LoadedSheet _sheet;
    StickerBottomBarDelegate* _delegate;
    CCScale9Sprite* _background = nullptr;
    CCNode* _row = nullptr;
    std::map<int, ControlButton*> _buttons;
};

}  // namespace vorlane
