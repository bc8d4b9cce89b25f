/*
 * Sells the product "no_ads": a click starts the purchase with the popup as delegate, and the
 * result either closes it or gives the buttons back. The caller hears the outcome when the closing
 * animation is done, not when the purchase ends.
 */
#include "Popups/Shop/BuyNoAdsPopup.h"

#include "Text/TextManager.h"
#include "Widget/ControlButton.h"

namespace vorlane {

namespace {

constexpr const char* kProduct = "no_ads";

}  // namespace

void BuyNoAdsPopup::show(const Callback& callback) {
    auto* popup = autoreleased(new BuyNoAdsPopup(callback));
    popup->open();
}

BuyNoAdsPopup::~BuyNoAdsPopup() {
    // Destroyed between click and result, the popup clears the busy state itself; after a result
    // _isBuying is false.
    if (_isBuying) PurchaseManager::getInstance()->setBusy(false);
}

void BuyNoAdsPopup::buildContent() {
    addTitle(TextManager::getText("NoAdsTitle"));
    getTitle()->fitToWidth({900, 9999});
    addIllustration(720, 400, 20);
    getIllustration()->setPicture("noads_picture");
    addDescription(TextManager::getText("NoAdsDescription"), 1000, 30);
    const std::string price = PurchaseManager::getInstance()->getProduct(kProduct).price;
    const std::string title = price.empty() ? TextManager::getText("ItemBuyButton") : price;
    addButtons(ControlButton::createColoredWithTitle(title, kButtonGold, {480, 150}, this, &BuyNoAdsPopup::onButtonClicked), 0);
}

void BuyNoAdsPopup::onButtonClicked(CCObject* sender, unsigned event) {
    _isBuying = true;
    disableButtons();
    PurchaseManager::getInstance()->purchase(kProduct, this);
}

void BuyNoAdsPopup::onPurchaseResult(bool success) {
    _isBuying = false;
    enableButtons();
    _isBought = success;
    if (success) close();
}

void BuyNoAdsPopup::onCloseAnimationDone() {
    // Keeps the popup alive if the base call drops the last reference, as _callback and _isBought
    // are read after it.
    const RefPtr<BuyNoAdsPopup> self = this;
    ComposedPopup::onCloseAnimationDone();
    if (_callback) _callback(_isBought);
}

}  // namespace vorlane
