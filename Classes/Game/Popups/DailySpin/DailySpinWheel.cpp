#include "Popups/DailySpin/DailySpinWheel.h"

#include <cmath>

#include "Effect/CCFlashAdvancedTintTo.h"
#include "Effect/QBDrawNode.h"
#include "Font/Textfield.h"
#include "Popups/DailySpin/DailySpinSlice.h"
#include "Popups/DailySpin/WheelPointer.h"
#include "Sound/SoundManager.h"
#include "Text/TextManager.h"
#include "Util/utils.h"
#include "Widget/AssetManager.h"
#include "Widget/ControlButton.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

constexpr int kTouchPriority = -11, kButtonPriority = -12;
constexpr GLubyte kShade = 175;
constexpr float kSwipeHintTime = 0.7f, kWobbleTime = 6.7f;  // seconds without a touch
constexpr float kDayTime = 0.4f;
// From the lowest on.
enum { kLightsZ = 1, kDiscZ, kPointerZ, kDayShadowZ = 98, kSwipeHintZ, kDaysZ, kHubZ, kTextZ, kShadowZ };

CCPoint placeAt(float angle, float radius) {
    const float radians = angle * static_cast<float>(M_PI) / 180;
    return {radius * std::sin(radians), radius * std::cos(radians)};
}

// Upright at the top of a circle, then turned with it.
CCSprite* addRadial(CCNode* parent, const char* frame, float angle, const CCPoint& place, const CCPoint& anchor) {
    CCSprite* sprite = AssetManager::getInstance()->createSprite(frame);
    if (!sprite) return nullptr;
    sprite->setAnchorPoint(anchor);
    sprite->setPosition(place);
    sprite->setRotation(angle);
    parent->addChild(sprite);
    return sprite;
}

// Eight arcs that make a ring.
void addRing(CCNode* parent, const char* frame, float startAngle) {
    constexpr int kArcs = 8;
    constexpr CCPoint kMiddle{0.5f, -7.11f};  // of the circle
    for (int i = 0; i < kArcs; ++i) addRadial(parent, frame, startAngle + static_cast<float>(i) * 360 / kArcs, CCPointZero, kMiddle);
}

// A wobble that gets smaller, over and over.
CCAction* createWobble() {
    std::vector<CCAction*> steps;
    float duration = 0.1f, sign = 1;
    for (float angle = 10; angle > 0.5f; angle -= 0.5f) {
        steps.push_back(CCRotateTo::create(duration, sign * angle));
        duration -= 0.002f;
        sign = -sign;
    }
    steps.push_back(CCRotateTo::create(0, 0));
    return CCSequence::create(steps);
}

}  // namespace

DailySpinWheel* DailySpinWheel::create(const std::vector<RewardItemData>& prizes, std::function<void()> stopped) {
    if (prizes.empty()) return nullptr;
    auto* wheel = autoreleased(new DailySpinWheel(std::move(stopped)));
    wheel->_buildGround();
    wheel->_buildLights(static_cast<int>(prizes.size()));
    wheel->_buildSlices(prizes);
    wheel->_buildPointer();
    wheel->_buildSwipeHint();
    wheel->_shadow = wheel->_addShadow(kShadowZ);
    wheel->_touches = SimpleLayer::create("", false);
    wheel->_touches->setDelegate(wheel);
    wheel->_touches->setTouchPriority(kTouchPriority);
    wheel->_touches->setTouchEnabled(true);
    wheel->addChild(wheel->_touches);
    wheel->scheduleUpdate();
    return wheel;
}

// --- building

void DailySpinWheel::_buildGround() {
    QBDrawNode* ground = QBDrawNode::create();
    ground->drawSectorAt(CCPointZero, 80, kRadius - 2, {0.04f, 0.11f, 0.2f, 1}, 0, 360);
    addChild(ground);
    addRing(this, "dailyspin_blue_frame", 0);
}

void DailySpinWheel::_buildLights(int count) {
    for (CCNode*& ring : _rings) {
        ring = autoreleased(new ShaderFlashTint<CCNodeRGBA>);
        addChild(ring, kLightsZ);
    }
    const float step = 360 / static_cast<float>(count);
    for (int i = 0; i < count; ++i) {
        const float angle = static_cast<float>(i) * step;
        for (const float quarter : {0.25f, 0.75f}) _addLight(kYellow, "dailyspin_yellow_light", angle + quarter * step, 499.5f);
        _addLight(kInnerBlue, "dailyspin_blue_light", angle + step / 2, 499.5f);
        _addLight(kOuterBlue, "dailyspin_blue_light", angle, 499.5f);
    }
    _flashLights(false);
}

