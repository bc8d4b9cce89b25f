#pragma once

#include "Popups/Shop/ShopPopup.h"

namespace vorlane {

// Where hungry detectives go: the player's own food can be eaten, and energy be bought. Opens when the energy is too low for a scene.
class FoodShopPopup : public ShopPopup {
public:
    static FoodShopPopup* create();
    std::string getName() const override { return "FoodShopPopup"; }

    void eat(const std::string& food, CCNode* card);  // "food_0" to "food_2", which the player has

protected:
    void buildContent() override;
    std::string getCounterText() const override;

private:
    FoodShopPopup();
};

}  // namespace vorlane
