#pragma once

#include "Screens/Stage/StageOutcome.h"
#include "Widget/Layer.h"

namespace vorlane {

class StageScreen;

class StageOverDelegate {
public:
    virtual ~StageOverDelegate() = default;
    virtual void onStageOverContinue() {}  // the player leaves the scene
};

// The end of a scene, laid over its screen: counts up what the play brought and pays it out.
class StageOverScreen : public SimpleLayer {
public:
    static StageOverScreen* create(StageScreen* stage, const StageOutcome& outcome);
    void setStageOverDelegate(StageOverDelegate* delegate) { _stageOverDelegate = delegate; }  // not held

private:
    StageOverScreen(StageScreen* stage, const StageOutcome& outcome);
    void _leave();

    StageScreen* const _stage;
    const StageOutcome _outcome;
    StageOverDelegate* _stageOverDelegate = nullptr;
};

}  // namespace vorlane
