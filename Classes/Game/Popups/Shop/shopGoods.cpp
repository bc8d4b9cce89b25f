#include "Popups/Shop/shopGoods.h"

#include "Content/FlashVars.h"
#include "Managers/Shop/PurchaseManager.h"
#include "Text/TextManager.h"
#include "Util/utils.h"
#include "cocos2d/cocos2d.h"

namespace vorlane::shopGoods {

namespace {

std::string describe(const std::string& id, int quantity) {
    const std::string number = utils::formatNumber(std::to_string(quantity));
    if (id == "coins") return TextManager::getTextWithArgs("ShopCoins", {number});
    if (id == "energy") return TextManager::getTextWithArgs("ShopEnergy", {number});
    const std::string name = FlashVars::getFoodName(id);
    return name.empty() ? "" : TextManager::getTextWithArgs("ShopFood", {TextManager::getText(name), number});
}

}  // namespace

std::string getPicture(const ProductInfo& product) {
    const std::string own = "shop_" + product.id;
    if (CCSpriteFrameCache::sharedSpriteFrameCache()->spriteFrameByName(own)) return own;
    const std::string id = utils::getStringForKey(static_cast<CCDictionary*>(utils::getObjectAtIndex(product.items, 0)), "id");
    return "shop_" + id + (id.find('_') == std::string::npos ? "_1" : "");  // the smallest heap of it
}

std::string getText(const ProductInfo& product) {
    std::vector<std::string> lines;
    for (auto* item : product.items->as<CCDictionary>()) {
        lines.push_back(describe(utils::getStringForKey(item, "id"), utils::getIntForKey(item, "quantity")));
    }
    return utils::join(lines, "\n");
}

}  // namespace vorlane::shopGoods
