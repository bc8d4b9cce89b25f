/*
 * Shows the available seconds on a clock with a start button, then sends that clock to the time
 * box in the top bar. The button calls close(), which only begins the farewell: it disables the
 * buttons, hides the dimmer and hands the clock to _flyClock(). ComposedPopup::close() runs as the
 * last step of that animation, so the popup stays open until the clock has arrived and faded.
 */
#include "Screens/Stage/TimeAttackPopup.h"

#include "Font/Textfield.h"
#include "Popup/PopupManager.h"
#include "Screens/Stage/Bars/TimeAttackTimeBox.h"
#include "Sound/SoundManager.h"
#include "Text/TextManager.h"
#include "Util/utils.h"
#include "Widget/ControlButton.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

constexpr float kFlightTime = 0.7f;

}  // namespace

TimeAttackPopup::TimeAttackPopup(int seconds, TimeAttackTimeBox* timeBox)
    : ComposedPopup(kBlue, 1000, kCityThemed), _seconds(seconds), _timeBox(timeBox) {}

TimeAttackPopup* TimeAttackPopup::create(int seconds, TimeAttackTimeBox* timeBox) { return autoreleased(new TimeAttackPopup(seconds, timeBox)); }

void TimeAttackPopup::buildContent() {
    addTitle(TextManager::getText("TimeAttack"), 0);
    _addClock();
    addDescription(TextManager::getTextWithArgs("TimeAttackPopupDesc", {std::to_string(_seconds)}), 900, 30);
    const std::string start = TextManager::toUpperCase(TextManager::getText("BtnStart"));
    addButtons(ControlButton::createColoredWithTitle(start, kButtonGreen, {430, 140}, this, &TimeAttackPopup::_onStart), 20, 0, 0);
}

void TimeAttackPopup::_addClock() {
    // Picture and number share one node so that they move as one; the cascade lets the fade at the
    // end reach both.
    _clock = CCNodeRGBA::create();
    _clock->setCascadeOpacityEnabled(true);
    auto* element = new ComposedPopupElement;
    CCSprite* clock = addSprite(_clock, "top_ta_clock");
    element->setSize(clock->getContentSize() * 1.4f);
    clock->setScale(1.4f);
    if (Textfield* text = Textfield::create(std::to_string(_seconds), TextStyle(110), TextStroke(5))) {
        text->setPositionY(-element->getSize().height * 0.06f);
        _clock->addChild(text);
    }
    element->addChild(_clock);
    _addElement(element, 20, 0);
}

// --- closing

void TimeAttackPopup::close() {
    // The flag is never reset. A second call during the flight would otherwise move the clock
    // again and end in closing the popup twice.
    if (_isClosing) return;
    _isClosing = true;
    disableButtons();
    PopupManager::getInstance()->hideDimmer();
    SoundManager::getInstance()->playEffect("bonus/bns_timestart");
    _flyClock();
}

// A swell, a squash, and away over the frame.
void TimeAttackPopup::_flyClock() {
    const auto scale = [](float x, float y) { return CCEaseSineOut::create(CCScaleTo::create(0.2f, x, y)); };
    // Held for the move: once removed, the clock might have no other owner before addChild() takes
    // it.
    const RefPtr<CCNode> clock = _clock;
    // Worked out while the clock still has a parent. Going through world coordinates lets it
    // continue from the same spot under the head node.
    const CCPoint start = getHeadNode()->convertToNodeSpace(clock->getParent()->convertToWorldSpace(clock->getPosition()));
    clock->removeFromParent();
    clock->setPosition(start);
    getHeadNode()->addChild(clock, 1);
    const CCPoint target = getHeadNode()->convertToNodeSpace(_timeBox->getParent()->convertToWorldSpace(_timeBox->getClockPosition()));
    const CCPoint bend = utils::getArcControlPoint(start, target, -1, 0.75f);
    // Both control points are the same point, which makes one simple arc. With four scalings of
    // 0.2 seconds before it and a fade of 0.1 after it, the popup closes 0.8 + 0.7 + 0.1 = 1.6
    // seconds after the start.
    CCSpawn* flight = CCSpawn::create(CCBezierTo::create(kFlightTime, bend, bend, target), CCScaleTo::create(kFlightTime, 0.15f));
    const auto arrive = [this](CCNode*) { _timeBox->pulse(); };
    const auto end = [this](CCNode*) { ComposedPopup::close(); };
    clock->runAction(CCSequence::create(scale(1.1f, 1.1f), scale(1.2f, 0.5f), scale(0.8f, 1.2f), scale(1, 1), flight, CCCallFunc::create(arrive),
                                        CCFadeOut::create(0.1f), CCCallFunc::create(end)));
}

}  // namespace vorlane