void DailySpinWheel::_addLight(Ring ring, const char* frame, float angle, float radius) {
    CCSprite* light = addRadial(_rings[ring], frame, angle, placeAt(angle, radius), {0.5f, 0.5f});
    if (light && ring == kYellow) light->setScale(0.5f);
}

void DailySpinWheel::_buildSlices(const std::vector<RewardItemData>& prizes) {
    addChild(_disc = CCNode::create(), kDiscZ);
    addChild(_hub = CCNode::create(), kHubZ);
    const float step = 360 / static_cast<float>(prizes.size());
    for (const RewardItemData& prize : prizes) {
        const auto index = static_cast<int>(_slices.size());
        DailySpinSlice* slice = DailySpinSlice::create(prize, index, step);
        slice->setRotation(static_cast<float>(index) * step);
        _disc->addChild(slice);
        _slices.push_back(slice);
    }
    for (std::size_t i = 0; i < prizes.size(); ++i) {
        const float border = (static_cast<float>(i) + 0.5f) * step;
        addRadial(_disc, "dailyspin_separator", border, placeAt(border, 151.2f), {0.5f, 0});
    }
    addRing(_disc, "dailyspin_gold_frame", -step / 2);
}

void DailySpinWheel::_buildPointer() {
    const CCPoint top(0, 530);
    if (CCSprite* mount = AssetManager::getInstance()->createSprite("dailyspin_wheel_top")) {
        mount->setPosition(top + CCPoint(0, 10));
        addChild(mount, kPointerZ);
    }
    _pointer = WheelPointer::create("dailyspin_cursor", "common/ui_button");
    _pointer->setPosition(top);
    addChild(_pointer, kPointerZ);
    if (CCSprite* dot = AssetManager::getInstance()->createSprite("dailyspin_dot_frame_big")) {
        dot->setScale(0.5f);
        dot->setPosition(top);
        addChild(dot, kPointerZ);
    }
}

CCSprite* DailySpinWheel::_addShadow(int z) {
    QBDrawNode* disc = QBDrawNode::create();
    disc->drawSectorAt(CCPointZero, 80, kRadius, {0, 0, 0, 1}, 0, 360);
    CCSprite* shadow = utils::renderNodeToSprite(disc, false, {0.5f, 0.5f}, 2 * kRadius, 2 * kRadius);
    if (!shadow) shadow = CCSprite::create();
    shadow->setOpacity(0);
    addChild(shadow, z);
    return shadow;
}

void DailySpinWheel::_buildSwipeHint() {
    addChild(_swipeHint = CCNodeRGBA::create(), kSwipeHintZ);
    _swipeHint->setVisible(false);
    if (CCSprite* arrow = addRadial(_swipeHint, "dailyspin_arrow", 10, {446.8f, 365.7f}, {0.5f, 0.5f})) arrow->setOpacity(0);
    if (CCSprite* finger = addRadial(_swipeHint, "dailyspin_finger", 0, {243, 420.9f}, {0.2f, 1})) finger->setScale(1.5f);
}

// --- the lights

// While the wheel turns, the light runs from ring to ring.
void DailySpinWheel::_flashLights(bool turning) {
    constexpr struct {
        float up, down, start;
    } kTimes[kRings] = {{0.15f, 0.1f, 0.4f}, {0.3f, 0.2f, 0.2f}, {0.2f, 0.3f, 0}};
    const GLubyte light = turning ? 180 : 100;
    const ccColor4B plain{255, 255, 255, 255};
    for (int i = 0; i < kRings; ++i) {
        const auto& times = kTimes[i];
        const float start = turning ? times.start : 0, end = turning ? 0.4f - times.start : 0;
        _rings[i]->stopAllActions();
        _rings[i]->runAction(CCRepeatForever::create(CCSequence::create(
            CCDelayTime::create(start), CCEaseSineIn::create(CCFlashAdvancedTintTo::create(times.up, plain, {light, light, light, 0}, false)),
            CCEaseSineIn::create(CCFlashAdvancedTintTo::create(times.down, plain, {0, 0, 0, 0}, false)), CCDelayTime::create(end))));
    }
}

// --- the days in a row

void DailySpinWheel::countDays(int day) {
    constexpr float kStart = 0.5f;
    _day = day;
    _dayShadow = _addShadow(kDayShadowZ);
    _dayShadow->setOpacity(kShade);
    _days = HintPanel::create();
    _days->setScale(1.01f);
    _days->setDelegate(this);
    _days->init(day, nullptr);
    addChild(_days, kDaysZ);
    runAction(CCSequence::create(CCDelayTime::create(kStart), CCCallFunc::create([this](CCNode*) {
                                     _days->setRefillTime(static_cast<float>(_day) * kDayTime * 1000);
                                     _fillSound = SoundManager::getInstance()->playEffect("common/db_fill", true);
                                 })));
}

