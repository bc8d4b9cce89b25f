#pragma once

#include "Popup/ComposedPopup.h"
#include "Widget/LoadedSheet.h"

namespace vorlane {

class TimeAttackTimeBox;

// Tells how much time there is, and waits until the player is ready. Then its clock flies into the top bar.
class TimeAttackPopup : public ComposedPopup {
public:
    static TimeAttackPopup* create(int seconds, TimeAttackTimeBox* timeBox);
    std::string getName() const override { return "TimeAttackPopup"; }
    void buildContent() override;
    void close() override;

private:
    TimeAttackPopup(int seconds, TimeAttackTimeBox* timeBox);
    void _addClock();
    void _onStart(CCObject* sender, unsigned event) { close(); }
    void _flyClock();

    const int _seconds;
    const RefPtr<TimeAttackTimeBox> _timeBox;
    const LoadedSheet _sheet{"data/app/ui/ho/ho_top.plist"};
    CCNodeRGBA* _clock = nullptr;
    bool _isClosing = false;
};

}  // namespace vorlane
