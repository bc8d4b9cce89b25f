/*
 * A popup for one node that differs from its siblings by a sheet of its own, held as a member for
 * the popup's whole life.
 */
#pragma once

#include "Popups/Rewards/UnlockPopup.h"
#include "Widget/LoadedSheet.h"

namespace vorlane {

// Announces somebody who may be the killer.
class NewSuspectPopup : public UnlockPopup {
public:
    static NewSuspectPopup* create(Node* node);

    std::string getName() const override { return "NewSuspectPopup"; }
    void buildContent() override;

private:
    using UnlockPopup::UnlockPopup;

    const LoadedSheet _sheet{"data/app/ui/popup/newsuspect/newsuspect_popup.plist"};
};

}  // namespace vorlane
