/*
 * Fills the common shop with coins for sale: the list puts the products of group 1 on the shelves,
 * and the gauge shows how many coins the player has.
 */
#include "Popups/Shop/CoinShopPopup.h"

#include "Player/Player.h"
#include "Popups/Shop/ShopPopupList.h"
#include "Text/TextManager.h"
#include "Util/utilsText.h"

namespace vorlane {

namespace {

constexpr int kHeight = 1250;
constexpr int kCoinProducts = 1;

class CoinShopList : public ShopPopupList {
public:
    explicit CoinShopList(ShopPopup* shop) : ShopPopupList(shop, kCoinProducts) {}

protected:
    // Four cards make a row: the fourth starts at 70 + 3 * (434 + 35) = 1477 and ends at 1911,
    // just inside the right edge at 1914.
    void buildItems() override { addProducts({434, 816}); }
};

}  // namespace

CoinShopPopup* CoinShopPopup::create() { return autoreleased(new CoinShopPopup); }

CoinShopPopup::CoinShopPopup() : ShopPopup("data/app/ui/popup/shop/coin_shop", kHeight, "shop_coin_icon") {}

void CoinShopPopup::buildContent() {
    addShelves(new CoinShopList(this));
    addRoom();
    addKeeper(TextManager::getText("CoinShopTitle"), TextManager::getText("CoinShopHint"));
    addGauge();
}

std::string CoinShopPopup::getGaugeText() const { return utils::formatNumber(std::to_string(Player::getInstance()->getCoins())); }

}  // namespace vorlane
