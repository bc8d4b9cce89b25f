/*
 * Declares a popup that is the delegate of its own purchase. The private constructor leaves show
 * as the way in, and the callback given there carries the outcome back.
 */
#pragma once

#include <functional>

#include "Managers/Shop/PurchaseManager.h"
#include "Popup/ComposedPopup.h"
#include "Widget/LoadedSheet.h"

namespace vorlane {

// Offers the game without advertisements between screens.
class BuyNoAdsPopup : public ComposedPopup, public PurchaseRequestDelegate {
public:
    using Callback = std::function<void(bool bought)>;

    static void show(const Callback& callback);  // told when it closes
    ~BuyNoAdsPopup() override;

    std::string getName() const override { return "BuyNoAdsPopup"; }
    void buildContent() override;
    void onButtonClicked(CCObject* sender, unsigned event) override;
    void onCloseAnimationDone() override;
    void onPurchaseResult(bool success) override;

private:
    explicit BuyNoAdsPopup(const Callback& callback) : ComposedPopup(kBlue, 1180, kCloseButton | kTapOutside), _callback(callback) {}

    const LoadedSheet _sheet{"data/app/ui/popup/noads/noads_popup.plist"};
    const Callback _callback;
    // _isBuying holds from click to result. _isBought stays false when the popup is closed without
    // buying, and the callback gets that value.
    bool _isBuying = false, _isBought = false;
};

}  // namespace vorlane
