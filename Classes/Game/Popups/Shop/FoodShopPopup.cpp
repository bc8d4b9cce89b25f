/*
 * Sells energy and lets the player eat food already owned. From top to bottom the list has the
 * bonus banners, the three foods, and the products of group 2. A click on a food goes from its
 * card to eat, which changes the player and then sends particles to the gauge; the card counts
 * anew after that. A successful purchase or a taken breakfast rebuilds the whole list, as the
 * banners that apply may have changed.
 */
#include "Popups/Shop/FoodShopPopup.h"

#include "Content/FlashVars.h"
#include "Font/Textfield.h"
#include "Managers/Rewards/FoodBonusManager.h"
#include "Managers/Rewards/TrophyManager.h"
#include "Managers/Rewards/rewardKinds.h"
#include "Player/Player.h"
#include "Popups/Shop/FoodBonusBanner.h"
#include "Text/TextManager.h"
#include "Util/utils.h"
#include "Widget/ControlButton.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

constexpr int kHeight = 1408;
constexpr int kEnergyProducts = 2;
constexpr const char* kFoods[] = {"food_0", "food_1", "food_2"};
constexpr const char* kDrink = kFoods[0];

// Some food of the player, with how much there is of it.
class FoodItem : public ShopPopupListItem {
public:
    // Food is not a product, so the base gets an empty one, and onBuyClicked is overridden to eat
    // instead of buying. Three cards fill a row: 70 + 3 * 590 + 2 * 35 = 1910, within 1914.
    FoodItem(const std::string& food, FoodShopPopup* shop) : ShopPopupListItem({}, shop, {590, 374}, kLow), _food(food), _shop(shop) {}

    bool build() override {
        const float x = getPlate().getMidX();
        const CCSize room(getPlate().size.width - 40, 80);
        addNiche();
        addPicture("shop_" + _food, {220, 230});
        addPlate();
        addLabel(this, TextManager::getText(FlashVars::getFoodName(_food)), TextStyle(64, kGold), TextStroke(4), {x, -60}, room);
        addLabel(this, "+" + describeReward({"energy", FlashVars::getFoodEnergyWon(_food)}), TextStyle(56), TextStroke(4), {x, -136}, room);
        _buildBadge();
        _eatButton = addButton(kButtonGreen, TextManager::getText(_food == kDrink ? "FoodShopDrink" : "FoodShopEat"));
        _eatButton->setDecides();
        // Uses both _count and _eatButton, so it comes after the badge and the button are made.
        _showCount();
        return true;
    }

    void onBuyClicked() override {
        _shop->eat(_food, this);
        _showCount();
    }

private:
    void _buildBadge() {
        const CCPoint place = getStand() + CCPoint(85, 20);
        addSprite(this, "shop_badge", place);
        _count = addLabel(this, "", TextStyle(48), TextStroke(3), place);
    }

    void _showCount() {
        const int count = Player::getInstance()->getInventoryItemCount(_food);
        _count->setString(std::to_string(count));
        _count->fitInto({66, 66});
        // With none left the card stays and its button is disabled.
        _eatButton->setEnabled(count > 0);
    }

    const std::string _food;
    FoodShopPopup* _shop;
    Textfield* _count = nullptr;
    ControlButton* _eatButton = nullptr;
};

class FoodShopList : public ShopPopupList {
public:
    explicit FoodShopList(FoodShopPopup* shop) : ShopPopupList(shop, kEnergyProducts), _shop(shop) {}

protected:
    void buildItems() override {
        for (FoodBonusBanner* banner : FoodBonusBanner::createAll(_shop)) addItem(banner);
        // Does nothing when there was no banner, so the foods then start at the top.
        beginRow();
        for (const char* food : kFoods) addItem(new FoodItem(food, _shop));
        beginRow();
        addProducts({590, 586});
    }

private:
    FoodShopPopup* _shop;
};

}  // namespace

FoodShopPopup* FoodShopPopup::create() { return autoreleased(new FoodShopPopup); }

FoodShopPopup::FoodShopPopup() : ShopPopup("data/app/ui/popup/shop/food_shop", kHeight, "shop_energy_icon") {}

void FoodShopPopup::buildContent() {
    addShelves(new FoodShopList(this));
    addRoom();
    addKeeper(TextManager::getText("FoodShopTitle"), TextManager::getText("FoodShopHint"));
    addGauge();
}

std::string FoodShopPopup::getGaugeText() const {
    return utils::formatNumber(std::to_string(Player::getInstance()->getEnergy())) + "/" + std::to_string(Player::getEnergyMax());
}

void FoodShopPopup::eat(const std::string& food, CCNode* card) {
    Player* player = Player::getInstance();
    if (player->getInventoryItemCount(food) <= 0) return;
    player->saveTogether([&] {
        player->addEnergy(FlashVars::getFoodEnergyWon(food), true, true);
        player->consumeInventoryItem(food);
        TrophyManager::getInstance()->onFoodEaten(food);
    });
    // Comes after the energy has changed: sendToGauge compares the text shown with the new one and
    // does nothing when they are equal.
    sendToGauge(card);
}

void FoodShopPopup::takeBreakfast(CCNode* card) {
    if (!FoodBonusManager::getInstance()->canClaimBreakfastNow()) return;
    FoodBonusManager::getInstance()->claimBreakfast();
    sendToGauge(card);
    // The refresh removes the very card and button whose click is still being handled.
    utils::callAfterDelay(this, &FoodShopPopup::_refresh, 0.1f);  // not while its button is at work
}

void FoodShopPopup::onPurchaseFinished(bool success) {
    // The base goes first, as it starts the flight from the bought card, which _refresh then takes
    // away.
    ShopPopup::onPurchaseFinished(success);
    if (success) _refresh();
}

}  // namespace vorlane
