/*
 * Keeps the combo level and tells the cells when to fill, refill or finish. A find raises the
 * level from here, while the running time is counted by the cell of the current level, which calls
 * dropLevel when it is over; the cell below then starts with its whole time. Once stopped, the
 * gauge takes no more steps.
 */
#include "Screens/Stage/Bars/StageTopBarCombo.h"

#include <algorithm>

#include "Screens/Stage/Bars/StageTopBarComboItem.h"
#include "Sound/SoundManager.h"
#include "Util/utils.h"
#include "Widget/parts.h"
#include "cocos2d/nodes/CCSprite.h"

namespace vorlane {

namespace {

constexpr CCSize kTrough{1000, 52};
constexpr float kCellDistance = 198;
constexpr float kSlowFill = 200;  // ms

}  // namespace

StageTopBarCombo* StageTopBarCombo::create() {
    auto* combo = autoreleased(new StageTopBarCombo);
    combo->_build();
    return combo;
}

void StageTopBarCombo::_build() {
    addPanel(this, "top_box_bevel", CCSize(kTrough.width + 10, kTrough.height + 10));
    addPanel(this, "top_combo_bg", kTrough);
    CCNode* glows = CCNode::create();
    for (int level = 1; level <= kMaxLevel; ++level) {
        StageTopBarComboItem* item = StageTopBarComboItem::create(this, level, kWindows[level - 1]);
        // Level 3 is in the middle, so the cells stand at -396 to 396, with a gap of 2 between
        // cells 196 wide. The position must be set before addGlowTo, which copies it.
        item->setPosition(kCellDistance * static_cast<float>(level - 3), 0);
        addChild(item);
        item->addGlowTo(glows);
        _items.push_back(item);
    }
    addChild(glows);
    CCSprite* gloss = addSprite(this, "top_bg_reflect", {0, kTrough.height / 2 + 1});
    gloss->setAnchorPoint(CCPoint(0.5f, 1));
    utils::scaleToWidth(gloss, kTrough.width, false);
}

StageTopBarComboItem* StageTopBarCombo::_getItem(int level) const { return level > 0 ? _items[static_cast<std::size_t>(level - 1)] : nullptr; }

// --- levels

void StageTopBarCombo::addStep(bool slowFill, bool lastItem, bool withSound) {
    if (_isStopped) return;
    const int before = _level;
    // The last item still starts a combo from level 0. At the top level nothing rises either, but
    // other finds refill the cell.
    if (!lastItem || _level == 0) _level = std::min(_level + 1, kMaxLevel);
    if (_level != before) {
        if (StageTopBarComboItem* previous = _getItem(before)) previous->finish(true);
        _getItem(_level)->fill(slowFill ? kSlowFill : 0);
    } else if (!lastItem) {
        _getItem(_level)->refill();
    }
    // The number is the factor shown on the cell: level 3 plays ho_bonus4.
    if (withSound) SoundManager::getInstance()->playEffectWithParams("ho/ho_bonus" + std::to_string(_level + 1), false, 1, 0, 0.6f);
}

void StageTopBarCombo::dropLevel() {
    _level = std::max(0, _level - 1);
    if (StageTopBarComboItem* item = _getItem(_level)) item->refill();
}

// --- the booster

void StageTopBarCombo::playFill() {
    for (StageTopBarComboItem* item : _items) item->setRunsOut(false);
    _fillSteps = kMaxLevel;
    _addFillStep(0);
    // The first step is taken at once, the others every 0.2 s, just when the cell before is full;
    // the fifth comes after 0.8 s.
    schedule(&StageTopBarCombo::_addFillStep, kSlowFill / 1000);
}

void StageTopBarCombo::_addFillStep(float) {
    if (_fillSteps > 0) addStep(true, false, true);
    if (--_fillSteps <= 0) unschedule(&StageTopBarCombo::_addFillStep);
}

void StageTopBarCombo::cap(bool toFive) {
    if (toFive) _level = std::min(_level, kMaxLevel);
    // All cells are released, not just the current one, because the lower ones run out in turn as
    // the level drops.
    for (StageTopBarComboItem* item : _items) item->setRunsOut(true);
}

// --- pauses and the end

void StageTopBarCombo::pause() {
    if (StageTopBarComboItem* item = _getItem(_level)) item->pause();
}

void StageTopBarCombo::resume() {
    StageTopBarComboItem* item = _getItem(_level);
    if (item && !_isStopped) item->refill();
}

void StageTopBarCombo::stop() {
    _isStopped = true;
    unscheduleAllSelectors();
    // Cells left behind may be empty by now or about to be; finishing them again lights them for
    // good.
    for (int level = 1; level <= _level; ++level) _getItem(level)->finish(false);
}

}  // namespace vorlane
