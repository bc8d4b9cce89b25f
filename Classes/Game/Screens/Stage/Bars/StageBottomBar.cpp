/*
 * Builds the bar at the bottom of a scene and passes play events on to its parts. create() makes
 * the background and the hint highlight, whose places the later parts are measured from. For item
 * scenes initForItems() comes before buildItemList(), which fills the room between the counter box
 * and the highlight; puzzles and differences show a progress text instead, the latter over a
 * gauge. Nearly all heights go through _getMiddle(), as on smaller screens part of the bar lies
 * below the screen. The item list and the hint panel get their time from update().
 */
#include "Screens/Stage/Bars/StageBottomBar.h"

#include <algorithm>

#include "Font/Textfield.h"
#include "Managers/Rewards/BoosterManager.h"
#include "Managers/Social/Teammate.h"
#include "Player/Player.h"
#include "Screens/Stage/Bars/HOItemPanel.h"
#include "Screens/Stage/Bars/HintPanel.h"
#include "Screens/Stage/Bars/StageBubble.h"
#include "Text/TextManager.h"
#include "Util/platform.h"
#include "Util/utils.h"
#include "Widget/parts.h"
#include "cocos2d/actions/CCColorActions.h"
#include "cocos2d/actions/CCComposedActions.h"
#include "cocos2d/actions/CCEaseActions.h"
#include "cocos2d/actions/CCMotionActions.h"
#include "cocos2d/director/CCApplication.h"
#include "cocos2d/director/CCEGLView.h"
#include "cocos2d/nodes/CCSprite.h"

