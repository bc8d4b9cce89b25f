/*
 * Draws a star that fills as a value goes from _min to _max, with a separate sprite taking over at
 * 100 percent. setValue changes it at once; setRange followed by startUpdate fills it over time.
 * During a filling _value stays at the old value, which is the starting point for each frame, and
 * only the last update passes the target to setValue and tells the delegate.
 */
#include "TopBar/StarItem.h"

#include <algorithm>
#include <string>

#include "Font/Textfield.h"
#include "Text/TextManager.h"
#include "Util/utils.h"
#include "Widget/parts.h"
#include "cocos2d/actions/CCColorActions.h"
#include "cocos2d/actions/CCComposedActions.h"
#include "cocos2d/nodes/CCProgressTimer.h"
#include "cocos2d/nodes/CCSprite.h"

namespace vorlane {

namespace {

// The orange fill lies above the yellow one and lags by this much, so yellow shows where orange
// has yet to come. A filling lasts this much longer than its duration.
constexpr float kOrangeDelay = 300;  // ms

CCProgressTimer* createFill(const char* frame) {
    CCProgressTimer* fill = CCProgressTimer::create(createSprite(frame));
    fill->setMidpoint(CCPointZero);
    fill->setBarChangeRate(CCPoint(1, 0));
    return fill;
}

}  // namespace

StarItem* StarItem::create(int min, int max) {
    auto* item = autoreleased(new StarItem);
    item->_min = item->_value = min;
    item->_max = max;
    item->_build();
    return item;
}

void StarItem::_build() {
    setCascadeOpacityEnabled(true);
    setAnchorPoint(CCPoint(0.5f, 0.5f));
    CCSprite *shadow = createSprite("stargauge_shadow"), *empty = createSprite("stargauge_empty");
    shadow->setScale(1.1f);
    setContentSize(empty->getContentSize());
    _yellowFill = createFill("stargauge_yellow");
    _orangeFill = createFill("stargauge_orange");
    _fullStar = createSprite("stargauge_yellow");
    _fullStar->setVisible(false);
    // The order is the drawing order, from the shadow up to the full star. The content size must
    // be set before, as the middle is computed from it.
    for (CCNode* part : std::initializer_list<CCNode*>{shadow, empty, _yellowFill, _orangeFill, _fullStar}) _addToMiddle(part);
}

void StarItem::_addToMiddle(CCNode* part) {
    part->setPosition(getContentSize().width / 2, getContentSize().height / 2);
    addChild(part);
}

// --- value

float StarItem::_getPercent(float value) const {
    // A range without extent has no share to compute: from 5 to 5, a value of 5 is full and 4 is
    // empty.
    if (_max <= _min) return value >= static_cast<float>(_max) ? 100 : 0;
    return utils::mapRange(value, static_cast<float>(_min), static_cast<float>(_max), 0, 100, true);
}

void StarItem::setValue(int value, bool animated, bool notify) {
    // The fraction is cut off, so a star is not full too early: 999 of 0 to 1000 gives 99.
    const int percent = static_cast<int>(_getPercent(static_cast<float>(value)));
    _isFull = percent == 100;
    _value = _isFull ? _max : value;
    for (CCProgressTimer* fill : {_yellowFill, _orangeFill}) {
        fill->setPercentage(static_cast<float>(percent));
        fill->setVisible(!_isFull);
    }
    _fullStar->setVisible(_isFull);
    // Without animation the 0 only takes an existing text away.
    setPercentText(animated ? percent : 0);
    if (_isFull && animated && notify) _showNewStar();
}

void StarItem::setPercentText(int percent) {
    if (_percentText) _percentText->removeFromParent();
    _percentText = nullptr;
    if (percent <= 0 || percent >= 100) return;
    _percentText = Textfield::create(std::to_string(percent) + "%", TextStyle(52), TextStroke(4));
    if (_percentText) _addToMiddle(_percentText);
}

// For a moment: five stars stand side by side.
void StarItem::_showNewStar() {
    // The text stays as a transparent child after fading, so it appears once until reset removes
    // it.
    if (_newStarText) return;
    _newStarText = Textfield::create(TextManager::getText("NewStar"), TextStyle(52), TextStroke(5));
    if (!_newStarText) return;
    _newStarText->fitInto(CCSize(getContentSize().width, 9999));
    _addToMiddle(_newStarText);
    _newStarText->runAction(CCSequence::create(CCDelayTime::create(0.45f), CCFadeTo::create(0.15f, 0)));
}

void StarItem::reset() {
    // First, or the next frame would carry on towards the old target.
    stopUpdate();
    if (_newStarText) _newStarText->removeFromParent();
    _newStarText = nullptr;
    setValue(_min, false);
}

// --- filling

void StarItem::setRange(int target, int duration) {
    _target = target;
    _duration = static_cast<float>(duration);
}

void StarItem::startUpdate() {
    _elapsed = 0;
    _isRunning = true;
    scheduleUpdate();
}

void StarItem::stopUpdate() {
    _isRunning = false;
    unscheduleUpdate();
}

// Fast at first, then slower.
float StarItem::_getFlowing(float elapsed) const {
    // The rest falls from 1 to 0 and is squared: halfway in time it is 0.25, so from 0 to 100 the
    // value is already 75. A negative time, as orange has in its first 300 ms, counts as the
    // start; a duration of 0 goes straight to the target.
    const float rest = _duration > 0 ? 1 - std::clamp(elapsed / _duration, 0.0f, 1.0f) : 0;
    return _getPercent(utils::lerp(static_cast<float>(_target), static_cast<float>(_value), rest * rest));
}

void StarItem::update(float dt) {
    if (!_isRunning) return;
    _elapsed += dt * 1000;
    _yellowFill->setPercentage(_getFlowing(_elapsed));
    _orangeFill->setPercentage(_getFlowing(_elapsed - kOrangeDelay));
    // Waits for orange too: with a duration of 1000 the end comes at 1300 ms.
    if (_elapsed < _duration + kOrangeDelay) return;
    // Before the delegate is called, so that it can start the next filling from there.
    stopUpdate();
    // Keeps the item alive if the delegate lets go of it during a call.
    const RefPtr<StarItem> self(this);
    // Read before setValue changes it, so that a star that was full already is not reported again.
    const bool wasFull = _isFull;
    setValue(_target, true, true);
    if (_delegate) _delegate->onStarItemFilled(this);
    // Checked again, as the first call may have cleared the delegate.
    if (_delegate && _isFull && !wasFull) _delegate->onStarItemFull(this);
}

}  // namespace vorlane
