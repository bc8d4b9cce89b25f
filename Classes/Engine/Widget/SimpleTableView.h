#pragma once

#include <map>
#include <vector>

#include "Widget/SimpleScrollView.h"

namespace vorlane {

class SimpleTableView;

// One row or column of a table. The table places it; whoever makes it fills it.
class SimpleTableViewCell : public CCNodeRGBA {
public:
    static constexpr int kNoIndex = -1;  // while it isn't shown

    static SimpleTableViewCell* create();
    int getIndex() const { return _index; }
    void setIndex(int index) { _index = index; }

private:
    int _index = kNoIndex;
};

// Knows what a table shows.
class SimpleTableViewDataSource {
public:
    virtual ~SimpleTableViewDataSource() = default;
    virtual CCSize getCellSizeAt(SimpleTableView* table, int index) { return getCellSize(table); }
    virtual CCSize getCellSize(SimpleTableView* table) = 0;
    virtual SimpleTableViewCell* getCellAtIndex(SimpleTableView* table, int index) = 0;  // one from dequeueCell() or a new one, filled
    virtual int getCellCount(SimpleTableView* table) = 0;
};

class SimpleTableViewDelegate {
public:
    virtual ~SimpleTableViewDelegate() = default;
    virtual void onCellTapped(SimpleTableView* table, SimpleTableViewCell* cell, CCTouch* touch) {}
    virtual void onCellTouchBegan(SimpleTableView* table, SimpleTableViewCell* cell, CCTouch* touch) {}
    virtual void onCellTouchEnded(SimpleTableView* table, SimpleTableViewCell* cell, CCTouch* touch, bool released) {}  // or has become a drag
    virtual void onCellWillRecycle(SimpleTableView* table, SimpleTableViewCell* cell) {}
    virtual void onScrolled(SimpleTableView* table) {}
    virtual void onTableTouchAt(SimpleTableView* table, const CCPoint& worldPoint) {}
    virtual void onTableTouchBegan(SimpleTableView* table, CCTouch* touch) {}
    virtual void onTableTouchMoved(SimpleTableView* table, CCTouch* touch) {}
    virtual void onTableTouchEnded(SimpleTableView* table, CCTouch* touch) {}
};

// A long list of which only the visible cells exist: those that leave the view are used again for those that enter it.
class SimpleTableView : public SimpleScrollView, public SimpleScrollViewDelegate {
public:
    enum { Horizontal = 0, Vertical = 1 };
    enum { TopDown = 0, BottomUp = 1 };

    static SimpleTableView* create(SimpleTableViewDataSource* dataSource, const CCSize& viewSize, int direction = Vertical, int fillOrder = TopDown,
                                   bool paging = false, bool bounce = true, bool multiTouch = false);
    void setTableDelegate(SimpleTableViewDelegate* delegate) { _tableDelegate = delegate; }  // not held, like the data source

    void reloadData(bool resetOffset);                             // after the number or the size of the cells has changed
    void refreshCells();                                           // fills all visible cells anew
    void updateCellAtIndex(int index);                             // the same for one
    SimpleTableViewCell* dequeueCell();                            // one to be used again, or null
    SimpleTableViewCell* cellAtIndex(int index) const;             // null when it isn't visible
    void setCellTouchEnabled(bool on) { _cellTouchEnabled = on; }  // off: it doesn't scroll either

    virtual void updateCells();  // makes those that have come into view
    void scrollViewDidScroll(SimpleScrollView* view, const CCPoint& delta) override { updateCells(); }
    void onExit() override;
    bool ccTouchBegan(CCTouch* touch, CCEvent* event) override;
    void ccTouchMoved(CCTouch* touch, CCEvent* event) override;
    void ccTouchEnded(CCTouch* touch, CCEvent* event) override;
    void ccTouchCancelled(CCTouch* touch, CCEvent* event) override;

private:
    void _measure();
    void _updateScrollLimits();
    void _showCells(bool anew);
    void _recycle(SimpleTableViewCell* cell);
    int _getCount() const { return static_cast<int>(_positions.size()) - 1; }
    float _getLength() const { return _positions.back(); }
    float _getViewLength() const { return _isVertical ? getViewSize().height : getViewSize().width; }
    float _getScrolled() const;  // how much of the list lies before the view
    int _findIndex(float place) const;
    CCPoint _getCellPosition(int index) const;
    SimpleTableViewCell* _findCell(CCTouch* touch) const;
    void _leaveTouchedCell(CCTouch* touch, bool released);

    SimpleTableViewDataSource* _dataSource = nullptr;
    SimpleTableViewDelegate* _tableDelegate = nullptr;
    bool _isVertical = true, _isTopDown = true, _isPaging = false, _bounces = true;
    bool _cellTouchEnabled = true;
    std::vector<float> _positions{0};  // where each cell begins, from the first one on, and the end of the last one
    std::map<int, RefPtr<SimpleTableViewCell>> _usedCells;
    std::vector<RefPtr<SimpleTableViewCell>> _freeCells;
    RefPtr<SimpleTableViewCell> _touchedCell;
};

}  // namespace vorlane
