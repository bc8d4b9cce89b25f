#pragma once

#include "Screens/Stage/Bars/StageTopBarValueBox.h"

namespace vorlane {

// The seconds that are left in a race against time. While it is alarmed, each new second flashes red.
class TimeAttackTimeBox : public StageTopBarValueBox {
public:
    static TimeAttackTimeBox* create();

    void setValue(const std::string& value, bool isFrame) override;
    void setAlarm(bool on) { _isAlarmed = on; }
    void pulse();
    CCPoint getClockPosition() const;  // in the box's parent

protected:
    void buildContent() override;

private:
    using StageTopBarValueBox::StageTopBarValueBox;
    void _flash(const std::string& text);

    CCNode* _content = nullptr;
    CCSprite* _clock = nullptr;
    bool _isAlarmed = false;
};

}  // namespace vorlane
