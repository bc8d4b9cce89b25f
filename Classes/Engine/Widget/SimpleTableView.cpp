/*
 * Lays out a list along one direction and keeps cells only for the part in view. reloadData()
 * measures the cells, derives the scroll limits and fills the view; after that the table, as its
 * own scroll delegate, runs _showCells() whenever it is told of scrolling. Cells that leave go to
 * _freeCells, where the data source can fetch them with dequeueCell() when asked for the next one.
 * A touch remembers the cell under it until release, cancelling or too long a way.
 */
#include "Widget/SimpleTableView.h"

#include <algorithm>
#include <cmath>

namespace vorlane {

SimpleTableViewCell* SimpleTableViewCell::create() { return autoreleased(new SimpleTableViewCell); }

SimpleTableView* SimpleTableView::create(SimpleTableViewDataSource* dataSource, const CCSize& viewSize, int direction, int fillOrder, bool paging,
                                         bool bounce, bool multiTouch) {
    auto* table = autoreleased(new SimpleTableView);
    table->initWithContainer(nullptr, viewSize, multiTouch);
    // Scrolling reaches updateCells() only through this, so another scroll delegate would have to
    // pass it on.
    table->setDelegate(table);
    table->_dataSource = dataSource;
    table->_isVertical = direction != Horizontal;
    table->_isTopDown = table->_isVertical && fillOrder == TopDown;
    table->_isPaging = paging;
    table->_bounces = bounce;
    // Asks the data source for sizes and cells at once, so it must be ready before create() is
    // called.
    table->reloadData(true);
    return table;
}

// --- geometry

void SimpleTableView::_measure() {
    const int count = _dataSource->getCellCount(this);
    // Sizes of 50, 80 and 30 give 0, 50, 130, 160: one entry more than there are cells. The order
    // must ascend, as _findIndex() searches by halving.
    _positions.assign(1, 0);
    for (int i = 0; i < count; ++i) {
        const CCSize size = _dataSource->getCellSizeAt(this, i);
        _positions.push_back(_positions.back() + (_isVertical ? size.height : size.width));
    }
    if (count == 0) setContentSize(CCSizeZero);
    else if (_isVertical) setContentSize(CCSize(getViewSize().width, _getLength()));
    else setContentSize(CCSize(_getLength(), getViewSize().height));
}

void SimpleTableView::_updateScrollLimits() {
    const CCSize cellSize = _dataSource->getCellSize(this);
    const float hidden = std::trunc(_getLength() - _getViewLength());
    // With a list of 1000 in a view of 400, the offset runs from 0 to 600 when top-down, where the
    // container rises to show later cells, else from -600 to 0.
    const float min = _isTopDown ? 0 : -hidden, max = _isTopDown ? hidden : 0;
    if (_isVertical) {
        setHorizontalLimits(true, 0, 0);
        if (hidden >= 0) setVerticalScroll(_bounces, true, true, min, max);
        else setVerticalLimits(true, 0, 0);
        // Top-down offsets are positive, but findPage() rounds ways below 0; counting from the
        // minimum turns them round. The page is the general cell size, not that of a single cell.
        if (_isPaging) setVerticalPaging(static_cast<int>(cellSize.height), _isTopDown);
    } else {
        setVerticalLimits(true, 0, 0);
        if (hidden >= 0) setHorizontalScroll(_bounces, true, true, min, max);
        else setHorizontalLimits(true, 0, 0);
        if (_isPaging) setHorizontalPaging(static_cast<int>(cellSize.width), false);
    }
}

float SimpleTableView::_getScrolled() const {
    const CCPoint place = getContainerPosition();
    if (_isVertical) return _isTopDown ? place.y : -place.y;
    return -place.x;
}

int SimpleTableView::_findIndex(float place) const {
    // With 0, 50, 130, 160, place 50 gives cell 1, since a border belongs to the later cell. Place
    // -10 gives 0, so a list pulled past its start still finds its first cell, and 160 gives
    // kNoIndex.
    const auto next = std::upper_bound(_positions.begin(), _positions.end(), place);
    if (next == _positions.end()) return SimpleTableViewCell::kNoIndex;
    return std::max(0, static_cast<int>(next - _positions.begin()) - 1);
}

CCPoint SimpleTableView::_getCellPosition(int index) const {
    const auto i = static_cast<std::size_t>(index);
    if (!_isVertical) return {_positions[i], 0};
    // Top-down cells hang from the view's upper edge: in a view of 400, one from 50 to 130 lies at
    // 270.
    return {0, _isTopDown ? getViewSize().height - _positions[i + 1] : _positions[i]};
}

// --- cells

void SimpleTableView::reloadData(bool resetOffset) {
    if (resetOffset) SimpleScrollView::resetOffset();
    while (!_usedCells.empty()) _recycle(_usedCells.begin()->second);
    // The order matters: limits need the measured length, and updateCells() reads the container's
    // position, which setOffset() brings up to date.
    _measure();
    _updateScrollLimits();
    setOffset(getOffset());  // which the new limits may have changed
    updateCells();
}

void SimpleTableView::updateCells() { _showCells(false); }

void SimpleTableView::refreshCells() { _showCells(true); }

void SimpleTableView::_showCells(bool anew) {
    if (_getCount() == 0) return;
    if (_tableDelegate) _tableDelegate->onScrolled(this);
    const auto orLast = [this](int index) { return index == SimpleTableViewCell::kNoIndex ? _getCount() - 1 : index; };
    const int first = orLast(_findIndex(_getScrolled())), last = orLast(_findIndex(_getScrolled() + _getViewLength()));
    while (!_usedCells.empty() && _usedCells.begin()->first < first) _recycle(_usedCells.begin()->second);
    while (!_usedCells.empty() && _usedCells.rbegin()->first > last) _recycle(_usedCells.rbegin()->second);
    for (int i = first; i <= last; ++i) {
        if (anew || !cellAtIndex(i)) updateCellAtIndex(i);
    }
}

void SimpleTableView::_recycle(SimpleTableViewCell* cell) {
    // Erasing drops the map's reference. The index must still be the map's key there, so it is
    // reset only afterwards.
    const RefPtr<SimpleTableViewCell> held(cell);
    if (_tableDelegate) _tableDelegate->onCellWillRecycle(this, cell);
    _usedCells.erase(cell->getIndex());
    _freeCells.push_back(held);
    cell->setIndex(SimpleTableViewCell::kNoIndex);
    cell->removeFromParent();
}

SimpleTableViewCell* SimpleTableView::dequeueCell() {
    if (_freeCells.empty()) return nullptr;
    SimpleTableViewCell* cell = _freeCells.back();
    cell->retain();
    cell->autorelease();
    _freeCells.pop_back();
    return cell;
}

SimpleTableViewCell* SimpleTableView::cellAtIndex(int index) const {
    const auto found = _usedCells.find(index);
    return found == _usedCells.end() ? nullptr : found->second.get();
}

void SimpleTableView::updateCellAtIndex(int index) {
    if (index < 0 || index >= _getCount()) return;
    // Recycled first, so the data source can get the same cell back from dequeueCell().
    if (SimpleTableViewCell* old = cellAtIndex(index)) _recycle(old);
    SimpleTableViewCell* cell = _dataSource->getCellAtIndex(this, index);
    if (!cell) return;
    cell->setAnchorPoint(CCPointZero);
    cell->setPosition(_getCellPosition(index));
    cell->setIndex(index);
    _usedCells[index] = cell;
    if (cell->getParent() != getContainer()) getContainer()->addChild(cell);
}

// --- touches

void SimpleTableView::onExit() {
    SimpleScrollView::onExit();
    _touchedCell.reset();
}

SimpleTableViewCell* SimpleTableView::_findCell(CCTouch* touch) const {
    if (!isTouchInView(touch)) return nullptr;
    const CCPoint point = getContainer()->convertTouchToNodeSpace(touch);
    // The reverse of _getCellPosition(): the distance from the start of the list.
    const float place = !_isVertical ? point.x : _isTopDown ? getViewSize().height - point.y : point.y;
    return place < 0 ? nullptr : cellAtIndex(_findIndex(place));
}

bool SimpleTableView::ccTouchBegan(CCTouch* touch, CCEvent* event) {
    if (!isVisible() || !_cellTouchEnabled) return false;
    if (_tableDelegate) _tableDelegate->onTableTouchBegan(this, touch);
    if (_touchedCell) return isTouchInView(touch);
    const bool claims = SimpleScrollView::ccTouchBegan(touch, event);
    // A second finger is claimed too while the first is down, but it must not choose a cell.
    if (claims && follows(touch)) _touchedCell = _findCell(touch);
    if (!_tableDelegate) return claims;
    if (_touchedCell) _tableDelegate->onCellTouchBegan(this, _touchedCell, touch);
    _tableDelegate->onTableTouchAt(this, touch->getLocation());
    return claims;
}

void SimpleTableView::ccTouchMoved(CCTouch* touch, CCEvent* event) {
    if (!follows(touch)) return;
    if (_tableDelegate) _tableDelegate->onTableTouchMoved(this, touch);
    SimpleScrollView::ccTouchMoved(touch, event);
    // Comes after the base class has added this move to the travel. A cell left here can't be
    // tapped any more by this touch.
    if (!isClick()) _leaveTouchedCell(touch, false);
}

void SimpleTableView::_leaveTouchedCell(CCTouch* touch, bool released) {
    if (!_touchedCell) return;
    // Taken out of the member first, so the cell's end is told once, even if the delegate causes
    // another call.
    const RefPtr<SimpleTableViewCell> cell = std::move(_touchedCell);
    if (_tableDelegate) _tableDelegate->onCellTouchEnded(this, cell, touch, released);
    if (!_tableDelegate || !released || !isTouchInView(touch)) return;
    CCClickSeries::shared().dropRepeats();
    _tableDelegate->onCellTapped(this, cell, touch);
}

void SimpleTableView::ccTouchEnded(CCTouch* touch, CCEvent* event) {
    if (!follows(touch)) return;
    const bool isHeard = isVisible() && _cellTouchEnabled;  // it may have been switched off under the finger
    if (isHeard && _tableDelegate) _tableDelegate->onTableTouchEnded(this, touch);
    _leaveTouchedCell(touch, isHeard);
    // Called even when the table has been switched off, or the drag would never end.
    SimpleScrollView::ccTouchEnded(touch, event);
}

void SimpleTableView::ccTouchCancelled(CCTouch* touch, CCEvent* event) {
    if (!follows(touch)) return;
    _leaveTouchedCell(touch, false);
    SimpleScrollView::ccTouchCancelled(touch, event);
}

}  // namespace vorlane
