/*
 * Runs the ring of hints: it fills the slices one after the other, spends them from last to first
 * and asks a delegate before a press costs a hint. The slices keep their own state and are told
 * the time by update(). A timed refill is a chain of callbacks in which each full slice starts the
 * next, and presses are ignored until the chain has ended. init() only sets the slices to empty or
 * locked, so setRefillTime() has to follow before a hint can be used.
 */
#include "Screens/Stage/Bars/HintPanel.h"

#include <algorithm>

#include "Effect/QBDrawNode.h"
#include "Managers/Rewards/TrophyManager.h"
#include "Managers/Social/Teammate.h"
#include "Screens/Stage/Bars/HintPanelSlice.h"
#include "Widget/ControlButton.h"
#include "Widget/parts.h"
#include "cocos2d/nodes/CCClippingNode.h"
#include "cocos2d/nodes/CCSprite.h"

namespace vorlane {

namespace {

constexpr float kPortraitRadius = 89;
constexpr float kFirstSliceRefill = 30000;  // ms

CCPoint getMiddle(CCNode* node) { return CCPoint(node->getContentSize().width, node->getContentSize().height) / 2; }

}  // namespace

HintPanel* HintPanel::create(bool small) {
    auto* panel = autoreleased(new HintPanel);
    panel->_isSmall = small;
    // Comes before the slices, as it sets the content size from which their middle is taken.
    panel->_buildButton();
    for (int i = 0; i < kSlices; ++i) {
        HintPanelSlice* slice = HintPanelSlice::create(i, small);
        slice->setPosition(getMiddle(panel));
        panel->addChild(slice, 1);
        panel->_slices[static_cast<std::size_t>(i)] = slice;
    }
    return panel;
}

HintPanel::~HintPanel() = default;

void HintPanel::_buildButton() {
    const char* frame = _isSmall ? "hintpanel_bg_small" : "hintpanel_bg";
    _button = ControlButton::create(frame, frame, this, &HintPanel::_onPressed);
    _button->setClickSoundEnabled(false);
    setAnchorPoint(CCPoint(0.5f, 0.5f));
    setContentSize(_button->getContentSize());
    _button->setPosition(getMiddle(this));
    addChild(_button);
}

void HintPanel::init(int hints, Teammate* partner, bool bonus) {
    _hints = _hintsLeft = std::clamp(hints, 0, kSlices);
    _hasBonus = bonus;
    _buildPortrait(partner);
    // With 3 hints, slices 0 to 2 become empty and 3 and 4 locked; with the bonus, 3 and 4 are
    // empty as well but fill in the bonus look.
    for (int i = 0; i < kSlices; ++i) _slices[static_cast<std::size_t>(i)]->reset(i >= _hints && !bonus, i >= _hints && bonus);
}

void HintPanel::_buildPortrait(Teammate* partner) {
    if (_portrait) _portrait->removeFromParent();
    _portrait = nullptr;
    if (!partner) return;
    _portrait = CCNode::create();
    _portrait->setPosition(getMiddle(this));
    addChild(_portrait, 2);
    addSprite(_portrait, "hintpanel_center");
    QBDrawNode* circle = QBDrawNode::create();
    circle->drawSectorAt(CCPointZero, 32, kPortraitRadius, {1, 1, 1, 1}, 0, 360);
    CCClippingNode* clip = CCClippingNode::create(circle);
    if (CCNode* picture = partner->createAvatar(true, false, CCPoint(50, 0))) {
        picture->setScale(_isSmall ? 0.575f : 0.4f);
        picture->setPosition(0, _isSmall ? -42 : -10);
        clip->addChild(picture);
    }
    _portrait->addChild(clip);
    addSprite(_portrait, "hintpanel_center_reflect");
}

// --- filling

void HintPanel::setRefillTime(float ms) {
    if (ms < 0) {
        for (HintPanelSlice* slice : _slices) slice->startFill(-1, nullptr);
        return;
    }
    // Locked slices take no time, so the time is shared among the others: 2000 ms for 4 hints
    // gives 500 ms each. The lower limit of 1 prevents a division by zero when there are no hints.
    _timePerSlice = ms / static_cast<float>(_hasBonus ? kSlices : std::max(1, _hints));
    _fillFrom(0);
}

void HintPanel::_fillFrom(int index) {
    _isFilling = index < kSlices;
    if (!_isFilling) return;
    _slices[static_cast<std::size_t>(index)]->startFill(_timePerSlice, [this, index] {
        // The delegate may let go of the panel during the call, and the lines before it still use
        // its members.
        const RefPtr<HintPanel> self(this);
        // The next slice starts before the delegate hears of this one, so after the last slice
        // _isFilling is already false and a press would count. Locked slices call back at once, so
        // the chain runs through them to the end; isUsable() keeps them from being reported.
        _fillFrom(index + 1);
        if (_delegate && _slices[static_cast<std::size_t>(index)]->isUsable()) _delegate->onHintSliceFilled();
    });
}

void HintPanel::setFillPaused(bool paused) {
    for (HintPanelSlice* slice : _slices) slice->setPaused(paused);
}

void HintPanel::update(float dt) {
    const RefPtr<HintPanel> self(this);  // the owner may drop it when a slice is full
    for (HintPanelSlice* slice : _slices) slice->update(dt);
}

// --- hints

void HintPanel::_onPressed() {
    // Slices are spent from the last to the first, so as long as slice 0 is full there is a hint
    // to give.
    if (!_isEnabled || !_delegate || _isFilling || !_slices[0]->isUsable()) return;
    const RefPtr<HintPanel> self(this);
    if (!_delegate->onHintPanelPressed() || !useHint(true)) return;
    TrophyManager::getInstance()->getStageData()->hintUsed = true;
    // Stays at 0 rather than going below: with 2 hints and bonus slices, five presses give 1, 0,
    // 0, 0, 0.
    _hintsLeft = std::max(_hintsLeft, 1) - 1;
}

bool HintPanel::useHint(bool animated, bool all, bool refillFirst) {
    bool used = false;
    // Without all, the loop ends after the first full slice it meets, counting down from the last.
    for (int i = kSlices - 1; i >= 0 && (all || !used); --i) {
        HintPanelSlice* slice = _slices[static_cast<std::size_t>(i)];
        if (!slice->isUsable()) continue;
        slice->spend(animated);
        used = true;
        if (i == 0 && refillFirst) slice->startFill(kFirstSliceRefill, [this] { ++_hintsLeft; });
    }
    return used;
}

}  // namespace vorlane
