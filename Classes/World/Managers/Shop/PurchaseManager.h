#pragma once

#include <string>
#include <vector>

#include "cocos2d/base/CCArray.h"
#include "vorlane.h"

namespace sdk {
struct Transaction;
}

namespace vorlane {

struct RPCResponse;

// What the shop sells. Empty for an unknown product.
struct ProductInfo {
    std::string id;
    std::string price;     // as the store writes it; "" when it gave none
    std::string currency;  // its code
    float priceNumber = 0;
    int discount = 0;       // percent
    int group = 0;          // the page of the shop
    RefPtr<CCArray> items;  // the goods: {"id", "quantity"}
    bool isPopular = false, isBest = false;
    bool isFromServer = false;  // newer than the shipped one
};

// Both are told in a later frame. Whoever may go before that takes himself back with setBusy(false).
class PurchaseRequestDelegate {
public:
    virtual ~PurchaseRequestDelegate() = default;
    virtual void onPurchaseResult(bool success) = 0;
    virtual bool isStillWanted() const { return true; }  // asked before it is paid: it may have come by itself meanwhile
};

class RestorePurchasesRequestDelegate {
public:
    virtual ~RestorePurchasesRequestDelegate() = default;
    virtual void onRestoreFinished() = 0;
};

// Sells the shop's products, and keeps a journal of what was bought until the game server knows of it.
class PurchaseManager {
public:
    static PurchaseManager* getInstance();

    void init();  // reads the catalogue and the journal

    // --- the catalogue
    void loadCatalogue();  // as shipped, with what the game server changed and the prices that the store gave last
    void saveCatalogue() const;
    void requestCatalogueUpdate();                      // asks the game server for newer products
    void requestProducts();                             // asks the store for its prices
    int findProductIndex(const std::string& id) const;  // -1: none. "pet_24" finds "pet_24_1"
    ProductInfo getProduct(const std::string& id) const;
    std::vector<ProductInfo> getProductsOfGroup(int group) const;

    // --- buying. Delegates may be null
    void purchase(const std::string& id, PurchaseRequestDelegate* delegate);  // one at a time; another one fails
    void setBusy(bool busy);                                                  // false also forgets all delegates
    bool isBusy() const { return _busy; }
    bool restore(RestorePurchasesRequestDelegate* delegate);  // what was bought for good; false while it is under way
    void deliverPendingPurchases();                           // what was paid, but not handed over before the program ended

    // --- the journal
    CCArray* getPendingPurchases() const { return _journal; }
    void clearPurchases(CCArray* sent);

private:
    PurchaseManager() = default;
    void _putProduct(const ProductInfo& product);
    void _onCatalogue(const std::vector<RPCResponse>& responses);
    void _setPrice(const std::string& id, const std::string& price, const std::string& currency, float number);
    void _refuse(PurchaseRequestDelegate* delegate);
    void _onTransaction(const sdk::Transaction& transaction);
    bool _deliver(const ProductInfo& product, const sdk::Transaction& transaction);
    void _endPurchase(const std::string& productId, bool success);
    void _addToJournal(const sdk::Transaction& transaction);
    bool _saveJournal() const;

    std::vector<ProductInfo> _catalogue;
    RefPtr<CCArray> _journal = CCArray::create();

    bool _isAskingServer = false;

    bool _busy = false, _restoring = false;
    std::string _productId;  // the one that is being bought
    PurchaseRequestDelegate* _delegate = nullptr;
    std::vector<PurchaseRequestDelegate*> _refused;  // have to be told yet
    RestorePurchasesRequestDelegate* _restoreDelegate = nullptr;
};

}  // namespace vorlane
