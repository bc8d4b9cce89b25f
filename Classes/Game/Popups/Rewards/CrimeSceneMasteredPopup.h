#pragma once

#include "Popups/Rewards/UnlockPopup.h"

namespace vorlane {

// Celebrates the fifth star of a scene, which costs less energy from now on.
class CrimeSceneMasteredPopup : public UnlockPopup {
public:
    static CrimeSceneMasteredPopup* create(Node* stage);

    std::string getName() const override { return "CrimeSceneMasteredPopup"; }
    void buildContent() override;

private:
    explicit CrimeSceneMasteredPopup(Node* stage) : UnlockPopup(stage, kReward) {}
    void _addDescription();
};

}  // namespace vorlane
