/*
 * Two independent parts: a counter that moves its shown value towards a target as its owner calls
 * update, and a view that draws whatever numbers it is given. The view has to be built before a
 * value is set, because build creates the cells that the digits go into. createPercent does both
 * steps, while create leaves build to the caller.
 */
#include "Screens/Minigames/MinigameCounter.h"

#include <algorithm>

#include "Widget/parts.h"
#include "cocos2d/nodes/CCSprite.h"

namespace vorlane {

// --- MinigameCounter

MinigameCounter* MinigameCounter::create(int value, bool animated, float duration, float maximumRate) {
    return autoreleased(new MinigameCounter(value, animated, duration, maximumRate));
}

MinigameCounter::MinigameCounter(int value, bool animated, float duration, float maximumRate)
    : _value(value), _target(value), _animated(animated), _duration(duration), _maximumRate(maximumRate) {}

void MinigameCounter::setValue(int value) {
    if (value == _target) return;
    // The rate is worked out from the shown value, not the old target, so a change in mid-count
    // goes on from there. From 0 to 50 in 2 seconds makes 25 a second; with a maximum of 10 it
    // takes 5 seconds.
    _rate = std::min(static_cast<float>(value - _value) / _duration, _maximumRate);
    _target = value;
    if (!_animated) _value = value;
}

void MinigameCounter::update(float dt) {
    if (_value >= _target) return;
    // Fractions are kept for the next call. At 25 a second and a dt of 0.1, _due is 2.5: the value
    // rises by 2 and 0.5 stays.
    _due += _rate * dt;
    const int step = static_cast<int>(_due);
    _due -= static_cast<float>(step);
    _value = std::min(_value + step, _target);
    if (_value == _target) _due = 0;
}

// --- MinigameCounterView

MinigameCounterView* MinigameCounterView::create(int mode, int digits, const std::string& prefix, const std::string& separator,
                                                 const std::string& background, const std::string& divider, float scale) {
    auto* view = autoreleased(new MinigameCounterView);
    view->_mode = mode;
    view->_digits = digits;
    view->_prefix = prefix;
    view->_separator = separator;
    view->_background = background;
    view->_divider = divider;
    view->_scale = scale;
    return view;
}

MinigameCounterView* MinigameCounterView::createPercent(float width) {
    const std::string prefix = "mg_common_counter_";
    MinigameCounterView* view = create(kWithSign, 3, prefix, prefix + "percent", prefix + "background", prefix + "divider", 1);
    view->build(width, 0, 0);
    return view;
}

void MinigameCounterView::build(float width, int first, int second) {
    // Two numbers of 2 digits need 5 cells, with the separator in cell 2, which is why the second
    // number starts at _digits + 1.
    const int count = _mode == kTwoNumbers ? 2 * _digits + 1 : _mode == kWithSign ? _digits + 1 : _digits;
    const float cellWidth = width / static_cast<float>(count);
    for (int i = 0; i < count; ++i) {
        CCNode* cell = CCNode::create();
        cell->setScale(_scale);
        // Centres the row on the view's origin: 5 cells in a width of 500 lie at -200, -100, 0,
        // 100 and 200.
        cell->setPositionX(cellWidth * (static_cast<float>(i) - static_cast<float>(count - 1) / 2));
        if (!_background.empty()) addSprite(cell, _background);
        if (!_divider.empty()) addSprite(cell, _divider, {}, 1);
        addChild(cell);
        _cells.push_back(cell);
        _pictures.push_back(nullptr);
    }
    setFirstValue(first);
    if (_mode != kNumber) _show(_digits, _separator);
    if (_mode == kTwoNumbers) setSecondValue(second);
}

void MinigameCounterView::_showNumber(int firstCell, int value) {
    // Goes from the last digit to the first. With 3 digits, 7 becomes 0, 0, 7, and of 1234 the
    // cells show 234.
    for (int i = _digits - 1; i >= 0; --i, value /= 10) _show(firstCell + i, _prefix + std::to_string(value % 10));
}

void MinigameCounterView::_show(int cell, const std::string& frame) {
    CCNode*& picture = _pictures[static_cast<std::size_t>(cell)];
    if (picture) picture->removeFromParent();
    picture = addSprite(_cells[static_cast<std::size_t>(cell)], frame);
}

}  // namespace vorlane
