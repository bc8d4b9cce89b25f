/*
 * Sells products from a JSON shelf and keeps the purchases in a record file. A yes in the alert
 * makes deliver() store an unfinished record before the observer hears of it, so a purchase
 * outlives a program that stops in between. finish() then drops the record, or marks it if the
 * product lasts. setObserver() tells of unfinished purchases again, and restore() of finished
 * ones.
 */
#include "services/Store.h"

#include <algorithm>
#include <optional>
#include <utility>

#include "cocos2d/files/CCFileUtils.h"
#include "json/CCJSONObject.h"
#include "system/Alert.h"
#include "system/Device.h"
#include "system/RecordFile.h"
#include "system/Threads.h"

using namespace cocos2d;

namespace sdk {

namespace {

constexpr const char* kProductFile = "store_products.json";
constexpr const char* kPurchaseFile = "store_purchases.plist";  // unfinished ones, and finished ones that last

// These go into Transaction::state as plain numbers, so their order must match the one told there.
enum State { kPurchased, kFailed, kRestored };

struct ShelfItem {
    Product product;
    bool lasts;  // bought once, for good
};

std::function<void(const Transaction&)> observer;

// A missing or unreadable file gives an empty shelf, and an entry that is no object is skipped.
// Missing fields become "", 0 or false.
std::vector<ShelfItem> readShelf() {
    std::vector<ShelfItem> shelf;
    CCFileUtils* files = CCFileUtils::sharedFileUtils();
    const CCJSONArray* list = files->isFileExist(kProductFile) ? CCJSONArray::create(files->getFileData(kProductFile)) : nullptr;
    for (int i = 0; list && i < list->count(); ++i) {
        if (const CCJSONObject* item = list->getObject(i)) {
            shelf.push_back({{item->getString("id"), item->getString("price"), item->getString("currency"), item->getFloat("price_float")},
                             item->getBool("lasts")});
        }
    }
    return shelf;
}

std::optional<ShelfItem> findOnShelf(const std::string& productId) {
    for (const ShelfItem& item : readShelf()) {
        if (item.product.id == productId) return item;
    }
    return std::nullopt;
}

// The observer is looked up when the call runs, so one set meanwhile gets the transaction, and
// with none it is dropped here.
void tell(const Transaction& transaction) {
    os::callLater([=] {
        if (observer) observer(transaction);
    });
}

// Tells the observer of all purchases that are finished, or of all that are not.
void tellOfPurchases(bool finished, State state) {
    for (os::Record& purchase : os::readRecords(kPurchaseFile)) {
        // A mark other than "yes" counts as unfinished.
        if ((purchase["finished"] == "yes") == finished) tell({purchase["id"], purchase["product"], state});
    }
}

void deliver(const std::string& productId) {
    const Transaction transaction{std::to_string(os::getTimeMillis()), productId, kPurchased};
    std::vector<os::Record> purchases = os::readRecords(kPurchaseFile);
    purchases.push_back({{"id", transaction.id}, {"product", productId}, {"finished", "no"}});
    os::writeRecords(kPurchaseFile, purchases);
    tell(transaction);
}

}  // namespace

// The answer follows the order of the shelf, not of the ids, and leaves out ids that are not on
// it.
void Store::requestProducts(const std::vector<std::string>& ids, std::function<void(const std::vector<Product>&)> answer) {
    std::vector<Product> products;
    for (const ShelfItem& item : readShelf()) {
        if (std::find(ids.begin(), ids.end(), item.product.id) != ids.end()) products.push_back(item.product);
    }
    os::callLater([=] { answer(products); });
}

void Store::setObserver(std::function<void(const Transaction&)> newObserver) {
    observer = std::move(newObserver);
    if (observer) tellOfPurchases(false, kPurchased);
}

void Store::purchase(const std::string& productId, std::function<bool()> isWanted) {
    const std::optional<ShelfItem> item = findOnShelf(productId);
    // A price of 0.99 asks "Buy for 0.99?"; a product without a price, or not on the shelf, gets
    // the plain question.
    const std::string title = item && !item->product.price.empty() ? "Buy for " + item->product.price + "?" : "Buy this?";
    const auto answer = [=](int button) {
        // Button 0 is "Buy". isWanted is asked after the click, since the wish may have passed
        // while the alert was open.
        if (button == 0 && (!isWanted || isWanted())) {
            deliver(productId);
        } else {
            // The id is empty because no record was made, so finish() finds nothing to change for
            // a failed purchase.
            tell({"", productId, kFailed});
        }
    };
    os::showAlert(title, "Nothing is charged: crumbs are free in this town.", {"Buy", "Cancel"}, 0, answer, 1);
}

void Store::finish(const Transaction& transaction) {
    std::vector<os::Record> purchases = os::readRecords(kPurchaseFile);
    const auto purchase = std::find_if(purchases.begin(), purchases.end(), [&](os::Record& record) { return record["id"] == transaction.id; });
    // A second call for the same transaction, or one for a restored purchase, ends here without
    // writing.
    if (purchase == purchases.end() || (*purchase)["finished"] == "yes") return;
    const std::optional<ShelfItem> item = findOnShelf(transaction.productId);
    // A product that has left the shelf counts as not lasting, and its record is erased.
    if (item && item->lasts) {
        (*purchase)["finished"] = "yes";
    } else {
        purchases.erase(purchase);
    }
    os::writeRecords(kPurchaseFile, purchases);
}

void Store::restore(std::function<void(bool)> end) {
    tellOfPurchases(true, kRestored);
    // Queued after the restored purchases, and also when there were none.
    os::callLater([=] { end(true); });
}

}  // namespace sdk