void DailySpinWheel::onHintSliceFilled() {
    SoundManager* sounds = SoundManager::getInstance();
    sounds->playEffect("common/db_unlock");
    if (++_daysFilled < _day) return;
    sounds->stopEffect(_fillSound);
    sounds->playEffect("bonus/bns_timeclockend");
    const char* key = _day == 1 ? "DailySpinHintLabel" : "DailySpinHintLabelPlural";
    _showText(TextManager::getTextWithArgs(key, {std::to_string(_day)}), 58);
    utils::callAfterDelay(this, &DailySpinWheel::_start, 1.8f);
}

void DailySpinWheel::_start() {
    showButton();
    _dayShadow->runAction(CCSequence::create(CCFadeTo::create(0.2f, 0), CCRemoveSelf::create()));
    _dayShadow = nullptr;
    enable(false);
}

// Instead of the days.
void DailySpinWheel::showButton() {
    if (_button) return;
    if (_days) _days->removeFromParent();
    _days = nullptr;
    _button = ControlButton::createWithFrame("dailyspin_roulette", this, &DailySpinWheel::_onButton);
    _button->setTouchPriority(kButtonPriority);
    _button->setPressZoom(true, 0.8f);
    _button->setInteractionBlocked(true);
    _button->setOpacity(0);
    _button->runAction(CCFadeTo::create(0.3f, 255));
    _hub->addChild(_button);
    const float step = _getStep();
    for (std::size_t i = 0; i < _slices.size(); ++i) {
        const float border = (static_cast<float>(i) + 0.5f) * step;
        if (CCSprite* dot = addRadial(_hub, "dailyspin_dot_frame_big", border, placeAt(border, 467.1f), {0.5f, 0})) dot->setScale(0.9f);
    }
    SoundManager::getInstance()->playEffectWithParams("case/cse_transitionfx3", false, 1, 0, 0.3f);
}

// --- who may turn it

void DailySpinWheel::enable(bool again) {
    _enabled = true;
    _idleTime = 0;
    _hasWobbled = false;
    _shadow->stopAllActions();
    _shadow->runAction(CCFadeTo::create(0.5f, 0));
    setTouchBlocked(_touchBlocked);
    if (!again) return;
    SoundManager::getInstance()->playEffect("bonus/bns_timeclockend");
    _showText(TextManager::getText("DailySpinMessageSpinAgain"), 84);
}

void DailySpinWheel::disable(bool atOnce) {
    _enabled = false;
    _showSwipeHint(false);
    setTouchBlocked(_touchBlocked);
    _shadow->stopAllActions();
    if (atOnce) _shadow->setOpacity(kShade);
    else _shadow->runAction(CCFadeTo::create(1, kShade));
}

void DailySpinWheel::setTouchBlocked(bool blocked) {
    _touchBlocked = blocked;
    if (_button) _button->setInteractionBlocked(blocked || !_enabled || _turning);
}

// --- touches

bool DailySpinWheel::layerTouchBegan(Layer*, CCTouch* touch, CCEvent*) {
    if (!_enabled || _turning || _touchBlocked) return false;
    _touchBegin = convertTouchToNodeSpace(touch);
    _touchTime = utils::currentTimeMillis();
    return _touchBegin.getLength() <= kRadius;
}

void DailySpinWheel::layerTouchEnded(Layer*, CCTouch* touch, CCEvent*) {
    if (!_enabled || _turning || _touchBlocked) return;
    const WheelPush push = WheelPush::bySwipe(_touchBegin, convertTouchToNodeSpace(touch), utils::currentTimeMillis() - _touchTime);
    if (push.isStrongEnough()) _turn(push);
}

void DailySpinWheel::_onButton(CCObject*, unsigned) { _turn(WheelPush::byTap()); }

// --- turning

bool DailySpinWheel::setPrize(int index) {
    const bool exists = index >= 0 && index < static_cast<int>(_slices.size());
    if (exists) _prize = index;
    return exists;
}

DailySpinSlice* DailySpinWheel::getPrizeSlice() const { return _slices[static_cast<std::size_t>(_prize)]; }

void DailySpinWheel::_turn(const WheelPush& push) {
    if (_turning || !_enabled) return;
    _turning = true;
    _elapsed = 0;
    _course = WheelTurn(push, _disc->getRotation(), _prize, static_cast<int>(_slices.size()), utils::randomInt(0, 1) != 0);
    _showSwipeHint(false);
    _flashLights(true);
    _button->stopAllActions();
    _button->setRotation(0);
    _button->setOpacity(255);
    setTouchBlocked(_touchBlocked);
}

