/*
 * Shows the name of one item on a button and opens a scanner while it is pressed. A slot is empty,
 * filled, or found; a found one keeps its item but no longer counts as filled, and flashes until
 * the panel replaces or clears it. The handlers only set these states, while update moves the
 * brightness towards what they call for and drops a scanner that has closed. The size must be set
 * before the first item.
 */
#include "Screens/Stage/Bars/HOItemPanelSlot.h"

#include <algorithm>

#include "Font/Textfield.h"
#include "Screens/Stage/Bars/HOItemPanel.h"
#include "Screens/Stage/Bars/HOItemScanner.h"
#include "Screens/Stage/HOItem.h"
#include "Widget/ControlButton.h"
#include "Widget/parts.h"
#include "cocos2d/actions/CCColorActions.h"
#include "cocos2d/actions/CCComposedActions.h"
#include "cocos2d/actions/CCEaseActions.h"
#include "cocos2d/actions/CCInstantActions.h"
#include "cocos2d/actions/CCMotionActions.h"

namespace vorlane {

namespace {

constexpr CCRect kFaceInsets{32, 42, 128, 4};
constexpr float kQuarterTurn = 0.18f;
constexpr float kDimmed = 0.5f, kFlashing = 2;
constexpr float kBrightnessSpeed = 2.8f;
constexpr int kTurnTag = 1;

CCAction* withTag(CCAction* action, int tag) {
    action->setTag(tag);
    return action;
}

// Half a second of light, three times, and once slowly.
CCActionInterval* createBlinking() {
    // A blink of 0.25 takes 0.65 seconds with its pause, so the whole runs for 3 * 0.65 + 0.85 =
    // 2.8 seconds. It ends transparent.
    const auto blink = [](float time) {
        return CCSequence::create(CCEaseSineOut::create(CCFadeTo::create(time, 255)), CCEaseSineIn::create(CCFadeTo::create(time, 0)),
                                  CCDelayTime::create(0.15f));
    };
    return CCSequence::create(CCRepeat::create(blink(0.25f), 3), blink(0.35f));
}

}  // namespace

HOItemPanelSlot* HOItemPanelSlot::create(HOItemPanel* list, int slotCount) {
    auto* slot = autoreleased(new HOItemPanelSlot);
    slot->_list = list;
    slot->_slotCount = slotCount;
    slot->_build();
    return slot;
}

HOItemPanelSlot::~HOItemPanelSlot() = default;

void HOItemPanelSlot::_build() {
    // The panels start without a size; setSize gives them theirs.
    _backdrop = addPanel(this, "ho_bottombar_itemBG_backdrop", CCSizeZero);
    _normal = createBrightScale9("ho_bottombar_itemBG", kFaceInsets);
    _clicked = createBrightScale9("ho_bottombar_itemBG_clicked", kFaceInsets);
    _button = ControlButton::create("ho_bottombar_itemBG", "ho_bottombar_itemBG_clicked", nullptr, nullptr, kFaceInsets);
    // The button gets these two sprites as its faces, and the slot keeps pointers to them to
    // change their brightness later.
    _button->setBackgroundSpriteForState(_normal, CCControlStateNormal);
    _button->setBackgroundSpriteForState(_clicked, CCControlStateHighlighted);
    _button->setClickSoundEnabled(false);
    _button->addTargetWithActionForControlEvents(this, &HOItemPanelSlot::_onPressed, CCControlEventTouchDown | CCControlEventTouchDragEnter);
    _button->addTargetWithActionForControlEvents(
        this, &HOItemPanelSlot::_onReleased,
        CCControlEventTouchDragExit | CCControlEventTouchUpInside | CCControlEventTouchUpOutside | CCControlEventTouchCancel);
    // Until the first item comes, only the backdrop is seen.
    _button->setVisible(false);
    addChild(_button);
    _highlight = addPanel(this, "ho_bottombar_itemBG_highlight", CCSizeZero, {}, CCRect(24, 24, 16, 16));
    _tutorialHighlight = addPanel(this, "ho_bottombar_itemBG_tuto_highlight", CCSizeZero, {}, CCRect(22, 22, 8, 8));
    for (CCScale9Sprite* light : {_highlight, _tutorialHighlight}) light->setVisible(false);
}

void HOItemPanelSlot::setSize(const CCSize& size) {
    _size = size;
    _backdrop->setPreferredSize(CCSize(size.width - 2, size.height - 2));
    _button->setPreferredSize(size);
    _highlight->setPreferredSize(CCSize(size.width + 20, size.height + 20));
    _tutorialHighlight->setPreferredSize(CCSize(size.width - 10, size.height - 10));
}

// --- its item

HOItem* HOItemPanelSlot::getItem() const { return _item; }

void HOItemPanelSlot::setItem(HOItem* item, bool flip) {
    closeScanner();
    _item = item;
    _isFilled = true;
    // The growth after a find or the shrinking of clearItem may still be running, and the latter
    // would end by hiding the button under the new name. Scale, opacity and visibility are then
    // put back, as either may have changed them.
    _button->stopAllActions();
    _button->setScale(1);
    _button->setOpacity(255);
    _button->setVisible(true);
    _buildName();
    if (flip) _flip();
}

void HOItemPanelSlot::_buildName() {
    const float scale = _slotCount == 3 ? 1.9f : _slotCount == 4 ? 1.7f : 1.35f;
    if (_name) _name->removeFromParent();
    _name = Textfield::create(_item->getText(), TextStyle(), TextStroke(2));
    _name->fitInto(CCSize(_size.width - 30, _size.height), scale);
    _name->setPosition(_size.width / 2, _size.height / 2 + 2);
    // As a child of the button, the name turns, grows and fades with it.
    _button->addChild(_name, 1);
}

void HOItemPanelSlot::clearItem() {
    closeScanner();
    // With the item gone, the slot no longer counts as found and stops flashing.
    _item = nullptr;
    _isFilled = false;
    if (_name) _name->removeFromParent();
    // Other methods test this pointer before they touch the label.
    _name = nullptr;
    _button->stopAllActions();
    // The button is hidden after the longer of the two, the fade of 0.2 seconds.
    _button->runAction(
        CCSequence::create(CCSpawn::create(CCEaseSineIn::create(CCScaleTo::create(kQuarterTurn, 1, 0)), CCFadeOut::create(0.2f)), CCHide::create()));
}

void HOItemPanelSlot::onFound() {
    closeScanner();
    showTutorialHighlight(false);
    // The item itself stays, since the panel still has to find this slot by it in replaceItem.
    _isFilled = false;
    // A finger that is still down can't open a scanner by sliding back in.
    _isPressed = false;
    _button->setHighlighted(false);
    _button->runAction(CCEaseOut::create(CCScaleTo::create(0.65f, 1.2f), 1.5f));
}

// --- looks

void HOItemPanelSlot::setEnabled(bool on) { _button->setInteractionBlocked(!on); }

void HOItemPanelSlot::_flip() {
    const auto turnTo = [](float y) { return CCScaleTo::create(kQuarterTurn, 1, y); };
    // Only an earlier turn is stopped, by its tag. It may have left the face half turned, hence
    // the reset of the scale.
    _button->stopActionByTag(kTurnTag);
    _button->setScale(1);
    // Four quarters take the height from 1 through 0 and -1 back to 1, in 0.72 seconds.
    _button->runAction(withTag(CCSequence::create(CCEaseSineIn::create(turnTo(0)), CCEaseSineOut::create(turnTo(-1)), CCEaseSineIn::create(turnTo(0)),
                                                  CCEaseSineOut::create(turnTo(1))),
                               kTurnTag));
}

void HOItemPanelSlot::showName() {
    if (!_isFilled) return;
    _flip();
    _name->stopAllActions();
    _name->setOpacity(0);
    // The name stays away for 0.36 seconds, the first half of the turn.
    _name->runAction(CCSequence::create(CCDelayTime::create(2 * kQuarterTurn), CCFadeTo::create(0.15f, 255)));
}

void HOItemPanelSlot::showTutorialHighlight(bool on) {
    for (CCScale9Sprite* light : {_highlight, _tutorialHighlight}) {
        light->stopAllActions();
        // An empty or found slot stays dark even when the panel turns the highlight on for all.
        light->setVisible(on && _isFilled);
        light->setOpacity(0);
        if (light->isVisible()) light->runAction(createBlinking());
    }
}

float HOItemPanelSlot::_getTargetBrightness() const {
    // A found item outweighs any dimming.
    if (_item && !_isFilled) return kFlashing;
    return _isDimmed || _hasDisabledLook ? kDimmed : 1;
}

void HOItemPanelSlot::update(float dt) {
    const float target = _getTargetBrightness(), step = kBrightnessSpeed * dt;
    if (_brightness != target) {
        // Goes at most one step towards the target and never past it: from 1 to 2 with dt = 0.1,
        // the step is 0.28 and the result 1.28. The last step lands exactly on the target, so the
        // comparison above ends the change.
        _brightness = std::clamp(target, _brightness - step, _brightness + step);
        _showBrightness();
    }
    if (_scanner) _scanner->update(dt);
    // A closing scanner keeps getting its time until it reports that it is closed.
    if (_scanner && _scanner->isClosed()) _scanner = nullptr;
}

void HOItemPanelSlot::_showBrightness() {
    _normal->setBrightness(_brightness);
    _clicked->setBrightness(_brightness);
    // Flashing goes up to 2, but a colour ends at 255, so the name is only ever darkened: at 0.5
    // its shade is 127.
    const auto shade = static_cast<GLubyte>(255 * std::min(_brightness, 1.0f));
    if (_name) _name->setColor({shade, shade, shade});
}

// --- the scanner

void HOItemPanelSlot::_onPressed(CCObject*, unsigned event) {
    // A finger that comes in from elsewhere doesn't count; one that began here may leave and
    // return.
    if (event == CCControlEventTouchDragEnter && !_isPressed) return;
    _isPressed = true;
    _list->setOthersDisabled(this, true);
    // The scanner is still open after such a return, so it is held rather than made anew.
    if (_scanner && _scanner->isOpen()) {
        _scanner->hold();
        return;
    }
    _list->closeScanners();
    // On a found slot the press still dims the others, but there is nothing to scan.
    if (_isFilled) _openScanner();
}

void HOItemPanelSlot::_onReleased(CCObject*, unsigned event) {
    const bool isOutside = event == CCControlEventTouchDragExit;
    if (_scanner) _scanner->letGo(isOutside);
    // Sliding off isn't the end of the touch: the slot stays pressed and the others dimmed until
    // the finger is lifted.
    if (isOutside) return;
    _isPressed = false;
    _list->setOthersDisabled(this, false);
}

void HOItemPanelSlot::_openScanner() {
    _scanner = HOItemScanner::create(_item);
    const float scale = isLargeScreen() ? 1 : 1.4f;
    // For a slot 128 high and a scanner of 200 at scale 1, this gives 64 + 70 = 134. The 30 is
    // scaled as well, so the overlap grows with the scanner.
    _scanner->setPosition(0, _size.height / 2 + scale * (_scanner->getContentSize().height / 2 - 30));
    _list->reorderChild(this, 1);  // it reaches over the neighbours
    addChild(_scanner, 2);
    _scanner->open(scale);
}

void HOItemPanelSlot::closeScanner() {
    if (!_scanner) return;
    // The pointer is kept here, as update still has to run the closing. The slot goes back among
    // its neighbours at once.
    _scanner->close();
    _list->reorderChild(this, 0);
}

}  // namespace vorlane
