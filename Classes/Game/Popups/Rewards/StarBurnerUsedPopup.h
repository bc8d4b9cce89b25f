#pragma once

#include "Managers/Rewards/RewardItemData.h"
#include "Popup/ComposedPopup.h"
#include "Popups/Rewards/prizes.h"
#include "Widget/LoadedSheet.h"

namespace vorlane {

// Shows the prize that the player got for stars. Coins and energy fly to their counters before it closes.
class StarBurnerUsedPopup : public ComposedPopup {
public:
    static StarBurnerUsedPopup* create(const RewardItemData& prize);

    std::string getName() const override { return "StarBurnerUsedPopup"; }
    void buildContent() override;
    void close() override;

private:
    explicit StarBurnerUsedPopup(const RewardItemData& prize);
    bool _sendPrize();  // false when it has no counter

    const LoadedSheet _sheet{kPrizeSheet};
    const RewardItemData _prize;
    CCNode* _picture = nullptr;
    bool _isSent = false;
};

}  // namespace vorlane
