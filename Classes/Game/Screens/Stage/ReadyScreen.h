#pragma once

#include "App/TransitionScreen.h"

namespace vorlane {

// The curtain in front of a scene that is being set up. The scene begins when the curtain does to open.
class ReadyScreen : public TransitionScreen {
public:
    static ReadyScreen* create(int kind, int stageId);  // kind 2: a puzzle, 0: any other scene

protected:
    void _playOpenAnimation() override;

private:
    ReadyScreen(int kind, int stageId);
    bool _leadsToFirstScene() const;

    const int _stageId;
};

}  // namespace vorlane
