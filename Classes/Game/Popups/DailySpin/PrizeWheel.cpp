/*
 * Builds a wheel from a fixed rim with lamps, a disc that carries the slices, and a pointer on
 * top, in this drawing order. Only the disc turns: turnTo sets its angle directly and hands the
 * pointer the way covered, while swingBack leaves the movement to actions. The two must not run at
 * once, as both set the disc's rotation. The number of slices fixes the step between pegs, so
 * prizes must not be empty.
 */
#include "Popups/DailySpin/PrizeWheel.h"

#include <cmath>

#include "Effect/CCFlashAdvancedTintTo.h"
#include "Effect/QBDrawNode.h"
#include "Popups/DailySpin/DailySpinSlice.h"
#include "Popups/DailySpin/WheelPointer.h"
#include "Shader/ShaderNodes.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

constexpr int kLamps = 20, kLampGroups = 4;
constexpr float kLampRadius = 501;

// Upright at the top of the wheel, and turned to its place with it.
CCSprite* addRadial(CCNode* parent, const char* frame, float angle, float radius, const CCPoint& anchor = {0.5f, 0.5f}) {
    CCSprite* sprite = addSprite(parent, frame, PrizeWheel::placeAt(angle, radius));
    sprite->setAnchorPoint(anchor);
    sprite->setRotation(angle);
    return sprite;
}

// Eight arcs that make a ring.
void addRing(CCNode* parent, const char* frame) {
    constexpr int kArcs = 8;
    // The anchor lies far below the picture, so that all arcs, placed at radius 0, turn around the
    // middle of the wheel, 45 degrees apart.
    constexpr CCPoint kMiddle{0.5f, -7.11f};  // of the circle
    for (int i = 0; i < kArcs; ++i) addRadial(parent, frame, static_cast<float>(i) * 360 / kArcs, 0, kMiddle);
}

}  // namespace

PrizeWheel* PrizeWheel::create(const std::vector<RewardItemData>& prizes, bool hasJackpot, float firstAngle, const std::string& clickSound) {
    auto* wheel = autoreleased(new PrizeWheel(firstAngle));
    wheel->_buildRim();
    wheel->_buildSlices(prizes, hasJackpot);
    wheel->_pointerGround = addSprite(wheel, "dailyspin_wheel_top", {0, 540});
    wheel->_pointer = WheelPointer::create("dailyspin_cursor", clickSound);
    wheel->_pointer->setPosition(0, 530);
    wheel->addChild(wheel->_pointer);
    wheel->setLampsRunning(false);
    return wheel;
}

CCPoint PrizeWheel::placeAt(float angle, float radius) {
    const float radians = angle * static_cast<float>(M_PI) / 180;
    // Sine gives x and cosine y because angles run clockwise from the top: 0 is straight up, 90 is
    // to the right.
    return {radius * std::sin(radians), radius * std::cos(radians)};
}

void PrizeWheel::_buildRim() {
    QBDrawNode* ground = QBDrawNode::create();
    ground->drawSectorAt(CCPointZero, 80, kRadius - 2, {0.04f, 0.11f, 0.2f, 1}, 0, 360);
    addChild(ground);
    addRing(this, "dailyspin_blue_frame");
    for (int i = 0; i < kLampGroups; ++i) {
        _lamps.push_back(autoreleased(new ShaderFlashTint<CCNodeRGBA>));
        addChild(_lamps.back());
    }
    for (int i = 0; i < kLamps; ++i) {
        // Lamps are 18 degrees apart, the first at 9. Neighbours belong to different groups, so
        // lighting the groups in turn makes the light travel around the rim.
        const float angle = (static_cast<float>(i) + 0.5f) * 360 / kLamps;
        addRadial(_lamps[static_cast<std::size_t>(i % kLampGroups)], "dailyspin_yellow_light", angle, kLampRadius);
    }
}

void PrizeWheel::_buildSlices(const std::vector<RewardItemData>& prizes, bool hasJackpot) {
    addChild(_disc = CCNode::create());
    const float step = 360 / static_cast<float>(prizes.size());
    for (std::size_t i = 0; i < prizes.size(); ++i) {
        DailySpinSlice* slice = DailySpinSlice::create(prizes[i], static_cast<int>(i), step, hasJackpot && i == 0);
        slice->setRotation(_firstAngle + static_cast<float>(i) * step);
        _disc->addChild(slice);
        _slices.push_back(slice);
    }
    // Added after all slices, so that no slice covers a separator. Each stands on the edge half a
    // step after the middle of its slice.
    for (const DailySpinSlice* slice : _slices) addRadial(_disc, "dailyspin_separator", slice->getRotation() + step / 2, 0, {0.5f, 0});
    addRing(_disc, "dailyspin_gold_frame");
}

float PrizeWheel::getAngle() const { return _disc->getRotation(); }

// Pegs stand between the slices. A turn may have begun a little before the first one.
void PrizeWheel::turnTo(float angle, bool counterClockwise) {
    _disc->setRotation(angle);
    const float turned = angle - _firstAngle;
    // Half a step is added because the pegs stand on the edges, while a slice's middle is under
    // the pointer at the start. The full 360 keeps the value above 0 and, being a whole number of
    // steps, doesn't shift the pegs. With ten slices, 0 degrees turned gives 378, half a step past
    // a peg.
    _pointer->follow((counterClockwise ? -turned : turned) + 360 + getStep() / 2, getStep(), counterClockwise);
}

void PrizeWheel::swingBack(float angle) {
    constexpr float kRate = 2.3f;
    // The second part goes on in the same direction, so the disc moves 1.7 times the angle in 1.7
    // seconds. The pointer is upright again when the first part ends.
    _disc->runAction(
        CCSequence::create(CCEaseIn::create(CCRotateBy::create(0.7f, angle), kRate), CCEaseOut::create(CCRotateBy::create(1, 0.7f * angle), kRate)));
    _pointer->swingBack(0.7f);
}

void PrizeWheel::hidePointer() {
    _pointerGround->setVisible(false);
    _pointer->setVisible(false);
}

void PrizeWheel::setLampsRunning(bool running) {
    constexpr float kUp = 0.12f, kDown = 0.18f;
    const ccColor4B plain{255, 255, 255, 255};
    const GLubyte light = running ? 180 : 80;
    float wait = 0;
    for (CCNode* lamps : _lamps) {
        // The old loop repeats forever and would go on beside the new one.
        lamps->stopAllActions();
        CCActionInterval* up = CCEaseSineIn::create(CCFlashAdvancedTintTo::create(running ? kUp : 3 * kUp, plain, {light, light, light, 0}, false));
        CCActionInterval* down = CCEaseSineIn::create(CCFlashAdvancedTintTo::create(running ? kDown : 3 * kDown, plain, {0, 0, 0, 0}, false));
        // Wait and pause always add up to 0.36 seconds while running, so each group's round takes
        // 0.66 and they stay in step, 0.12 apart. At rest both are 0, and all groups glow together
        // in rounds of 0.9.
        const float pause = running ? kUp * (kLampGroups - 1) - wait : 0;
        lamps->runAction(CCRepeatForever::create(CCSequence::create(CCDelayTime::create(wait), up, down, CCDelayTime::create(pause))));
        if (running) wait += kUp;
    }
}

}  // namespace vorlane
