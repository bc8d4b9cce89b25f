#pragma once

#include <string>

#include "Popups/Shop/ShopPopupList.h"
#include "Widget/LoadedSheet.h"

namespace vorlane {

class FoodShopPopup;

// Food that helps for days, over the whole width of the food shop: the pizza, breakfast, and today's breakfast for who has bought it.
class FoodBonusBanner : public ShopPopupListItem {
public:
    // Those that concern the player now; they take part in the list like its other cards.
    static std::vector<FoodBonusBanner*> createAll(FoodShopPopup* shop);

    bool build() override;
    void onBuyClicked() override;

private:
    enum Kind { kPizza, kBreakfast, kTodaysBreakfast };

    FoodBonusBanner(Kind kind, FoodShopPopup* shop);
    std::string _describe() const;
    void _addTexts(const std::string& title, const std::string& description);

    const LoadedSheet _sheet{"data/app/ui/popup/foodShop/foodBonusBanner.plist"};
    const Kind _kind;
    FoodShopPopup* _shop;
};

}  // namespace vorlane
