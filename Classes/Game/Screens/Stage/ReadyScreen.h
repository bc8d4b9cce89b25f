#pragma once

#include "App/TransitionScreen.h"

namespace vorlane {

// The curtain in front of a scene that is being set up. The scene begins when the curtain does to open.
class ReadyScreen : public TransitionScreen {
public:
    enum Kind { kForScene, kForClue };                   // a scene takes a while, and asks to wait
    static ReadyScreen* create(Kind kind, int stageId);  // or the clue's id

protected:
    void _playOpenAnimation() override;

private:
    ReadyScreen(Kind kind, int stageId);
    bool _leadsToFirstScene() const;

    const int _stageId;
};

}  // namespace vorlane
