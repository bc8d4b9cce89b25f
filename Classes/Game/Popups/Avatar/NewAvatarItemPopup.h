#pragma once

#include "Managers/Rewards/RewardItemData.h"
#include "Popup/ComposedPopup.h"
#include "Widget/LoadedSheet.h"

namespace vorlane {

class AvatarItem;

// Shows an avatar item that has been unlocked, with its price in the shop.
class NewAvatarItemPopup : public ComposedPopup {
public:
    static NewAvatarItemPopup* create(const RewardItemData& reward);  // null when there is no such item

    std::string getName() const override { return "NewAvatarItemPopup"; }
    void buildContent() override;
    void onContentLaidOut() override;

private:
    explicit NewAvatarItemPopup(AvatarItem* item);

    const LoadedSheet _sheet{"data/app/ui/popup/newavataritem/newavataritem_popup.plist"};
    RefPtr<AvatarItem> _item;
};

}  // namespace vorlane
