#pragma once

#include "cocos2d/nodes/CCNodeRGBA.h"
#include "vorlane.h"

namespace vorlane {

class Textfield;

// How long the happy hour still runs: a clock, the time, and a word that says what it is. Stands around its position; shown in banners and
// the popup that announces the happy hour.
class HappyHourClock : public CCNodeRGBA {
public:
    static HappyHourClock* create();
    ~HappyHourClock() override;

    bool refresh();  // true when the happy hour is over

private:
    HappyHourClock();
    Textfield* _createTime(const std::string& text) const;

    int _shownSeconds = -1;
    float _timeX = 0;
    Textfield* _time = nullptr;
};

}  // namespace vorlane
