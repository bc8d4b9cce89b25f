#pragma once

#include <functional>

#include "Popups/Social/PostPopup.h"

namespace vorlane {

// Invites the next neighbour to the team. For players whose team isn't complete.
class RecruitPopup : public PostPopup {
public:
    static RecruitPopup* create();
    void setOnSent(const std::function<void()>& goOn) { _goOn = goOn; }  // once the neighbour has joined

    std::string getName() const override { return "RecruitPopup"; }
    void buildContent() override;

private:
    RecruitPopup() = default;
    void _onInvite();

    std::function<void()> _goOn;
};

}  // namespace vorlane
