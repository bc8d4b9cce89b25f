#pragma once

#include "Screens/Stage/StageScreen.h"

namespace vorlane {

// A hidden-object scene: the player looks around in a crowded picture and taps what the bottom bar asks for.
class HOScreen : public StageScreen {
public:
    static HOScreen* create(StageNode* stage, Teammate* partner);

    CCArray* getItems() const override { return _goals; }
    bool isHintUnavailable() const override;

protected:
    HOScreen(StageNode* stage, Teammate* partner, const std::string& mode);

private:
    RefPtr<CCArray> _goals;  // not yet found, in the order of the list
};

}  // namespace vorlane
