/*
 * Builds the top strip of a scene and hands the values and combo events of play on to its parts.
 * Whether boosters are unlocked is settled before anything is placed, because the gauge and the
 * score box move left to make room for the booster panel. After that the bar itself remembers only
 * the score as a number and whether the combo was released; levels and their timing belong to the
 * combo gauge.
 */
#include "Screens/Stage/Bars/StageTopBar.h"

#include <algorithm>
#include <cstdlib>

#include "Case/StageNode.h"
#include "Managers/Rewards/BoosterManager.h"
#include "Screens/Stage/Bars/StageTopBarBonusPanel.h"
#include "Screens/Stage/Bars/StageTopBarCombo.h"
#include "Screens/Stage/Bars/StageTopBarValueBox.h"
#include "Screens/Stage/Bars/TimeAttackTimeBox.h"
#include "Text/TextManager.h"
#include "Util/utils.h"
#include "Widget/parts.h"
#include "cocos2d/nodes/CCSprite.h"

namespace vorlane {

namespace {

constexpr float kEdge = 8;                               // a shadow that falls on the scene
constexpr float kLargeWidth = 2048, kPhoneWidth = 1136;  // of the screens that the places are given for

}  // namespace

StageTopBar* StageTopBar::create(StageNode* stage) {
    auto* bar = autoreleased(new StageTopBar);
    // The background is taller than getHeight() by the shadow, so the bar starts that much lower
    // and its top meets the window's: 78 below it on a large screen, 70 + 8.
    bar->setPosition(0, getWindowSize().height - getHeight() - kEdge);
    bar->_hasBoosters = BoosterManager::getInstance()->areBoostersUnlocked();
    bar->_buildBackground();
    bar->_buildBoxes(stage->getMode());
    if (bar->_hasBoosters) bar->_buildBoosters();
    return bar;
}

float StageTopBar::getHeight() { return isLargeScreen() ? 70 : 96; }

void StageTopBar::_buildBackground() {
    const float width = getWindowSize().width;
    CCSprite *left = addSprite(this, "top_bg_border"), *right = addSprite(this, "top_bg_border", {width, 0});
    right->setFlipX(true);
    const float border = left->getContentSize().width;
    // The center reaches one unit under each border, so no seam shows between them. With a border
    // of 100 in a window of 2048 it runs from 99 to 1949.
    CCSprite* center = addSprite(this, "top_bg_center", {border - 1, 0});
    utils::scaleToWidth(center, width - 2 * border + 2, false);
    left->setAnchorPoint(CCPointZero);
    center->setAnchorPoint(CCPointZero);
    right->setAnchorPoint(CCPoint(1, 0));
    for (CCSprite* part : {left, center, right}) utils::scaleToHeight(part, getHeight() + kEdge, false);
    setContentSize(CCSize(width, getHeight() + kEdge));
}

void StageTopBar::_buildBoxes(const std::string& mode) {
    // Both kinds of clock are held as a StageTopBarValueBox, so the setters below needn't know the
    // mode.
    if (mode == "time_attack") {
        _timeBox = TimeAttackTimeBox::create();
    } else {
        StageTopBarValueBox::Look clock;
        clock.title = TextManager::getText("StageAppTime");
        clock.icon = "top_clock";
        clock.boxWidth = 150;
        clock.valueInset = 15;
        _timeBox = StageTopBarValueBox::create(clock);
        _timeBox->setValue("00:00", false);
    }
    _add(_timeBox, 200, 110);

    _combo = StageTopBarCombo::create();
    // Without boosters the gauge sits in the middle, at half of 2048 or 1136; with them it moves
    // left.
    _add(_combo, _hasBoosters ? 908 : 1024, _hasBoosters ? 500 : 568);

    StageTopBarValueBox::Look score;
    score.title = TextManager::getText("StageAppScore");
    score.boxWidth = 200;
    score.valueInset = 25;
    score.fitWidth = 160;
    score.showsCaseIcon = true;
    _scoreBox = StageTopBarValueBox::create(score);
    _scoreBox->setValue("0", false);
    _add(_scoreBox, _hasBoosters ? 1614 : 1848, _hasBoosters ? 891 : 1026);
}

void StageTopBar::_buildBoosters() {
    const BoosterManager* manager = BoosterManager::getInstance();
    // Stays null while boosters are locked, so code that uses the panel has to check it.
    _boosters = StageTopBarBonusPanel::create();
    _boosters->setMagnifierActive(manager->isSelected(kMagnifierBooster));
    _boosters->setHintActive(manager->isSelected(kHintBooster));
    _boosters->setComboActive(manager->isSelected(kComboBooster));
    _add(_boosters, 1920, 1070);
}

// Spreads the parts over the window. On phones they are larger where there is room.
void StageTopBar::_add(CCNode* part, float largeX, float phoneX) {
    const float width = getWindowSize().width;
    // The given x is a share of the reference width: 1024 of 2048 becomes 512 in a window of 1024.
    // The height is the middle of the strip above its shadow, 8 + 35 = 43 on a large screen.
    part->setPosition(isLargeScreen() ? largeX * width / kLargeWidth : phoneX * width / kPhoneWidth, kEdge + getHeight() / 2);
    // Full size up to a width of 2300, then growing to 1.1 from 2530 on.
    if (!isLargeScreen()) part->setScale(std::clamp(width / 2300, 1.0f, 1.1f));
    addChild(part);
}

// --- values

void StageTopBar::setTime(const std::string& text) { _timeBox->setValue(text, false); }

// Switching it off shows 0 until setTime brings the next value.
void StageTopBar::setInfiniteTime(bool infinite) { _timeBox->setValue(infinite ? "top_infinity_icn" : "0", infinite); }

void StageTopBar::setScore(const std::string& points) {
    // The text has to fit an int; empty text counts as 0. The number is kept because the box gets
    // only the formatted text.
    _score = std::atoi(points.c_str());
    _scoreBox->setValue(utils::formatNumber(std::to_string(_score)), false);
}

// One transform is enough because the box gives the place of its value in the coordinates of the
// bar.
CCPoint StageTopBar::getTimeBoxPosition() const { return nodeToParentTransform().apply(_timeBox->getValuePosition()); }

CCPoint StageTopBar::getScorePosition() const { return nodeToParentTransform().apply(_scoreBox->getValuePosition()); }

// --- combo

int StageTopBar::getComboLevel() const { return _combo->getLevel(); }

void StageTopBar::addComboStep(bool lastItem) { _combo->addStep(false, lastItem, true); }

void StageTopBar::freezeCombo(bool toFive) {
    // Later calls do nothing, even with another argument.
    if (_comboFrozen) return;
    _comboFrozen = true;
    _combo->cap(toFive);
}

void StageTopBar::pauseCombo() { _combo->pause(); }
void StageTopBar::resumeCombo() { _combo->resume(); }
void StageTopBar::stopCombo() { _combo->stop(); }
// Has to come before freezeCombo: it keeps the cells from running out, and only the first
// freezeCombo lets them go.
void StageTopBar::playComboFill() { _combo->playFill(); }

}  // namespace vorlane
