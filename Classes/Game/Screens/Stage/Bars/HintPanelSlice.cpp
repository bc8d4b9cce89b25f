/*
 * Draws one fifth of the hint ring and moves it between locked, empty, filling and full. reset()
 * makes the base picture and has to come before filling or spending. During a timed fill, update()
 * widens a stencil sector that uncovers the full picture while a pulsing cursor runs along its
 * edge; _finish() then replaces these with a plain sprite and calls back. Whatever lies over the
 * base is removed by _dropFill(), after which the caller sets the new state.
 */
#include "Screens/Stage/Bars/HintPanelSlice.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "Effect/QBDrawNode.h"
#include "Widget/parts.h"
#include "cocos2d/actions/CCColorActions.h"
#include "cocos2d/actions/CCComposedActions.h"
#include "cocos2d/actions/CCEaseActions.h"
#include "cocos2d/actions/CCInstantActions.h"
#include "cocos2d/actions/CCMotionActions.h"
#include "cocos2d/nodes/CCClippingNode.h"

namespace vorlane {

namespace {

constexpr float kSliceAngle = 72;
constexpr float kRadians = 0.017453292f;
constexpr float kWhileFilling = 0.8f, kSpent = 0.5f;  // brightness
constexpr float kFlightTime = 0.75f;

}  // namespace

// Indexes 0 to 4 give -144, -72, 0, 72 and 144 degrees, so slice 2 is at the top.
HintPanelSlice::HintPanelSlice(int index, bool small) : _angle(kSliceAngle * static_cast<float>(index) - 2 * kSliceAngle), _isSmall(small) {}

HintPanelSlice* HintPanelSlice::create(int index, bool small) { return autoreleased(new HintPanelSlice(index, small)); }

std::string HintPanelSlice::_getFrame(const std::string& name) const { return "hintpanel_slice_" + name + (_isSmall ? "_small" : ""); }

// Sine gives x and cosine y, so that angles run clockwise from the top as in cocos2d rotations: 0
// is straight up, 90 to the right. The distance is a multiple of the ring's radius.
CCPoint HintPanelSlice::_getPlace(float degrees, float distance) const {
    const float radius = (_isSmall ? 38 : 121) * distance;
    return {radius * std::sin(degrees * kRadians), radius * std::cos(degrees * kRadians)};
}

BrightSprite* HintPanelSlice::_addPart(CCNode* parent, const std::string& name) {
    BrightSprite* part = createBrightSprite(_getFrame(name));
    part->setRotation(_angle);
    part->setPosition(_getPlace(_angle, 1));
    parent->addChild(part);
    return part;
}

void HintPanelSlice::reset(bool locked, bool bonus) {
    _dropFill();
    if (_base) _base->removeFromParent();
    _isBonus = bonus;
    _state = locked ? State::Locked : State::Empty;
    _base = _addPart(this, locked ? "locked" : "empty");
}

// --- filling

void HintPanelSlice::startFill(float ms, std::function<void()> onFilled) {
    if (_state == State::Locked) {
        if (onFilled) onFilled();
        return;
    }
    _dropFill();
    _onFilled = std::move(onFilled);
    // Undoes the dimming left by spend().
    _base->setBrightness(1);
    if (ms <= 0) {
        _finish();
        // A time of 0 also fills at once, but leaves the slice at 0.8 for update() to brighten.
        if (ms < 0) _fill->setBrightness(1);
        return;
    }
    _state = State::Filling;
    _progress = 0;
    // Milliseconds to percent a second: 400 ms gives 250, which reaches 100 after 0.4 seconds.
    _rate = 100000 / ms;
    _stencil = QBDrawNode::create();
    _clip = CCClippingNode::create(_stencil);
    addChild(_clip);
    _addPart(_clip, _isBonus ? "bonus" : "full")->setBrightness(kWhileFilling);
    _cursor = addSprite(this, "hintpanel_slice_cursor");
    if (_isSmall) _cursor->setScale(0.35f);
    _showProgress();
}

void HintPanelSlice::_showProgress() {
    // For the top slice at 50 percent, start is -36 and end is 0, half of its 72 degrees. The
    // sector reaches out to twice the ring's radius, beyond the middle of the slice's picture.
    const float start = _angle - kSliceAngle / 2, end = start + kSliceAngle * _progress / 100;
    _stencil->drawSectorAt(CCPointZero, 4, _getPlace(0, 2).y, {1, 1, 1, 1}, start, end);
    _cursor->setRotation(end);
    _cursor->setPosition(_getPlace(end, 1));
    // Swings between 140 and 255.
    _cursor->setOpacity(static_cast<GLubyte>(140 + (std::sin(_cursorPhase) + 1) / 2 * 115));
}

void HintPanelSlice::update(float dt) {
    if (_state == State::Filling && !_isPaused) {
        _progress = std::min(100.0f, _progress + _rate * dt);
        _cursorPhase += 10 * dt;
        _showProgress();
        if (_progress >= 100) _finish();
    } else if (_state == State::Full && _fill->getBrightness() < 1) {
        _fill->setBrightness(std::min(1.0f, _fill->getBrightness() + 2.5f * dt));
    }
}

void HintPanelSlice::_finish() {
    _dropFill();
    // Set before the callback, since the panel asks isUsable() in it.
    _state = State::Full;
    _fill = _addPart(this, _isBonus ? "bonus" : "full");
    _fill->setBrightness(kWhileFilling);
    // Taken out of the member first, so that the callback may start another fill with a callback
    // of its own.
    if (const auto onFilled = std::exchange(_onFilled, nullptr)) onFilled();
}

void HintPanelSlice::_dropFill() {
    for (CCNode* part : std::initializer_list<CCNode*>{_clip, _cursor, _fill}) {
        if (part) part->removeFromParent();
    }
    // _stencil goes with the clip. It is only used while filling, and startFill() makes a new one
    // before that.
    _clip = nullptr;
    _cursor = nullptr;
    _fill = nullptr;
}

// --- spending

void HintPanelSlice::spend(bool animated) {
    if (!isUsable()) return;
    // The flying copy is a separate sprite that _dropFill() doesn't know, so it outlives the fill
    // and removes itself at the end.
    if (animated) _flyOut();
    _dropFill();
    _state = State::Empty;
    _base->setBrightness(kSpent);
}

void HintPanelSlice::_flyOut() {
    BrightSprite* flying = _addPart(this, _isBonus ? "bonus" : "full");
    // The z order stays the same, but reordering makes this the latest arrival, which decides
    // between equal ones. The slice must already have a parent.
    getParent()->reorderChild(this, getZOrder());  // above its neighbours
    const auto out = [](CCActionInterval* action) { return CCEaseSineOut::create(action); };
    flying->runAction(
        CCSequence::create(CCSpawn::create(out(CCScaleTo::create(kFlightTime, 1.42f)), out(CCMoveTo::create(kFlightTime, _getPlace(_angle, 1.2f))),
                                           out(CCFadeOut::create(kFlightTime))),
                           CCRemoveSelf::create()));
}

}  // namespace vorlane
