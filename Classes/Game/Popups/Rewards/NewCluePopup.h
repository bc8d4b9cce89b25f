/*
 * A popup for one node that chooses only its content; the node and the constructors come from
 * UnlockPopup.
 */
#pragma once

#include "Popups/Rewards/UnlockPopup.h"

namespace vorlane {

// Announces something to examine.
class NewCluePopup : public UnlockPopup {
public:
    static NewCluePopup* create(Node* node);

    std::string getName() const override { return "NewCluePopup"; }
    void buildContent() override;

private:
    using UnlockPopup::UnlockPopup;
};

}  // namespace vorlane
