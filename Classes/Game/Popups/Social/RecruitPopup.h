#pragma once

#include "Popups/Social/PostPopup.h"

namespace vorlane {

// Invites the next neighbour to the team. For players whose team isn't complete.
class RecruitPopup : public PostPopup {
public:
    static RecruitPopup* create();

    std::string getName() const override { return "RecruitPopup"; }
    void buildContent() override;

private:
    RecruitPopup() = default;
    void onSent() override;
    void _onInvite();
};

}  // namespace vorlane
