#pragma once

#include "Managers/Rewards/RewardItemData.h"
#include "Popup/ComposedPopup.h"
#include "Popups/Rewards/prizes.h"
#include "Widget/LoadedSheet.h"

namespace vorlane {

// Shows a reward that the player has got. It gives nothing itself.
class SQRewardPopup : public ComposedPopup {
public:
    // Avatar items have a popup of their own. Null: nothing to show.
    static Popup* create(const RewardItemData& reward);

    std::string getName() const override { return "SQRewardPopup"; }
    void buildContent() override;

private:
    explicit SQRewardPopup(const RewardItemData& reward);

    const LoadedSheet _sheet{kPrizeSheet};
    const RewardItemData _reward;
};

}  // namespace vorlane
