#pragma once

#include "Popups/Social/PostPopup.h"

namespace vorlane {

// Invites friends who don't play yet. For players without teammates.
class RecruitPopup : public PostPopup {
public:
    static RecruitPopup* create();

    std::string getName() const override { return "RecruitPopup"; }
    void buildContent() override;

private:
    RecruitPopup() = default;
    void _onInvite();
};

}  // namespace vorlane
