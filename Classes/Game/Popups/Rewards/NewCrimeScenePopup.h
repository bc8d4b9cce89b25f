#pragma once

#include "Popups/Rewards/UnlockPopup.h"

namespace vorlane {

// Announces a scene that can be played from now on.
class NewCrimeScenePopup : public UnlockPopup {
public:
    static NewCrimeScenePopup* create(Node* node);

    std::string getName() const override { return "NewCrimeScenePopup"; }
    void buildContent() override;

private:
    using UnlockPopup::UnlockPopup;
};

}  // namespace vorlane
