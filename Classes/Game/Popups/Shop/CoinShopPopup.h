#pragma once

#include "Popups/Shop/ShopPopup.h"

namespace vorlane {

// The Owl Bank: it sells coins. Opens also where the player has too few of them.
class CoinShopPopup : public ShopPopup {
public:
    static CoinShopPopup* create();
    std::string getName() const override { return "CoinShopPopup"; }

protected:
    void buildContent() override;
    std::string getGaugeText() const override;

private:
    CoinShopPopup();
};

}  // namespace vorlane
