#pragma once

#include "Popups/Shop/ShopPopup.h"
#include "Popups/Shop/ShopPopupList.h"

namespace vorlane {

// Where hungry detectives go: the player's own food can be eaten, and energy be bought. Opens when the energy is too low for a scene.
class FoodShopPopup : public ShopPopup {
public:
    static FoodShopPopup* create();
    std::string getName() const override { return "FoodShopPopup"; }

    void eat(const std::string& food, CCNode* card);  // "food_0" to "food_2", which the player has
    void takeBreakfast(CCNode* card);                 // today's
    void onPurchaseFinished(bool success) override;

protected:
    void buildContent() override;
    std::string getGaugeText() const override;

private:
    FoodShopPopup();
    void _refresh() { getList()->refresh(); }  // there is other food now
};

}  // namespace vorlane
