/*
 * Shows a clock and its seconds on the bevel of the base class, in place of the title and the box
 * that the base would draw. Both hang in _content, so pulse() scales them together. While the
 * alarm is on, setValue() lays a red copy over each new text and lets it fade.
 */
#include "Screens/Stage/Bars/TimeAttackTimeBox.h"

#include "Font/Textfield.h"
#include "Widget/parts.h"
#include "cocos2d/actions/CCColorActions.h"
#include "cocos2d/actions/CCComposedActions.h"
#include "cocos2d/actions/CCEaseActions.h"
#include "cocos2d/actions/CCInstantActions.h"
#include "cocos2d/actions/CCMotionActions.h"
#include "cocos2d/nodes/CCSprite.h"

namespace vorlane {

namespace {

constexpr CCPoint kClockPlace{-42, 0}, kTextPlace{-8, 1};
constexpr float kClockScale = 1.2f;
constexpr ccColor3B kAlarm{255, 0, 0};

Textfield* createText(const std::string& text) {
    Textfield* field = Textfield::create(text, TextStyle(), TextStroke(3, ccBLACK, CCPoint(1, -2), 180));
    field->setScale(1.3f);
    // Anchored at its left end, so that longer numbers grow to the right, away from the clock.
    field->setAnchorPoint(CCPoint(0, 0.5f));
    field->setPosition(kTextPlace);
    return field;
}

}  // namespace

TimeAttackTimeBox* TimeAttackTimeBox::create() {
    auto* box = autoreleased(new TimeAttackTimeBox(Look{}));
    // This cannot move into the base constructor, where a virtual call would not reach the
    // buildContent() below. setValue() comes after it, as it needs _content.
    box->build();
    box->setValue("0", false);
    return box;
}

void TimeAttackTimeBox::buildContent() {
    _content = CCNode::create();
    addChild(_content);
    _clock = addSprite(_content, "top_clock", kClockPlace);
    _clock->setScale(kClockScale);
}

void TimeAttackTimeBox::setValue(const std::string& value, bool isFrame) {
    if (shownValue) shownValue->removeFromParent();
    if (isFrame) {
        CCSprite* sign = addSprite(_content, value, kTextPlace);
        sign->setAnchorPoint(CCPoint(0, 0.5f));
        shownValue = sign;
        return;
    }
    shownValue = createText(value);
    _content->addChild(shownValue);
    if (_isAlarmed) _flash(value);
}

void TimeAttackTimeBox::_flash(const std::string& text) {
    // The copy has the same places and scales as the clock and text below it, so it covers them
    // exactly. It fades from 200 to 0 in 0.8 seconds and then removes itself.
    CCNodeRGBA* flash = CCNodeRGBA::create();
    flash->setCascadeOpacityEnabled(true);
    CCSprite* clock = addSprite(flash, "top_clock", kClockPlace);
    clock->setScale(kClockScale);
    clock->setColor(kAlarm);
    Textfield* seconds = createText(text);
    seconds->setColor(kAlarm);
    flash->addChild(seconds);
    flash->setOpacity(200);
    _content->addChild(flash, 1);
    flash->runAction(CCSequence::create(CCEaseSineOut::create(CCFadeTo::create(0.8f, 0)), CCRemoveSelf::create()));
}

void TimeAttackTimeBox::pulse() {
    // A pulse that still runs is dropped, or two would pull at the same scale. Both targets are
    // absolute, so the new one ends at 1 wherever the old one stopped.
    _content->stopAllActions();
    _content->runAction(
        CCSequence::create(CCEaseSineOut::create(CCScaleTo::create(0.25f, 1.3f)), CCEaseSineOut::create(CCScaleTo::create(0.25f, 1))));
}

CCPoint TimeAttackTimeBox::getClockPosition() const { return nodeToParentTransform().apply(_clock->getPosition()); }

}  // namespace vorlane
