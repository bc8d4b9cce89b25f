/*
 * Lays out an icon, a running time and a word in one row centred on the node, then swaps the time
 * label whenever the shown second changes. The constructor fixes the row once and keeps the place
 * of the time in _timeX, where refresh() puts each new label. The clock doesn't schedule itself,
 * so its owner has to call refresh() regularly.
 */
#include "Popups/Rewards/HappyHourClock.h"

#include <algorithm>
#include <cmath>

#include "Font/Textfield.h"
#include "Managers/Rewards/HappyHourManager.h"
#include "Text/TextManager.h"
#include "Util/utils.h"
#include "Widget/parts.h"
#include "cocos2d/nodes/CCSprite.h"

namespace vorlane {

HappyHourClock* HappyHourClock::create() { return autoreleased(new HappyHourClock); }

// The icon, the time and the word side by side; in Korean the word comes first. The time doesn't move while it changes.
HappyHourClock::HappyHourClock() {
    constexpr float kIconGap = 8, kWordGap = 9;
    HappyHourManager::getInstance()->retainArt();
    setCascadeOpacityEnabled(true);
    CCSprite* icon = createSprite("happyhour_time_ico");
    const std::string text = TextManager::toUpperCase(TextManager::getText("PopupSalesRemaining"));
    Textfield* word = Textfield::create(text, TextStyle(32), TextStroke(2.5f, ccBLACK, {0, -1}));
    word->fitInto({350, 9999}, isCJKLanguage() ? 1.3f : 1.15f);
    const float iconWidth = icon ? icon->getContentSize().width : 0, wordWidth = word->boundingBox().size.width;
    // Measured on a sample of eight characters, so the row doesn't depend on the digits of the
    // moment.
    const float timeWidth = _createTime("XX:XX:XX")->boundingBox().size.width;
    // Half the row lies left of the origin: with widths 40, 200 and 100 it is 357 wide and starts
    // at -178.5.
    float x = -(iconWidth + kIconGap + timeWidth + kWordGap + wordWidth) / 2;
    const auto place = [&x](CCNode* node, float width, float gap) {
        node->setAnchorPoint({0, 0.5f});
        node->setPositionX(x);
        x += width + gap;
    };
    if (isKoreanLanguage()) place(word, wordWidth, kWordGap);
    if (icon) place(icon, iconWidth, kIconGap);
    _timeX = x;
    x += timeWidth + kWordGap;
    if (!isKoreanLanguage()) place(word, wordWidth, 0);
    if (icon) addChild(icon);
    addChild(word);
    refresh();
}

HappyHourClock::~HappyHourClock() { HappyHourManager::getInstance()->releaseArt(); }

Textfield* HappyHourClock::_createTime(const std::string& text) const {
    Textfield* time = Textfield::create(text, TextStyle(32), TextStroke(2, ccBLACK, {0, -1}));
    time->setScale(1.6f);
    time->setAnchorPoint({0, 0.5f});
    return time;
}

bool HappyHourClock::refresh() {
    // Rounded up, so 0.2 seconds still show as 1, and zero appears only when nothing is left.
    const int seconds = std::max(0, static_cast<int>(std::ceil(HappyHourManager::getInstance()->getSecondsLeft())));
    // _shownSeconds starts at -1, which no clamped value equals, so the first call builds a label.
    if (seconds == _shownSeconds) return seconds == 0;
    _shownSeconds = seconds;
    if (_time) _time->removeFromParent();
    _time = _createTime(utils::formatClock(seconds, 3));
    _time->setPositionX(_timeX);
    addChild(_time);
    return seconds == 0;
}

}  // namespace vorlane
