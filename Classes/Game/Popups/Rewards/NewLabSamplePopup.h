/*
 * A popup for one node that sets only name and content; UnlockPopup supplies the constructors and
 * the building steps.
 */
#pragma once

#include "Popups/Rewards/UnlockPopup.h"

namespace vorlane {

// Announces something for the laboratory.
class NewLabSamplePopup : public UnlockPopup {
public:
    static NewLabSamplePopup* create(Node* node);

    std::string getName() const override { return "NewLabSamplePopup"; }
    void buildContent() override;

private:
    using UnlockPopup::UnlockPopup;
};

}  // namespace vorlane
