/*
 * Covers the scene with a grill, a partner picture and a speech bubble, and counts down in digits.
 * init() builds all of it and starts an action that calls onCountdownStep() once a second. The
 * last step turns touches off and informs the delegate, which may be absent.
 */
#include "Screens/Stage/Tilt.h"

#include "App/cityLook.h"
#include "Font/Textfield.h"
#include "Sound/SoundManager.h"
#include "Text/TextManager.h"
#include "Util/utils.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

constexpr const char* kTick = "bonus/bns_timeclock";
constexpr int kTouchPriority = -2;  // before the names and the hints below the scene

CCPoint getMiddle() {
    const CCSize window = getWindowSize();
    return {window.width / 2, window.height / 2};
}

}  // namespace

Tilt::Tilt() : Layer("Tilt", true) {}

Tilt* Tilt::create() {
    auto* tilt = autoreleased(new Tilt);
    return tilt->init() ? tilt : nullptr;
}

std::vector<std::string> Tilt::getSoundEffects() { return {kTick}; }

bool Tilt::init() {
    if (!Layer::init()) return false;
    setTouchPriority(kTouchPriority);
    setTouchEnabled(true);
    _grill = addSprite(this, "CalmDownGrill.png", {0, getMiddle().y * 2});
    _grill->setAnchorPoint({0, 1});
    // Only the width is stretched to the window; the grill hangs from the top left corner in its
    // own height.
    _grill->setScaleX(getMiddle().x * 2 / _grill->getContentSize().width);
    _addPartner();
    showCountdown();
    _addBubble();
    // The repeat count is read here, while _countdown is still 3. showCountdown() has already put
    // up the 3, so the steps after 1, 2 and 3 seconds show 2, show 1 and end.
    runAction(CCRepeat::create(CCSequence::create(CCDelayTime::create(1), CCCallFunc::create(this, &Tilt::onCountdownStep)), _countdown));
    return true;
}

void Tilt::_addPartner() {
    CCSprite* partner = addSprite(this, std::string("CalmDown") + getCityLook().calmingPartner + ".png", getMiddle() + CCPoint(0, 265));
    partner->setScale(2);
}

// The bubble's tip takes a part of its width at the left.
void Tilt::_addBubble() {
    constexpr float kWidth = 620, kTip = 40, kMargin = 45;
    // The text gets 620 - 40 - 2 * 45 = 490 points of width, and the panel's height follows from
    // how high the text turns out.
    Textfield* text = Textfield::createWithStyle(TextManager::getText("MsgTilt"), TextStyle(48, {24, 44, 66}, 1), {kWidth - kTip - 2 * kMargin, 0});
    const CCPoint left = getMiddle() + CCPoint(200, 380);
    const float height = text->boundingBox().size.height + 110;
    addPanel(this, "CalmDownBubble.png", {kWidth, height}, left, {152, 56, 8, 94})->setAnchorPoint({0, 0.5f});
    // 330 from the left edge is halfway between the end of the tip at 40 and the right edge at
    // 620.
    text->setPosition(left + CCPoint((kWidth + kTip) / 2, 10));
    addChild(text);
}

void Tilt::showCountdown() {
    _digit = addSprite(this, "CalmDown" + std::to_string(_countdown) + ".png", getMiddle() + CCPoint(0, -255));
    SoundManager::getInstance()->playEffect(kTick);
}

void Tilt::onCountdownStep() {
    --_countdown;
    // The pointer is cleared with the removal, so getDigit() cannot return a digit that is gone.
    if (_digit) _digit->removeFromParent();
    _digit = nullptr;
    if (_countdown > 0) {
        showCountdown();
        return;
    }
    SoundManager::getInstance()->playEffect(kTick);
    setTouchEnabled(false);
    // The delegate may remove this layer during the call, as WrongTaps does, so no member is used
    // after it.
    if (_delegate) _delegate->onTiltEnded();
}

}  // namespace vorlane
