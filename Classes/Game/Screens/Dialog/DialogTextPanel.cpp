/*
 * Shows the words of a line as they are typed, the speaker's name on a tab, and the hint to go on.
 * setText() starts a timer and a sound; _typeOn() uncovers letters until the text ends or the
 * screen calls completeText(), and both ways lead to the same end: timer and sound stop, the hint
 * appears. The text, the tab and the hint are children that are removed and built anew, with null
 * for none.
 */
#include "Screens/Dialog/DialogTextPanel.h"

#include <algorithm>

#include "Case/CurrentCity.h"
#include "Font/Textfield.h"
#include "Text/DialogKey.h"
#include "Text/TextManager.h"
#include "Util/platform.h"
#include "Util/utils.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"
#include "gaf/GAFAnimatedObject.h"

namespace vorlane {

namespace {

// Applies where the safe area asks for less: an inset of 0 becomes 32, one of 44 stays.
constexpr float kSmallestInset = 32;
constexpr float kTextScale = 0.8f;
constexpr float kTypingStep = 0.02f;
// Three letters every 0.02 seconds are at most 150 a second, so 300 letters take two seconds or
// more.
constexpr int kLettersPerStep = 3;
constexpr float kTabY = DialogTextPanel::kHeight - 8;
constexpr float kTabRoom = 250;  // of a tab beside the name
constexpr ccColor3B kMarkedColor{255, 66, 0}, kHintColor{84, 93, 108};

// Parts of a case that is played again have their own colours.
CCSprite* addPart(CCNode* parent, const std::string& name) {
    const bool isElite = CurrentCity::getInstance()->isCurrentCaseElite();
    // "bottom" becomes "dialog_elite_bottom" in an elite case and "dialog_bottom" in others, so a
    // new part needs a picture under both names.
    return addSprite(parent, (isElite ? "dialog_elite_" : "dialog_") + name);
}

ccColor3B getNameColor() {
    const CurrentCity* city = CurrentCity::getInstance();
    if (city->isCurrentCaseElite()) return ccBLACK;
    return utils::hasOwnInterface() ? ccColor3B{180, 119, 54} : ccColor3B{37, 140, 220};
}

}  // namespace

DialogTextPanel* DialogTextPanel::create(const std::string& hintKey) { return autoreleased(new DialogTextPanel(hintKey)); }

DialogTextPanel::DialogTextPanel(const std::string& hintKey)
    : _hintKey(hintKey),
      _leftInset(std::max(platform::getSafeAreaInsets().left, kSmallestInset)),
      _rightInset(std::max(platform::getSafeAreaInsets().right, kSmallestInset)) {
    _buildBand();
}

void DialogTextPanel::_buildBand() {
    CCSprite* band = addPart(this, "bottom");
    utils::scaleToWidth(band, getWindowSize().width, false);
    band->setAnchorPoint(CCPointZero);
    const CCSize box(getWindowSize().width - _leftInset - _rightInset, 408);
    addPanel(this, "dialog_box", box, {_leftInset, 22}, {32, 32, 8, 8})->setAnchorPoint(CCPointZero);
}

// The sound is not a child of the panel, so it has to be stopped by hand when the panel goes.
void DialogTextPanel::onExit() {
    stopTypingSound();
    CCNode::onExit();
}

// --- the words

void DialogTextPanel::setText(const std::string& text, CCArray* ranges, bool speakerIsLeft) {
    removeText();
    _isComplete = false;
    TextStyle style(64, ccBLACK, 1);
    style.horizontalAlignment = kTextLeft;
    // The width is that before scaling. In a window 2048 wide with insets of 32, lines are broken
    // at 1920 and shown 1536 wide, from 64 to 1600, which leaves room on the right for the hint.
    _text = Textfield::createWithStyle(text, style, CCSize(getWindowSize().width - _leftInset - _rightInset - 64, 0));
    // Without a text field there is nothing to type, and the player must still be able to go on.
    if (!_text) return completeText();
    _text->setAnchorPoint({0, 1});
    _text->setScale(kTextScale);
    _text->setPosition(_leftInset + 32, 388);
    for (const DialogKey* range : ranges->as<DialogKey>()) {
        // A range that ends before it starts is empty, such as 5 to 4, and is passed over.
        if (range->end >= range->start) _text->setColor(kMarkedColor, range->start, range->end);
    }
    _text->startTypewriter();
    addChild(_text);
    schedule(&DialogTextPanel::_typeOn, kTypingStep);
    _typingSound = SoundManager::getInstance()->playEffect(speakerIsLeft ? "dialog/cse_dialog2" : "dialog/cse_dialog1", true);
}

void DialogTextPanel::removeText() {
    // The timer has to stop before the text goes, since _typeOn() uses _text without a check.
    unschedule(&DialogTextPanel::_typeOn);
    stopTypingSound();
    if (_text) _text->removeFromParent();
    _text = nullptr;
}

void DialogTextPanel::_typeOn(float dt) {
    for (int i = 0; i < kLettersPerStep; ++i) {
        if (_text->showNextLetter()) return completeText();
    }
}

void DialogTextPanel::completeText() {
    unschedule(&DialogTextPanel::_typeOn);
    stopTypingSound();
    if (_text) _text->showAllLetters();
    _isComplete = true;
    showNextHint();
}

void DialogTextPanel::stopTypingSound() {
    SoundManager::getInstance()->stopEffect(_typingSound);
    _typingSound = SoundManager::kNothing;
}

// --- the name

void DialogTextPanel::setSpeaker(const std::string& name, bool isLeft, bool animated) {
    removeSpeaker();
    Textfield* label = Textfield::createWithStyle(name, TextStyle(64, getNameColor()));
    label->setScale(kTextScale);
    _tab = addGroup(this);
    // _tab must exist by now, as _buildTab() adds its parts to it. For a name 300 wide on the
    // right, end lies 550 from the window's edge, so the name runs from 470 to 170 before that
    // edge.
    const float end = _buildTab(label->boundingBox().size.width, isLeft);
    CCSprite* mark = addPart(_tab, "buddy");
    mark->setPosition(isLeft ? _leftInset + 8 : end + 20, kTabY + 40);
    label->setPosition(isLeft ? _leftInset + 68 : end + 80, kTabY + 40);
    _tab->addChild(label);
    for (CCNode* part : std::initializer_list<CCNode*>{mark, label}) {
        part->setAnchorPoint({0, 0.5f});
        if (animated) part->runAction(CCFadeIn::create(0.3f));
    }
}

// From the edge of the window to behind the name.
float DialogTextPanel::_buildTab(float nameWidth, bool isLeft) {
    CCSprite *middle = addPart(_tab, "bottom_text_extend"), *end = addPart(_tab, "bottom_text_curve");
    const float length = nameWidth + kTabRoom;
    utils::scaleToWidth(middle, length, false);
    end->setFlipX(isLeft);
    end->setAnchorPoint({1, 0});
    // Both parts are anchored at their lower right corner. On the left the curve therefore needs
    // its own width on top of length, to begin where the middle part ends; on the right it ends
    // where the middle begins.
    end->setPosition(isLeft ? length + end->getContentSize().width : getWindowSize().width - length, kTabY);
    middle->setAnchorPoint({1, 0});
    middle->setPosition(isLeft ? length : getWindowSize().width, kTabY);
    return end->getPositionX();
}

void DialogTextPanel::removeSpeaker() {
    if (_tab) _tab->removeFromParent();
    _tab = nullptr;
}

// --- the hand

void DialogTextPanel::showNextHint() {
    // completeText() can run more than once for a line; the hint that is there stays.
    if (_hint) return;
    _hint = CCNode::create();
    addChild(_hint);
    const float right = getWindowSize().width - _rightInset;
    if (GAFAsset* film = GAFAsset::create("data/app/ui/dialog_screen/AnimHandNext.gaf")) {
        GAFAnimatedObject* hand = film->createObjectAndRun(true);
        hand->setScale(1.2f);
        hand->setPosition(right - 148, 210);
        _hint->addChild(hand);
    }
    Textfield* text = Textfield::createWithStyle(TextManager::toUpperCase(TextManager::getText(_hintKey)), TextStyle(64, kHintColor));
    if (!text) return;
    text->setScale(kTextScale);
    // Keeps the right end of the text 118 before the inset, however long the translation is: a
    // width of 200 puts the centre at right - 218.
    text->setPosition(right - 118 - text->boundingBox().size.width / 2, 70);
    _hint->addChild(text);
}

void DialogTextPanel::hideNextHint() {
    if (_hint) _hint->removeFromParent();
    _hint = nullptr;
}

}  // namespace vorlane
