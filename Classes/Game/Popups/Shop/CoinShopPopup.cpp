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
    explicit CoinShopList(ShopPopup* shop) : ShopPopupList(shop, kCoinProducts, kHeight - 285) {}

protected:
    void buildItems() override {
        for (const ProductInfo& product : PurchaseManager::getInstance()->getProductsOfGroup(getProductGroup())) {
            addItem(new ShopPopupListItem(product, getPopup(), {434, 920}));
        }
    }
};

}  // namespace

CoinShopPopup* CoinShopPopup::create() { return autoreleased(new CoinShopPopup); }

CoinShopPopup::CoinShopPopup() : ShopPopup("", kHeight, "shop_coin_icon") {}

void CoinShopPopup::buildContent() {
    addBackground();
    addHead(TextManager::getText("CoinShopTitle"), TextManager::getText("CoinShopHint"));
    addCounter();
    auto* list = new CoinShopList(this);
    list->refresh();
    setList(list);
    addDarkPanel();
}

std::string CoinShopPopup::getCounterText() const { return utils::formatNumber(std::to_string(Player::getInstance()->getCoins())); }

}  // namespace vorlane
