/*
 * Draws one cell of the combo gauge and counts its time. Each change of state goes through _start,
 * which resets time, fill and glow; update then moves a filling cell on to full and empties a full
 * one over its window. When that is over, the cell goes dark and tells the gauge, which refills
 * the cell below. The factor has actions of its own, which a change of state doesn't interrupt.
 */
#include "Screens/Stage/Bars/StageTopBarComboItem.h"

#include <algorithm>

#include "Font/Textfield.h"
#include "Screens/Stage/Bars/StageTopBarCombo.h"
#include "Widget/parts.h"
#include "cocos2d/actions/CCColorActions.h"
#include "cocos2d/actions/CCComposedActions.h"
#include "cocos2d/actions/CCEaseActions.h"
#include "cocos2d/actions/CCInstantActions.h"
#include "cocos2d/actions/CCMotionActions.h"
#include "cocos2d/nodes/CCProgressTimer.h"
#include "cocos2d/nodes/CCScale9Sprite.h"
#include "cocos2d/nodes/CCSprite.h"

namespace vorlane {

namespace {

constexpr CCSize kCell{196, 40};
constexpr float kDoneTime = 2;  // seconds until a cell that is left behind is empty
constexpr float kFactorScale = 0.6f;

CCActionInterval* out(CCActionInterval* action) { return CCEaseSineOut::create(action); }

}  // namespace

StageTopBarComboItem* StageTopBarComboItem::create(StageTopBarCombo* gauge, int level, float window) {
    auto* item = autoreleased(new StageTopBarComboItem);
    item->_gauge = gauge;
    item->_level = level;
    item->_window = window;
    item->_build();
    return item;
}

void StageTopBarComboItem::_build() {
    const bool isEnd = _level == 1 || _level == StageTopBarCombo::kMaxLevel;
    CCScale9Sprite* frame = addPanel(this, isEnd ? "top_combo_slot_border" : "top_combo_slot_center", kCell, {}, CCRect(32, 32, 8, 4));
    // The border picture is made for the left end; the right end mirrors it.
    if (_level == StageTopBarCombo::kMaxLevel) frame->setScaleX(-1);
    CCSprite* picture = CCSprite::createWithSpriteFrameName("top_combo_slot" + std::to_string(_level));
    // A missing picture leaves the cell without a visible fill, but the timer still has a sprite
    // to work on.
    _fill = CCProgressTimer::create(picture ? picture : CCSprite::create());
    // The fill is anchored at the left and changes in width only, so it empties from right to
    // left.
    _fill->setMidpoint(CCPointZero);
    _fill->setBarChangeRate(CCPoint(1, 0));
    addChild(_fill);
    _factor = _createFactor();
    addChild(_factor, 1);
}

Textfield* StageTopBarComboItem::_createFactor() const {
    // The factor is one above the level: x2 on the first cell, x6 on the fifth.
    Textfield* factor = Textfield::create("x" + std::to_string(_level + 1), TextStyle(64), TextStroke(4.5f, ccBLACK, CCPoint(0, -2)));
    factor->setCharScale(0, 0, 0.7f);
    factor->setScale(kFactorScale);
    return factor;
}

void StageTopBarComboItem::addGlowTo(CCNode* layer) {
    // Needed before the first change of state, since _start uses the glow. The layer must share
    // the origin of the cell's parent for the copied position to fit.
    _glow = addSprite(layer, "top_combo_slot" + std::to_string(_level) + "_blur", getPosition());
    _glow->setOpacity(0);
}

// --- states

void StageTopBarComboItem::_start(State state) {
    _state = state;
    _elapsed = 0;
    // Drops the delayed emptying from finish; otherwise a cell reached again within 2 s would go
    // dark while its time runs.
    stopAllActions();
    _fill->stopAllActions();
    // _empty fades the fill and leaves its percentage alone, so both are set again here.
    _fill->setOpacity(255);
    _fill->setPercentage(state == State::Filling ? 0 : 100);
    _glow->stopAllActions();
    _glow->runAction(CCFadeTo::create(0.2f, state == State::Done ? 0 : 255));
    scheduleUpdate();
}

void StageTopBarComboItem::fill(float ms) {
    _fillTime = ms;
    _start(State::Filling);
    _pop();
    // Without a fill time the cell is full at once, so update never divides by a zero _fillTime.
    if (ms <= 0) _start(State::Full);
}

void StageTopBarComboItem::refill() {
    _start(State::Full);
    _pop();
}

void StageTopBarComboItem::finish(bool emptiesLater) {
    _start(State::Done);
    // Has to follow _start, which schedules the update; a finished cell counts no time.
    unscheduleUpdate();
    _letFactorFall();
    if (emptiesLater) runAction(CCSequence::create(CCDelayTime::create(kDoneTime), CCCallFunc::create(this, &StageTopBarComboItem::_empty)));
}

void StageTopBarComboItem::pause() {
    // The state and the gauge's level stay as they are; the cell comes back through refill, with
    // its time from 0.
    unscheduleUpdate();
    _empty();
}

void StageTopBarComboItem::_empty() {
    _fill->runAction(out(CCFadeTo::create(0.2f, 0)));
    _glow->stopAllActions();
    _glow->runAction(CCFadeTo::create(0.2f, 0));
}

void StageTopBarComboItem::_onRanOut() {
    _state = State::Empty;
    unscheduleUpdate();
    _empty();
    _factor->stopAllActions();
    _factor->runAction(out(CCScaleTo::create(0.2f, kFactorScale)));
    // Comes last, when this cell is already dark, because the gauge refills the next lower cell in
    // this call.
    _gauge->dropLevel();
}

void StageTopBarComboItem::update(float dt) {
    if (_state == State::Filling) {
        _elapsed += 1000 * dt;
        _fill->setPercentage(std::min(100.0f, _elapsed / _fillTime * 100));
        // Going to Full sets the elapsed time back to 0, so the window starts only when the cell
        // is full.
        if (_elapsed >= _fillTime) _start(State::Full);
    } else if (_state == State::Full && _runsOut) {
        _elapsed += 1000 * dt;
        // With a window of 6000, 1500 ms leave 75 percent. The limit at 0 catches a last frame
        // that overshoots.
        _fill->setPercentage(std::max(0.0f, 100 - _elapsed / _window * 100));
        if (_elapsed >= _window) _onRanOut();
    }
}

// --- looks of the factor

void StageTopBarComboItem::_pop() {
    _factor->stopAllActions();
    // Starts from a fixed tilt and offset, so a pop that breaks off another still ends straight
    // and centered, at a scale of 0.72.
    _factor->setRotation(-15);
    _factor->setPosition(-10, -10);
    _factor->runAction(CCSpawn::create(out(CCRotateTo::create(0.2f, 0)), out(CCMoveTo::create(0.2f, CCPointZero)),
                                       out(CCScaleTo::create(0.2f, 1.2f * kFactorScale))));
}

void StageTopBarComboItem::_letFactorFall() {
    _factor->stopAllActions();
    _factor->setRotation(0);
    _factor->setPosition(0, 0);
    _factor->setScale(kFactorScale);
    // A copy falls and removes itself, while the real factor is back at rest for the next pop.
    Textfield* falling = _createFactor();
    falling->setScale(1.2f * kFactorScale);
    addChild(falling, 2);
    falling->runAction(CCSequence::create(
        CCSpawn::create(out(CCRotateBy::create(0.5f, 10)), out(CCMoveBy::create(0.5f, CCPoint(3, -20))), out(CCFadeTo::create(0.5f, 0))),
        CCRemoveSelf::create()));
}

}  // namespace vorlane
