/*
 * Shows the player's level and experience with a bar of fixed length that slides to the left by
 * the share still missing, rather than one that changes its width. build() creates the parts and
 * ends with a refresh(), which reads the player's state, writes the level and the number, and
 * hands the missing share to _moveBar(). After a gained level the bar first runs to full, and
 * _startNextLevel() then calls refresh() again for the new state.
 */
#include "TopBar/UITopBarXpGauge.h"

#include <algorithm>

#include "Content/FlashVars.h"
#include "Font/Textfield.h"
#include "Text/TextManager.h"
#include "Util/utils.h"
#include "cocos2d/actions/CCComposedActions.h"
#include "cocos2d/actions/CCInstantActions.h"
#include "cocos2d/actions/CCMotionActions.h"
#include "cocos2d/nodes/CCScale9Sprite.h"

namespace vorlane {

namespace {

constexpr float kMoveTime = 0.5f;

TextStroke getLevelStroke() { return isCJKLanguage() ? TextStroke::none : TextStroke{}; }

std::string formatNumber(int number) { return utils::formatNumber(std::to_string(number)); }

}  // namespace

UITopBarXpGauge* UITopBarXpGauge::create() { return autoreleased(new UITopBarXpGauge); }

void UITopBarXpGauge::build(float width) {
    removeParts();
    // _showLevel() removes the label it finds here, so a rebuild has to start without one.
    _level = nullptr;
    _width = width;
    const float boxWidth = width - 170;
    _barLength = boxWidth - 10;
    addChild(createPart("BevelBackground.png", kFrameInsets, width));
    addBox("XpDigit.png", width, boxWidth);
    _bar = createPart("XpGauge.png", kWideInsets, _barLength);
    addBar(_bar, 0, _barLength);
    addSprite("GaugeMaskWithShadow.png", boxPlace + CCPoint(-40, 3));
    addSprite("DigitReflect.png", boxPlace + CCPoint(0, 2), boxWidth);
    addIcon("IconXp.png", CCPoint(10, -15));
    addSprite("GaugeReflect.png", boxPlace + CCPoint(30, -10), _barLength - 40);
    _buildCaption();
    refresh(false, 0);
}

void UITopBarXpGauge::_buildCaption() {
    // The empty argument leaves out the number, which is a label of its own, so that a new level
    // replaces only that.
    const std::string text = TextManager::toUpperCase(TextManager::getTextWithArgs("LevelShorten", {""}));
    _caption = Textfield::create(text, TextStyle{}, getLevelStroke());
    if (!_caption) return;
    if (isCJKLanguage()) {
        _caption->fitInto(CCSize(80, 9999), 1.1f);
        _caption->setPosition(isLanguage("ja_JP") ? 122 : 125, -40);
    } else {
        _caption->fitInto(CCSize(71, 9999));
        _caption->setAnchorPoint(CCPointZero);
        _caption->setPosition(96, -64);
    }
    addChild(_caption);
}

void UITopBarXpGauge::_showLevel(int level) {
    if (_level) _level->removeFromParent();
    _level = Textfield::create(std::to_string(level), TextStyle{}, getLevelStroke());
    if (!_level || !_caption) return;
    if (isCJKLanguage()) {
        _level->setScale(1.13f);
        _level->setPosition(_caption->getPosition() + CCPoint(-3, -40));
    } else {
        // Both labels are placed by their lower left corner and start at 96, the number 30 below
        // the caption.
        _level->setAnchorPoint(CCPointZero);
        _level->setPosition(96, -94);
    }
    addChild(_level);
}

void UITopBarXpGauge::refresh(bool animated, int levelsGained) {
    if (!_bar) return;
    Player* player = Player::getInstance();
    const int levelMax = player->getLevelMax();
    // While a gain is shown, this is still the old level: at level 12 with 2 gained, the bar fills
    // up for level 10 and the next refresh() goes straight to 12.
    const int level = std::max(1, std::min(player->getLevel(), levelMax)) - levelsGained;
    const int needed = FlashVars::getXpForLevel(level);
    int missing = levelsGained ? 0 : player->getXpForLevelUp();
    if (missing < 0) missing = FlashVars::getXpForLevel(1);
    _showLevel(level);
    const bool isMaxed = level == levelMax && missing == 0;
    const std::string value = isMaxed ? TextManager::getText("GaugeMaxed") : formatNumber(needed - missing) + "/" + formatNumber(needed);
    showValue(value, ccWHITE, CCPoint(_width - 48, 3 - _bar->getContentSize().height));
    // If 100 of 400 are missing, the text reads 300/400 and the share is 0.25. Nothing missing
    // means a full bar, even where no experience is needed; otherwise a need of 0 gives an empty
    // one.
    const float share = missing == 0 ? 0 : needed > 0 ? static_cast<float>(missing) / static_cast<float>(needed) : 1;
    _moveBar(std::min(share, 1.0f), animated, levelsGained != 0);
}

void UITopBarXpGauge::_moveBar(float missing, bool animated, bool gainsLevel) {
    const CCPoint place(-_barLength * missing, 0);
    // A new refresh takes over from a running move, and the step to the next level that may be
    // waiting behind that move is dropped with it.
    _bar->stopAllActions();
    if (!animated) return _bar->setPosition(place);
    CCMoveTo* move = CCMoveTo::create(kMoveTime, place);
    if (gainsLevel) _bar->runAction(CCSequence::create(move, CCCallFunc::create(this, &UITopBarXpGauge::_startNextLevel)));
    else _bar->runAction(move);
}

void UITopBarXpGauge::_startNextLevel() {
    // Moved left by its whole length, the bar is empty, and the new level fills it from the start.
    _bar->setPosition(-_barLength, 0);
    refresh(true, 0);
}

}  // namespace vorlane
