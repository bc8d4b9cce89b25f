#pragma once

#include "cocos2d/base/CCArray.h"
#include "vorlane.h"

namespace vorlane {

// Sells the shop's products, and keeps a journal of what was bought until the game server knows of it.
class PurchaseManager {
public:
    static PurchaseManager* getInstance() {
        static auto* manager = new PurchaseManager;
        return manager;
    }

    CCArray* getPendingPurchases() const { return _journal; }
    void clearPurchases(CCArray* sent) {
        for (CCObject* purchase : *sent) _journal->removeObject(purchase);
    }

private:
    PurchaseManager() = default;

    const RefPtr<CCArray> _journal = CCArray::create();
};

}  // namespace vorlane
