/*
 * Draws a formatted number that can jump or count to a value. Each change goes through _show,
 * which replaces the text child; countTo sets the range and the time, and update then moves the
 * number frame by frame until finish puts the exact target.
 */
#include "Screens/StageOver/ScoreLabel.h"

#include "Font/Textfield.h"
#include "Util/utils.h"
#include "cocos2d/actions/CCComposedActions.h"
#include "cocos2d/actions/CCMotionActions.h"

namespace vorlane {

ScoreLabel* ScoreLabel::create(float size, int gradient, int alignment) {
    auto* label = autoreleased(new ScoreLabel);
    label->setCascadeOpacityEnabled(true);
    label->_size = size;
    label->_gradient = gradient;
    label->_alignment = alignment;
    label->_show(0);
    return label;
}

void ScoreLabel::_show(int value) {
    // _shown starts at -1, so the _show(0) in create builds the text that getWidth needs.
    if (value == _shown) return;
    _shown = value;
    if (_text) _text->removeFromParent();
    _text = Textfield::createWithGradient(utils::formatNumber(std::to_string(value)), TextStyle(_size), TextStroke(5, ccBLACK, {0, -2}),
                                          utils::getCityTextStyle(_gradient, true));
    _text->setAnchorPoint(CCPoint(0.5f * static_cast<float>(_alignment), 0.5f));
    addChild(_text);
}

float ScoreLabel::getWidth() const { return _text->boundingBox().size.width; }

void ScoreLabel::setValue(int value) {
    unscheduleUpdate();
    _target = value;
    _show(value);
}

void ScoreLabel::countTo(int value, float seconds) {
    _start = _shown;
    _target = value;
    _elapsed = 0;
    _duration = seconds;
    unscheduleUpdate();
    scheduleUpdate();
}

void ScoreLabel::finish() { setValue(_target); }

void ScoreLabel::update(float dt) {
    _elapsed += dt;
    if (_elapsed >= _duration) return finish();
    // rest runs from -1 to 0, so its cube slows the count: halfway from 0 to 1000 it shows 875.
    const float rest = _elapsed / _duration - 1;
    _show(_start + static_cast<int>(static_cast<float>(_target - _start) * (rest * rest * rest + 1)));
}

void ScoreLabel::pop(float factor, float seconds) {
    stopAllActions();
    // A pop that was cut short leaves a scale in between, so the next one starts again from 1.
    setScale(1);
    runAction(CCSequence::create(CCScaleTo::create(seconds / 2, factor), CCScaleTo::create(seconds / 2, 1)));
}

}  // namespace vorlane
