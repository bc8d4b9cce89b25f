/*
 * Shows boxes in columns of equal width through a window of a few columns, moved by dragging or by
 * two arrows. After create(), boxes are added and finish() is called last, because it works out
 * the scroll range from the columns in use. Scrolling then fades the boxes at the edges and
 * updates the arrows. Offsets run from 0 at the left end down to a negative minimum at the right
 * end.
 */
#include "Screens/Case/PagedStrip.h"

#include <algorithm>
#include <cmath>

#include "Util/utils.h"
#include "Widget/ControlButton.h"

namespace vorlane {

PagedStrip* PagedStrip::create(const Layout& layout, const std::string& arrowFrame) {
    auto* strip = autoreleased(new PagedStrip(layout));
    strip->_build(arrowFrame);
    return strip;
}

void PagedStrip::_build(const std::string& arrowFrame) {
    // Has to come first: the view and the right arrow take their measures from this size.
    setContentSize(CCSize(static_cast<float>(_layout.columnWidth * _layout.visibleColumns), _layout.height));
    _container = CCNode::create();
    _view = SimpleScrollView::create(_container, getContentSize());
    _view->setTouchOutsideAllowed(true);
    _view->setVerticalLimits(true, 0, 0);
    _view->setHorizontalLimits(true, 0, 0);
    _view->setDelegate(this);
    addChild(_view);
    _leftArrow = _addArrow(arrowFrame, true);
    _rightArrow = _addArrow(arrowFrame, false);
}

ControlButton* PagedStrip::_addArrow(const std::string& frame, bool isLeft) {
    // No frame means no arrow, and _updateArrows() then does nothing.
    if (frame.empty()) return nullptr;
    const CCControlSelector selector = isLeft ? &PagedStrip::_onLeftArrow : &PagedStrip::_onRightArrow;
    ControlButton* arrow = ControlButton::createWithFrame(frame, this, selector);
    if (!arrow) return nullptr;
    arrow->setCountsEachClick();
    arrow->setPressBrightness(1.2f);
    if (isLeft) arrow->flipBackground(1);
    arrow->setPosition(isLeft ? -_layout.arrow.x : getContentSize().width + _layout.arrow.x, _layout.arrow.y);
    addChild(arrow);
    return arrow;
}

void PagedStrip::addBox(CCNodeRGBA* box, int column, float y) {
    // The middle of the column: with a width of 100, column 2 lies at 250. scrollViewDidScroll()
    // takes half a width off again to find the left edge.
    box->setPosition((static_cast<float>(column) + 0.5f) * static_cast<float>(_layout.columnWidth), y);
    _container->addChild(box);
    _boxes.push_back(box);
    // Counts up to the highest column, not the boxes, so that several can share a column and come
    // in any order.
    _columns = std::max(_columns, column + 1);
}

void PagedStrip::finish(bool atEnd) {
    // With 3 of 5 columns visible at a width of 100 this is -200. If all columns fit it is 0, and
    // scrolling stays off.
    const auto minimum = static_cast<float>(std::min(0, _layout.visibleColumns - _columns) * _layout.columnWidth);
    if (minimum < 0) {
        _view->setHorizontalScroll(true, false, true, minimum, 0);
        _view->setHorizontalPaging(_layout.columnWidth, false);
    }
    _view->setOffset(CCPoint(atEnd ? minimum : 0, 0));
    // Called by hand, so that boxes and arrows match the starting offset before anyone scrolls.
    scrollViewDidScroll(_view, CCPointZero);
}

void PagedStrip::scrollViewDidScroll(SimpleScrollView* view, const CCPoint&) {
    const auto column = static_cast<float>(_layout.columnWidth);
    for (CCNodeRGBA* box : _boxes) {
        const float left = box->getPositionX() - column / 2 + view->getOffset().x;
        // How far the box sticks out on its worse side; negative when it is wholly inside. At a
        // width of 100 it stays opaque up to 25 outside, is about half faded at 62.5 and is hidden
        // at 100.
        const float outside = std::max(-left, left + column - getContentSize().width);
        const float opacity = 255 - utils::mapRange(outside, column / 4, column, 0, 255, true);
        box->setVisible(opacity > 0);
        box->setOpacity(static_cast<GLubyte>(opacity));
    }
    _updateArrows();
}

void PagedStrip::scrollViewClicked(SimpleScrollView* view, const CCPoint& point) {
    const auto column = static_cast<int>(std::floor((point.x - view->getOffset().x) / static_cast<float>(_layout.columnWidth)));
    // The view also accepts touches outside its area, so the bounds are checked here.
    const bool isInside = point.x >= 0 && point.x < getContentSize().width && point.y >= 0 && point.y < _layout.height;
    if (_onClicked && !_isBlocked && isInside && column < _columns) _onClicked(column, point.y);
}

void PagedStrip::_updateArrows() {
    if (!_leftArrow || !_rightArrow) return;
    const float offset = _view->getOffset().x, half = static_cast<float>(_layout.columnWidth) / 2;
    // Half a column of tolerance keeps the arrows steady near the ends: with a width of 100 and a
    // minimum of -200, the left one works from -50 down and the right one from -150 up.
    _leftArrow->setEnabled(offset <= -half);
    _rightArrow->setEnabled(offset >= _view->getHorizontalLimits().x + half);
    for (ControlButton* arrow : {_leftArrow, _rightArrow}) arrow->setInteractionBlocked(_isBlocked);
}

void PagedStrip::_scrollBy(int columns) {
    const auto width = static_cast<float>(_layout.columnWidth);
    // Starts from the nearest whole column, so that a click during a scroll still ends on one:
    // from -130, one column to the right gives -100 - 100 = -200. The clamp below keeps it within
    // the range.
    const float target = std::round(_view->getOffset().x / width) * width - static_cast<float>(columns) * width;
    _view->scrollTo(CCPoint(std::clamp(target, _view->getHorizontalLimits().x, 0.f), 0), 8);
}

// Stops dragging, clicks on boxes and the arrows together. The arrows are blocked apart from being
// enabled, which still follows the offset.
void PagedStrip::setInteractionBlocked(bool blocked) {
    _isBlocked = blocked;
    _view->setTouchDisabled(blocked);
    _updateArrows();
}

}  // namespace vorlane
