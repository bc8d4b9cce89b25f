/*
 * Declares the table of districts that the slider opens for choosing; the slider holds the choice,
 * the list just shows it and reports taps.
 */
#pragma once

#include <vector>

#include "Widget/SimpleTableView.h"

namespace vorlane {

class StickerCollectionSlider;

// The districts in the album's slider, one below the other.
class StickerSliderMainList : public CCNodeRGBA, public SimpleTableViewDataSource, public SimpleTableViewDelegate {
public:
    static StickerSliderMainList* create(StickerCollectionSlider* slider, const std::vector<int>& districts, const CCSize& size, float rowHeight);

    void setBlocked(bool blocked);
    void refresh() { _table->refreshCells(); }  // after a choice, or when stickers are new no more

    CCSize getCellSize(SimpleTableView* table) override { return {_size.width, _rowHeight}; }
    int getCellCount(SimpleTableView* table) override { return static_cast<int>(_districts.size()); }
    SimpleTableViewCell* getCellAtIndex(SimpleTableView* table, int index) override;
    void onCellTapped(SimpleTableView* table, SimpleTableViewCell* cell, CCTouch* touch) override;

private:
    StickerSliderMainList(StickerCollectionSlider* slider, const std::vector<int>& districts, const CCSize& size, float rowHeight)
        : _slider(slider), _districts(districts), _size(size), _rowHeight(rowHeight) {}
    void _addSign(CCNode* cell, int district) const;

    // Kept as a plain pointer and not retained, so the slider has to outlive the list.
    StickerCollectionSlider* _slider;
    // A copy. The place of a district in it is the index of its row, both when cells are filled
    // and when one is tapped.
    const std::vector<int> _districts;
    const CCSize _size;
    const float _rowHeight;
    // Null until create() has made it, as the table needs the finished list for its data source.
    SimpleTableView* _table = nullptr;
};

}  // namespace vorlane
