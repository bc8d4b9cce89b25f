#pragma once

#include <vector>

#include "Managers/Rewards/RewardItemData.h"
#include "Popup/ComposedPopup.h"
#include "Widget/LoadedSheet.h"

namespace vorlane {

// Shows avatar items that a ring has unlocked together, worn by one figure.
class NewAvatarOutfitPopup : public ComposedPopup {
public:
    static NewAvatarOutfitPopup* create(const std::vector<RewardItemData>& rewards);  // null when none of them is an item

    std::string getName() const override { return "NewAvatarOutfitPopup"; }
    void buildContent() override;
    void onContentLaidOut() override;

private:
    NewAvatarOutfitPopup(std::vector<int> ids, int price);

    const LoadedSheet _sheet{"data/app/ui/popup/newavataritem/newavataritem_popup.plist"};
    const std::vector<int> _ids;
    const int _price;
};

}  // namespace vorlane
