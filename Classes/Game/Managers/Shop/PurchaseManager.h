#pragma once

#include <string>

#include "cocos2d/base/CCArray.h"
#include "vorlane.h"

namespace vorlane {

// What the shop sells. Empty for an unknown product.
struct ProductInfo {
    std::string id;
    std::string price;     // as the store writes it; "" when it gave none
    std::string currency;  // its code
    float priceNumber = 0;
    int discount = 0;  // percent
};

// Sells the shop's products, and keeps a journal of what was bought until the game server knows of it.
class PurchaseManager {
public:
    static PurchaseManager* getInstance() {
        static auto* manager = new PurchaseManager;
        return manager;
    }

    int findProductIndex(const std::string& id) const { return -1; }  // in the catalogue; -1: none
    ProductInfo getProduct(const std::string& id) const { return {}; }

    CCArray* getPendingPurchases() const { return _journal; }
    void clearPurchases(CCArray* sent) {
        for (CCObject* purchase : *sent) _journal->removeObject(purchase);
    }

private:
    PurchaseManager() = default;

    const RefPtr<CCArray> _journal = CCArray::create();
};

}  // namespace vorlane
