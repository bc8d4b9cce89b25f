#pragma once

#include "Popup/ComposedPopup.h"
#include "Widget/LoadedSheet.h"

namespace vorlane {

// Invites friends who don't play yet. For players without teammates.
class RecruitPopup : public ComposedPopup {
public:
    static RecruitPopup* create();

    std::string getName() const override { return "RecruitPopup"; }
    void buildContent() override;

private:
    RecruitPopup() : ComposedPopup(kBlue, 1300, kCloseButton | kTapOutside) {}
    void _onInvite();

    const LoadedSheet _sheet{"data/app/ui/popup/friends/friends_popup.plist"};
};

}  // namespace vorlane
