#pragma once

#include "App/TransitionScreen.h"

namespace vorlane {

class Case;

// The curtain before a case that is played again: announces the mode, and opens a lock before the case shows.
class UnlockEliteScreen : public TransitionScreen {
public:
    static UnlockEliteScreen* create();

protected:
    void onCloseFinished() override;

private:
    UnlockEliteScreen();
    void _addBar(CCNode* part, const CCPoint& anchor, float y);
    void _addMode(bool isCollection);
    void _addCase(const Case* current);
    void _playUnlock();
    void _playUnlockSound();
    void _finishClosing() { TransitionScreen::onCloseFinished(); }
};

}  // namespace vorlane
