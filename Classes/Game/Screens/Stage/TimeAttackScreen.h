#pragma once

#include "Screens/Stage/HOScreen.h"

namespace vorlane {

// A race: the player finds as much as possible in a hidden-object scene before the time is up.
class TimeAttackScreen : public HOScreen {
public:
    static TimeAttackScreen* create(StageNode* stage, Teammate* partner);

    std::vector<std::string> getSoundEffects() override;
    void startPlay() override;  // once the player is ready
    void popupDidClose(Popup* popup) override;

protected:
    void buildContent() override;
    void playIntro() override;
    void onSecondElapsed() override;
    int getTimeScore() const override;
    std::vector<int> getQuotas() const override;

private:
    using HOScreen::HOScreen;
    int _getTimeLeft() const;
    void _showTimeLeft();

    int _timeLimit = 0;  // seconds
};

}  // namespace vorlane
