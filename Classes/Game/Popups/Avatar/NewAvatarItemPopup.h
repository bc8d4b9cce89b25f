#pragma once

#include "Managers/Rewards/RewardItemData.h"
#include "Popup/ComposedPopup.h"
#include "Widget/LoadedSheet.h"

namespace vorlane {

class AvatarItem;

// Shows an avatar item that has been unlocked, with its price in the shop.
class NewAvatarItemPopup : public ComposedPopup {
public:
    // Null when there is no such item. One that is known from the first play of the case has no price.
    static NewAvatarItemPopup* create(const RewardItemData& reward, bool isKnown = false);

    std::string getName() const override { return "NewAvatarItemPopup"; }
    void buildContent() override;
    void onContentLaidOut() override;

private:
    NewAvatarItemPopup(AvatarItem* item, bool isKnown);

    const LoadedSheet _sheet{"data/app/ui/popup/newavataritem/newavataritem_popup.plist"};
    RefPtr<AvatarItem> _item;
    const bool _isKnown;
};

}  // namespace vorlane
