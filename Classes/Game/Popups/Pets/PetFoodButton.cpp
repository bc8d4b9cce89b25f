/*
 * Shows one food with its gain in loyalty and a button that differs by kind, and reports the
 * outcome to a delegate. A timed food is reported as chosen at once. A video or a purchase is
 * first reported as pending; the callbacks of the ad or the store later turn that into chosen or
 * refused. Feeding the pet is not done here.
 */
#include "Popups/Pets/PetFoodButton.h"

#include <utility>

#include "Font/Textfield.h"
#include "Managers/Pets/PetData.h"
#include "Managers/Pets/PetManager.h"
#include "Managers/Shop/AdsConfig.h"
#include "Sound/SoundManager.h"
#include "Text/TextManager.h"
#include "Util/utils.h"
#include "Widget/ControlButton.h"
#include "Widget/parts.h"
#include "cocos2d/base/CCDictionary.h"
#include "cocos2d/nodes/CCSprite.h"

namespace vorlane {

namespace {

constexpr int kVideoFood = 1, kBoughtLoyalty = 20;
constexpr char kProduct[] = "ham_20";

PetFoodButton::Kind getKindOf(int foodId, CCDictionary* food) {
    // A cash entry decides before the number does, so even the video's food would count as bought
    // with one.
    if (food && food->objectForKey("cash")) return PetFoodButton::Bought;
    return foodId == kVideoFood ? PetFoodButton::Video : PetFoodButton::Timed;
}

}  // namespace

PetFoodButton* PetFoodButton::create(int foodId, CCDictionary* food, const PetDataItem* pet, Delegate* delegate) {
    auto* button = autoreleased(new PetFoodButton(foodId, food, pet, delegate));
    button->_build();
    return button;
}

PetFoodButton::PetFoodButton(int foodId, CCDictionary* food, const PetDataItem* pet, Delegate* delegate)
    : _foodId(foodId),
      _kind(getKindOf(foodId, food)),
      _loyalty(_kind == Bought ? kBoughtLoyalty : utils::getIntForKey(food, "loyalty")),
      _time(_kind == Timed ? utils::getIntForKey(food, "time") : 0),
      _pet(pet),
      _delegate(delegate) {}

PetFoodButton::~PetFoodButton() {
    // If the button goes while a purchase is open, the manager must not stay marked as busy on its
    // behalf.
    if (_isBuying) PurchaseManager::getInstance()->setBusy(false);
}

void PetFoodButton::_build() {
    addSprite(this, "pethouse_food" + std::to_string(_foodId), {-74, 56});
    addSprite(this, "pethouse_heart", {14, 34});
    addLabel(this, "+" + std::to_string(_loyalty), TextStyle(52), TextStroke(5), {84, 34}, {90, 60});
    _button = ControlButton::createColoredWithTitle(_getPriceText(), _kind == Timed ? kButtonGreen : kButtonGold, {290, 112}, this,
                                                    &PetFoodButton::_onPressed);
    _button->setTouchPriority(-128);
    _button->setPositionY(-100);
    addChild(_button);
    refresh();
}

std::string PetFoodButton::_getPriceText() const {
    if (_kind == Timed) return utils::formatShortDuration(_time);
    if (_kind == Video) return TextManager::getText("PetHouseVideoAdButton");
    const std::string price = PurchaseManager::getInstance()->getProduct(kProduct).price;
    return price.empty() ? TextManager::getText("ItemBuyButton") : price;
}

void PetFoodButton::refresh() {
    const auto canWatch = [this] {
        return AdsConfig::getInstance()->canShowRewardedVideo(getRewardedVideoKind()) && VideoAdHelper::getInstance()->areVideoAdsAvailable();
    };
    // A bought food can be pressed even when the pet has been fed. A timed one needs an unfed pet,
    // and a video must be both allowed by the configuration and available.
    _button->setEnabled(_kind == Bought || (_kind == Timed ? !_pet->isFed() : canWatch()));
}

void PetFoodButton::_onPressed() {
    if (_kind == Timed) return _delegate->onFoodChosen(this);
    // The delegate is told before the request starts, so pending comes ahead of any result, even
    // an immediate one. The served pet is likewise set before the purchase.
    _delegate->onFoodPending();
    if (_kind == Video) return watchVideoAd();
    _isBuying = true;
    PetManager::getInstance()->setServedPet(_pet->getId());
    PurchaseManager::getInstance()->purchase(kProduct, this);
}

void PetFoodButton::onPurchaseResult(bool success) {
    _isBuying = false;
    if (success) _delegate->onFoodChosen(this);
    else _delegate->onFoodRefused();
}

void PetFoodButton::onVideoAdRewarded() {
    _isRewarded = true;
    _delegate->onFoodChosen(this);
}

void PetFoodButton::onVideoAdClosed() {
    SoundManager::getInstance()->playMainMusic(true);
    // A reward before the closing has already been reported, so only a video without one is
    // refused. The exchange also clears the flag for the next video.
    if (!std::exchange(_isRewarded, false)) _delegate->onFoodRefused();
}

}  // namespace vorlane
