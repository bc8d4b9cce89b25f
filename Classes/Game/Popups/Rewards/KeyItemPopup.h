#pragma once

#include "Popups/Rewards/UnlockPopup.h"
#include "Widget/LoadedSheet.h"

namespace vorlane {

// Tells the player, in the middle of a scene, that what was just found belongs to the case.
class KeyItemPopup : public UnlockPopup {
public:
    static KeyItemPopup* create(Node* node);

    std::string getName() const override { return "KeyItemPopup"; }
    void buildContent() override;

protected:
    void playOpenAnimation() override;

private:
    using UnlockPopup::UnlockPopup;

    const LoadedSheet _sheet{"data/app/ui/popup/newclue/newclue_popup.plist"};
};

}  // namespace vorlane
