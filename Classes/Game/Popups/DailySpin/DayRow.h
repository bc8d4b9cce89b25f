#pragma once

#include <functional>

#include "Sound/SoundManager.h"
#include "cocos2d/nodes/CCNode.h"
#include "vorlane.h"

namespace vorlane {

// The five days in a row on which the daily wheel can be turned: those that are done, today, and those to come.
class DayRow : public CCNode {
public:
    static constexpr int kDays = 5;

    static DayRow* create();
    ~DayRow() override;
    void count(int today, std::function<void()> counted);  // one after the other
    void finishCount();                                    // at once
    void show(int today);

private:
    void _setDay(int day, const char* state);
    void _stopSound();

    CCNode* _days[kDays] = {};
    int _today = 0;
    std::function<void()> _counted;            // while days are counted
    unsigned _sound = SoundManager::kNothing;  // runs while days are counted
};

}  // namespace vorlane