namespace vorlane {

namespace {

constexpr CCSize kRoundEnd{284, 256};
constexpr float kLoweredOnPhones = 27;
constexpr int kAllHints = 5;
constexpr float kRefillTime = 2000;  // ms
constexpr ccColor3B kCounted{255, 221, 54};

float getScreenWidthInches() { return CCEGLView::sharedOpenGLView()->getFrameSize().width / static_cast<float>(CCDevice::getDPI()); }

// Goes by physical width on smaller screens: 1920 pixels at 480 dpi are 4 inches and give 4 slots,
// 1440 pixels are 3 inches and give 3.
int chooseSlotCount() {
    if (isLargeScreen()) return 6;
    return getScreenWidthInches() >= 3.45f ? 4 : 3;
}

Textfield* createLabel(const std::string& text, float stroke) { return Textfield::create(text, TextStyle(), TextStroke(stroke)); }

// Ends at the given scale, so the label must already have it for the pulse to leave no change.
CCActionInterval* pulse(float scale, float high) { return CCSequence::create(CCScaleTo::create(0.2f, high), CCScaleTo::create(0.2f, scale)); }

}  // namespace

// --- building

StageBottomBar::StageBottomBar() : _slotCount(chooseSlotCount()) {}

StageBottomBar::~StageBottomBar() = default;

StageBottomBar* StageBottomBar::create() {
    auto* bar = autoreleased(new StageBottomBar);
    bar->_buildBackground();
    bar->_buildHintHighlight();
    return bar;
}

void StageBottomBar::_buildBackground() {
    const float width = getWindowSize().width;
    const float end = kRoundEnd.width + platform::getSafeAreaInsets().right / 4;
    // The tiled strip takes what the round end leaves over. The safe area widens the end, which
    // shortens the strip.
    _barWidth = width - end;
    CCNode* strip = CCNode::create();
    utils::createAssetSpriteAt(strip, CCPointZero, _barWidth, "ho_bottombar_tile", 0, CCPointZero, -1);
    addChild(strip);
    _barHeight = strip->getContentSize().height;
    CCSprite* round = addSprite(this, "ho_bottombar_round", {width, 0});
    round->setAnchorPoint(CCPoint(1, 0));
    utils::scaleToSize(round, end, kRoundEnd.height);
    // Needs _barHeight from above. On phones without a bottom inset this is -27; an inset raises
    // the bar by 0.3 of its size.
    setPosition(0, getHeight() - _barHeight);
}

void StageBottomBar::_buildHintHighlight() {
    const CCPoint place(getWindowSize().width - 142 - platform::getSafeAreaInsets().right / 4, kRoundEnd.height / 2);
    _hintHighlight = addSprite(this, "ho_bottombar_hintpanel_hl", isLargeScreen() ? place : place + CCPoint(8, 13));
    _hintHighlight->setScale((isLargeScreen() ? 1 : 0.875f) * (utils::hasOwnInterface() ? 2 : 1));
}

// Starts the count again and builds the box from the number of items, so the list has to be
// complete here.
void StageBottomBar::initForItems(CCArray* items) {
    _items = items;
    _foundCount = 0;
    _buildCounterBox();
}

void StageBottomBar::_buildCounterBox() {
    const bool large = isLargeScreen();
    const float left = platform::getSafeAreaInsets().left / 4;
    _counterBox = addSprite(this, large ? "ho_bottombar_box_ipad" : "ho_bottombar_box_iphone", {(large ? 175 : 115) + left, _getMiddle()});
    if (!large && utils::hasOwnInterface()) _counterBox->setScale(2);
    const CCSize box = _counterBox->getContentSize();
    const CCPoint middle(box.width / 2, box.height / 2);

    Textfield* title = createLabel(TextManager::getText(large ? "VR_ItemListTitleBig" : "VR_ItemListTitle"), 2);
    title->fitInto(CCSize(box.width * 0.825f, box.height * 0.3f), 1.5f);
    title->setPosition(middle + CCPoint(0, -box.height * 0.26f));
    _counterBox->addChild(title);

    // The longer the total, the further left stands the slash.
    const std::string total = std::to_string(_items ? _items->count() : 0);
    // Set before the gap is measured, as boundingBox() includes the scale.
    const float scale = large ? 2 : 1.8f;
    const CCPoint slashPlace = middle + CCPoint(total.size() > 1 ? -10 : 0, box.height * 0.15f);
    Textfield *slash = createLabel("/", 2), *totalLabel = createLabel(total, 2);
    for (Textfield* label : {slash, totalLabel}) {
        label->setScale(scale);
        _counterBox->addChild(label);
    }
    const float gap = slash->boundingBox().size.width / 2 + 3;
    slash->setPosition(slashPlace);
    totalLabel->setAnchorPoint(CCPoint(0, 0.5f));
    totalLabel->setPosition(slashPlace + CCPoint(gap, 0));
    // The right edge of the found number. The total starts at the same distance on the other side
    // of the slash.
    _foundPlace = slashPlace - CCPoint(gap, 0);
    _showFoundCount(false);
}

void StageBottomBar::_showFoundCount(bool animated) {
    if (!_counterBox) return;
    // The label is made anew for each count, which also ends an animation still running on the old
    // one.
    if (_foundLabel) _foundLabel->removeFromParent();
    _foundLabel = createLabel(std::to_string(_foundCount), 2);
    const float scale = isLargeScreen() ? 2 : 1.8f;
    _foundLabel->setScale(scale);
    const float width = _foundLabel->boundingBox().size.width;
    // Half the width is taken off so that the right edge stays put and the number grows to the
    // left, as from 9 to 10.
    _foundLabel->setPosition(_foundPlace - CCPoint(width / 2, 0));
    _counterBox->addChild(_foundLabel);
    if (!animated) return;
    _foundLabel->runAction(CCSequence::create(CCEaseSineOut::create(CCScaleTo::create(0.13f, 1.6f * scale)),
                                              CCEaseSineIn::create(CCScaleTo::create(0.13f, 0.8f * scale)), CCScaleTo::create(0.12f, 1.2f * scale),
                                              CCScaleTo::create(0.11f, scale)));
}

// Can be called again: the old list is replaced. Without a counter box the list starts at the left
// edge plus the margin.
void StageBottomBar::buildItemList(float scale) {
    const float margin = scale * (isLargeScreen() ? 40 : 15);
    const float left = (_counterBox ? _counterBox->boundingBox().getMaxX() : 0) + margin;
    const float right = _hintHighlight->boundingBox().getMinX() - margin;
    if (_itemList) _itemList->removeFromParent();
    _itemList = HOItemPanel::create(_slotCount);
    _itemList->setPosition(left, _getMiddle());
    _itemList->fill(_items, right - left);
    addChild(_itemList);
}

// A new panel is disabled and, with a timed refill, paused; setEnabled(true) starts both. A
// negative number of hints means that _countHints() decides.
void StageBottomBar::buildHintPanel(Teammate* partner, bool refill, int hints) {
    if (_hintPanel) _hintPanel->removeFromParent();
    _hintPanel = HintPanel::create();
    _hintPanel->init(hints < 0 ? _countHints(partner) : hints, partner);
    // Has to follow init(), since the panel divides the time by its hints: 2000 ms for 2 hints are
    // 1000 ms a slice. Without a refill the slices are full at once and the pause below has no
    // effect on them.
    _hintPanel->setRefillTime(refill ? kRefillTime : -1);
    _hintPanel->setFillPaused(true);
    _hintPanel->setScale(isLargeScreen() ? 0.71f : 0.625f);
    _hintPanel->setPosition(_hintHighlight->getPosition() + CCPoint(15, -5));
    addChild(_hintPanel);
    _buildHintTitle();
}

// The booster and the tutorial outrank the partner; without a partner there is one hint.
int StageBottomBar::_countHints(Teammate* partner) const {
    if (BoosterManager::getInstance()->isSelected(kHintBooster) || Player::getInstance()->isInTutorial()) return kAllHints;
    return partner ? partner->getHints() : 1;
}

void StageBottomBar::_buildHintTitle() {
    if (_hintTitle) _hintTitle->removeFromParent();
    _hintTitle = createLabel(TextManager::getText("HintPanelTitle"), 3);
    _hintTitle->setScale(1.2f);
    _hintTitle->setAnchorPoint(CCPoint(1, 0));
    _hintTitle->setPosition(getWindowSize().width - 18 - platform::getSafeAreaInsets().right / 4, isLargeScreen() ? 0 : kLoweredOnPhones);
    addChild(_hintTitle);
}

// --- height

float StageBottomBar::getHeight() const {
    return isLargeScreen() ? _barHeight : _barHeight - kLoweredOnPhones + 0.3f * platform::getSafeAreaInsets().bottom;
}

// The middle of the visible part, in the bar's own coordinates: with a height of 127 on a phone,
// 27 to 127 can be seen and the middle is 77. The bottom inset is not taken into account.
float StageBottomBar::_getMiddle() const { return (_barHeight + (isLargeScreen() ? 0 : kLoweredOnPhones)) / 2; }

// --- play

void StageBottomBar::setEnabled(bool on) {
    if (_itemList) _itemList->setEnabled(on);
    if (!_hintPanel) return;
    _hintPanel->setEnabled(on);
    // The refill only runs while the bar can be used.
    _hintPanel->setFillPaused(!on);
}

void StageBottomBar::playSlotsIntro(bool withSound) {
    if (_itemList) _itemList->playIntro(withSound);
}

bool StageBottomBar::hasItem(HOItem* item) const { return _itemList && _itemList->hasItem(item); }

// Given in the coordinates of the bar's parent, so the lowering on phones is included. An item
// that isn't in the list gives the zero point; ask hasItem() to tell the two apart.
CCPoint StageBottomBar::getItemPosition(HOItem* item) const {
    return hasItem(item) ? nodeToParentTransform().apply(_itemList->getItemPosition(item)) : CCPointZero;
}

// The count goes up even when the item isn't in the list at the moment. Its slot keeps the item
// until replaceItem() is called.
void StageBottomBar::onItemFound(HOItem* item) {
    if (_itemList) _itemList->onItemFound(item);
    ++_foundCount;
    _showFoundCount(true);
}

void StageBottomBar::replaceItem(HOItem* foundItem) {
    if (_itemList) _itemList->replaceItem(foundItem);
}

void StageBottomBar::showHintBubble(int comboLevel) {
    if (!_hintPanel) return;
    if (!_bubble) {
        _bubble = StageBubble::create();
        _bubble->setPosition(_hintPanel->getPosition() + CCPoint(-30, 30));
        if (!isLargeScreen()) _bubble->setScale(1.75f);
    }
    // The same bubble is used again and is put back if it has left the bar since.
    if (!_bubble->getParent()) addChild(_bubble, 1);
    // Level 5 still takes the ordinary texts, level 6 the first of the high ones.
    const std::string key = comboLevel > 5 ? "MsgHintHiCombo" : "MsgHintCombo";
    _bubble->show(TextManager::getText(key + std::to_string(utils::randomInt(1, 3))));
}

void StageBottomBar::update(float dt) {
    if (_itemList) _itemList->update(dt);
    if (_hintPanel) _hintPanel->update(dt);
}

// --- puzzle and differences

CCPoint StageBottomBar::_getProgressPlace() const { return {_barWidth / 2, _getMiddle()}; }

void StageBottomBar::initForPuzzle() {
    // Leaves 50 on either side, up to a width of 900: a strip of 800 gives 700, one of 1200 gives
    // 900.
    addPanel(this, "ho_bottombar_itemBG", CCSize(std::min(_barWidth - 100, 900.0f), 110), _getProgressPlace(), CCRect(32, 42, 128, 4));
}

void StageBottomBar::initForDifferences() {
    _gauge = CCNode::create();
    _gauge->setPosition(_getProgressPlace());
    addChild(_gauge);
}

// The number that the text counts stands out.
void StageBottomBar::_showProgress(const std::string& text, int counted, float scale) {
    // A new label each time, so callers set its position and run their animation after this call.
    // It lies above the panel and the gauge, which have a lower z order.
    if (_progress) _progress->removeFromParent();
    _progress = createLabel(text, 2);
    _progress->setScale(scale);
    _progress->setPosition(_getProgressPlace());
    if (counted >= 0) _progress->setColorForSubstring(std::to_string(counted), kCounted);
    addChild(_progress, 1);
}

// A negative number means that the puzzle is done. It is passed on as the count too, and there it
// keeps any part of the text from being coloured. 0 still shows as a number.
void StageBottomBar::setPiecesLeft(int pieces, bool animated) {
    constexpr float kScale = 1.5f;
    const bool done = pieces < 0;
    _showProgress(done ? TextManager::getText("PuzzleCompleted") : TextManager::getText("PuzzleAppPiecesLeft") + " " + std::to_string(pieces), pieces,
                  kScale);
    if (animated) _progress->runAction(pulse(kScale, 1.2f * kScale));
}

void StageBottomBar::setDifferencesFound(int found, int total, bool animated) {
    if (!_gauge) return;
    constexpr float kScale = 1.4f;
    _showProgress(std::to_string(found) + " / " + std::to_string(total), found, kScale);
    // Lifts the text above the gauge, whose cells lie 26 below the middle.
    _progress->setPositionY(_getMiddle() + 42);
    _buildGauge(found, total);
    if (animated) _progress->runAction(pulse(kScale, 1.15f * kScale));
}

// Puts the text into the room left of the gauge. It needs initForDifferences() for the gauge and
// setDifferencesFound() for its width: with a strip of 1000 and a gauge 416 wide, 500 - 208 - 80
// leaves 212.
void StageBottomBar::showDifferencesIntro() {
    constexpr float kMargin = 40;
    const float room = _gauge->getPositionX() - _gauge->getContentSize().width / 2 - 2 * kMargin;
    addLabel(this, TextManager::getText("DifferencesAppIntro"), TextStyle(48), TextStroke(3), {kMargin + room / 2, _getMiddle()},
             {room, _barHeight - kMargin})
        ->runAction(CCFadeIn::create(0.3f));
}

void StageBottomBar::_buildGauge(int found, int total) {
    constexpr CCSize kCell{110, 50};
    constexpr CCRect kInsets{40, 25, 8, 8};
    _gauge->removeAllChildren();
    // Leaves the gauge empty and avoids dividing by zero below.
    if (total <= 0) return;
    // With a strip of 1000 and 5 differences, 400 / 5 gives cells of 80, and left becomes -200.
    // With 3 the share would be 133, so the limit of 110 applies.
    const float cell = std::min(kCell.width, 0.4f * _barWidth / static_cast<float>(total));  // leaves room for what is to be done
    const float left = -cell * static_cast<float>(total) / 2;
    _gauge->setContentSize(CCSize(cell * static_cast<float>(total) + 16, kCell.height + 16));
    addPanel(_gauge, "ho_bottombar_gauge_bg", _gauge->getContentSize(), {0, -26}, kInsets);
    for (int i = 0; i < total; ++i) {
        const float x = left + cell * static_cast<float>(i);
        // One separator between neighbouring cells, none before the first; z order 1 keeps them
        // above the lit cells.
        if (i > 0) addSprite(_gauge, "ho_bottombar_separ_gauge", {x, -26}, 1);
        if (i >= found) continue;
        CCSprite* lit = addSprite(_gauge, i == 0 ? "ho_bottombar_gauge_start" : "ho_bottombar_gauge_content", {x + cell / 2, -26});
        utils::scaleToSize(lit, cell, kCell.height);
        // Only the last lit cell fades in, and only when the number has grown since the last call;
        // building the gauge again with the same number shows it at once.
        if (i == found - 1 && found > _gaugeFound) lit->runAction(CCFadeIn::create(0.5f));
    }
    _gaugeFound = found;
}

}  // namespace vorlane
