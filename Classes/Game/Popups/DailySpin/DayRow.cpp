/*
 * Shows the days as a row of pictures and can fill them in one after the other with sounds. A
 * count ends in finishCount, whether its last step or the owner calls it, so sound, pictures and
 * callback are settled in one place. Each change of state rebuilds the group of that day.
 */
#include "Popups/DailySpin/DayRow.h"

#include <utility>

#include "Font/Textfield.h"
#include "Text/TextManager.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

DayRow* DayRow::create() {
    auto* row = autoreleased(new DayRow);
    row->show(0);
    return row;
}

void DayRow::_setDay(int day, const char* state) {
    constexpr float kDistance = 186;
    CCNode*& shown = _days[day - 1];
    if (shown) shown->removeFromParent();
    // Centred on the third day: day 1 stands at -372, day 3 at 0, day 5 at 372.
    shown = addGroup(this, {static_cast<float>(day - 1 - kDays / 2) * kDistance, 0});
    addSprite(shown, std::string("dailyspin_day_") + state);
    const std::string name = TextManager::getTextWithArgs("DailySpinDay", {std::to_string(day)});
    addLabel(shown, name, TextStyle(40), TextStroke(4, {11, 28, 46}), {0, 44}, {160, 50});
}

void DayRow::show(int today) {
    // Today comes before the look of the last day, so day 5 is shown as today when it is reached.
    // With 0 no day is done or today.
    for (int day = 1; day <= kDays; ++day) _setDay(day, day < today ? "done" : day == today ? "today" : day == kDays ? "last" : "later");
}

DayRow::~DayRow() { _stopSound(); }

void DayRow::_stopSound() {
    SoundManager::getInstance()->stopEffect(_sound);
    _sound = SoundManager::kNothing;
}

void DayRow::count(int today, std::function<void()> counted) {
    constexpr float kStart = 0.5f, kDayTime = 0.4f;
    _today = today;
    _counted = std::move(counted);
    std::vector<CCAction*> steps{CCDelayTime::create(kStart)};
    steps.push_back(CCCallFunc::create([this](CCNode*) { _sound = SoundManager::getInstance()->playEffect("common/db_fill", true); }));
    for (int day = 1; day <= today; ++day) {
        steps.push_back(CCCallFunc::create([this, day, today](CCNode*) {
            _setDay(day, day < today ? "done" : "today");
            _days[day - 1]->setScale(0.6f);
            _days[day - 1]->runAction(CCEaseBackOut::create(CCScaleTo::create(0.3f, 1)));
            SoundManager::getInstance()->playEffect("common/db_unlock");
        }));
        steps.push_back(CCDelayTime::create(kDayTime));
    }
    steps.push_back(CCCallFunc::create([this](CCNode*) { finishCount(); }));
    runAction(CCSequence::create(steps));
}

void DayRow::finishCount() {
    // No callback means no count is running, so a second call does nothing.
    if (!_counted) return;
    stopAllActions();
    _stopSound();
    show(_today);
    // Emptied before it is called, so the callback may start a new count without losing it.
    std::exchange(_counted, nullptr)();
}

}  // namespace vorlane
