/*
 * Declares a popup made through create, with one callback for a yes and none for a no.
 */
#pragma once

#include <functional>

#include "Popup/ComposedPopup.h"

namespace vorlane {

class AvatarItem;

// Asks before coins are spent on an avatar item.
class BuyConfirmPopup : public ComposedPopup {
public:
    static BuyConfirmPopup* create(AvatarItem* item, std::function<void()> onConfirmed);

    std::string getName() const override { return "BuyConfirmPopup"; }
    void buildContent() override;
    void onButtonClicked(CCObject* sender, unsigned event) override;  // yes

private:
    BuyConfirmPopup(AvatarItem* item, std::function<void()> onConfirmed);
    ControlButton* _createButton(const char* textKey, int color, CCControlSelector selector);
    void _onCancel(CCObject* sender, unsigned event) { close(); }

    // Holds a reference, as buildContent reads the item's id and price after the constructor has
    // returned.
    RefPtr<AvatarItem> _item;
    // Null once a yes has been passed on.
    std::function<void()> _onConfirmed;
};

}  // namespace vorlane