void DailySpinWheel::update(float dt) {
    if (_days) _days->update(dt);
    if (_turning) _updateTurn(dt);
    else if (_enabled && !_touchBlocked) _updateHints(dt);
}

void DailySpinWheel::_updateTurn(float dt) {
    if (_course.isOver(_elapsed)) return;
    _elapsed += dt;
    const float angle = _course.getAngle(_elapsed), step = _getStep();
    _disc->setRotation(angle);
    _hub->setRotation(angle);
    // Pegs stand between the slices. The turn may have begun a little before the first one.
    const bool isBackwards = _course.isCounterClockwise();
    _pointer->follow((isBackwards ? -angle : angle) + 360 + step / 2, step, isBackwards);
    if (_course.isOver(_elapsed)) _stop();
}

// Where it has overshot its slice, the pointer pushes it back.
void DailySpinWheel::_stop() {
    if (_course.stopsShort()) {
        _pointer->swingBack(0.1f);
        utils::callAfterDelay(this, &DailySpinWheel::_onRested, 0.2f);
        return;
    }
    constexpr float kBack = 7, kRate = 2.3f;
    const float back = _course.isCounterClockwise() ? kBack : -kBack;
    for (CCNode* part : {_disc, _hub}) {
        part->runAction(CCSequence::create(CCEaseIn::create(CCRotateBy::create(0.7f, back), kRate),
                                           CCEaseOut::create(CCRotateBy::create(1, 0.7f * back), kRate)));
    }
    _pointer->swingBack(0.7f);
    runAction(CCSequence::create(CCDelayTime::create(0.7f), CCCallFunc::create([](CCNode*) {
                                     SoundManager::getInstance()->playEffectWithParams("case/cse_transitionfx1", false, 1, 0, 0.3f);
                                 })));
    utils::callAfterDelay(this, &DailySpinWheel::_onRested, 1.8f);
}

void DailySpinWheel::_onRested() {
    _turning = false;
    _flashLights(false);
    disable(false);
    _stopped();
}

// --- hints for who doesn't turn it

void DailySpinWheel::_updateHints(float dt) {
    _idleTime += dt;
    if (_idleTime > kSwipeHintTime && !_swipeHint->isVisible()) _showSwipeHint(true);
    if (_idleTime < kWobbleTime || _hasWobbled) return;
    _hasWobbled = true;
    _button->runAction(createWobble());
    _showText(TextManager::getText("DailySpinButtonTxt"), 84);
    SoundManager::getInstance()->playEffect("bonus/bns_timeclockend");
}

// A finger draws the wheel down, beside an arrow.
void DailySpinWheel::_showSwipeHint(bool visible) {
    constexpr CCPoint kFrom{243, 420.9f}, kTo{484.2f, 42.4f};
    if (_swipeHint->isVisible() == visible || _swipeHint->getChildrenCount() < 2) return;
    _swipeHint->setVisible(visible);
    auto* arrow = static_cast<CCSprite*>(_swipeHint->getChildren()->objectAtIndex(0));
    auto* finger = static_cast<CCSprite*>(_swipeHint->getChildren()->objectAtIndex(1));
    arrow->stopAllActions();
    finger->stopAllActions();
    arrow->setOpacity(0);
    finger->setOpacity(0);
    finger->setPosition(kFrom);
    if (!visible) return;
    arrow->runAction(CCFadeTo::create(0.1f, 255));
    const CCPoint bend = utils::getArcControlPoint(kFrom, kTo, -1, 0.5f);
    finger->runAction(CCRepeatForever::create(CCSequence::create(
        CCFadeIn::create(0.1f), CCEaseIn::create(CCBezierTo::create(0.6f, bend, bend, kTo), 2.3f), CCDelayTime::create(0.7f),
        CCFadeOut::create(0.2f), CCPlace::create(kFrom), CCDelayTime::create(1.5f))));
}

void DailySpinWheel::_showText(const std::string& text, float fontSize) {
    Textfield* label = Textfield::create(text, TextStyle(0, fontSize), TextStroke(4));
    if (!label) return;
    label->setScale(utils::getNodeFitScaleCapped(label, {900, 100}, 1));
    label->setPosition(0, 18);
    label->runAction(CCSequence::create(CCSpawn::create(CCEaseOut::create(CCScaleBy::create(1.3f, 1.07f), 2), CCMoveBy::create(1.3f, {0, 50})),
                                        CCFadeOut::create(0.5f), CCRemoveSelf::create()));
    addChild(label, kTextZ);
}

}  // namespace vorlane
