/*
 * Works out how a product looks in a shop, from its id and its list of items: a sprite frame name
 * and a text.
 */
#include "Popups/Shop/shopGoods.h"

#include "Managers/Rewards/rewardKinds.h"
#include "Managers/Shop/PurchaseManager.h"
#include "Util/utils.h"
#include "cocos2d/cocos2d.h"

namespace vorlane::shopGoods {

std::string getPicture(const ProductInfo& product) {
    const std::string own = "shop_" + product.id;
    if (CCSpriteFrameCache::sharedSpriteFrameCache()->hasSpriteFrame(own)) return own;
    const std::string id = utils::getStringForKey(static_cast<CCDictionary*>(utils::getObjectAtIndex(product.items, 0)), "id");
    // An id without an underscore gets the suffix, one with an underscore stays as it is: "gem"
    // gives "shop_gem_1", "gem_3" gives "shop_gem_3".
    return "shop_" + id + (id.find('_') == std::string::npos ? "_1" : "");  // the smallest heap of it
}

std::string getText(const ProductInfo& product) {
    std::vector<std::string> lines;
    for (auto* item : product.items->only<CCDictionary>()) {
        lines.push_back(describeReward({utils::getStringForKey(item, "id"), utils::getIntForKey(item, "quantity")}));
    }
    return utils::join(lines, "\n");
}

}  // namespace vorlane::shopGoods
