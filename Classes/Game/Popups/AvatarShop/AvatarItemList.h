#pragma once

#include <functional>
#include <vector>

#include "Widget/SimpleTableView.h"

namespace vorlane {

class AvatarItemListSlot;
class AvatarShopPopup;

// A row of the avatar shop's list: up to three cards.
class AvatarItemListLine : public SimpleTableViewCell {
public:
    static constexpr int kColumns = 3;
    static constexpr float kWidth = 1080, kHeight = 445;

    static AvatarItemListLine* create(AvatarShopPopup* shop);
    void setItems(const std::vector<int>& ids, int first);
    AvatarItemListSlot* getSlot(int column) const { return _slots[column]; }
    AvatarItemListSlot* findSlot(CCTouch* touch) const;  // under the finger; or null

private:
    AvatarItemListSlot* _slots[kColumns] = {};
};

// The items of one kind in the avatar shop, to be scrolled. Draws the pictures one after another.
class AvatarItemList : public CCNode, public SimpleTableViewDataSource, public SimpleTableViewDelegate {
public:
    static constexpr float kViewHeight = 1030;

    static AvatarItemList* create(AvatarShopPopup* shop);  // its lower left corner is the origin
    ~AvatarItemList() override;

    void setItems(std::vector<int> ids);
    void refreshItem(int id);
    void refreshAll();
    void loadArt();  // of all that can be seen, at once
    void setTouchActive(bool active);

    void onEnter() override;
    void update(float dt) override;

    CCSize getCellSize(SimpleTableView* table) override { return {AvatarItemListLine::kWidth, AvatarItemListLine::kHeight}; }
    int getCellCount(SimpleTableView* table) override;
    SimpleTableViewCell* getCellAtIndex(SimpleTableView* table, int index) override;
    void onCellTouchBegan(SimpleTableView* table, SimpleTableViewCell* cell, CCTouch* touch) override;
    void onCellTouchEnded(SimpleTableView* table, SimpleTableViewCell* cell, CCTouch* touch, bool released) override;
    void onCellTapped(SimpleTableView* table, SimpleTableViewCell* cell, CCTouch* touch) override;
    void onScrolled(SimpleTableView* table) override { _placeThumb(); }

private:
    void _forEachSlot(const std::function<void(AvatarItemListSlot*)>& call) const;
    void _placeThumb();

    AvatarShopPopup* _shop = nullptr;
    std::vector<int> _ids;
    RefPtr<SimpleTableView> _table;
    CCScale9Sprite* _thumb = nullptr;
    bool _isTouchActive = false, _drawsAhead = true;
    float _sinceArt = 0;
};

}  // namespace vorlane
