/*
 * Plays the purchase flow with a product file of two entries, where a tap on an overlay button
 * gives the user's answer. Transactions reach the observer that the fixture sets and gather in
 * told. takeTold() turns them into "id:state" text and empties the list, so an expectation covers
 * just what came since the last take. Deliveries need os::makeLaterCalls().
 */
#include "services/Store.h"

#include "support/OverlayTap.h"
#include "support/TemporaryFolders.h"
#include "system/Threads.h"

namespace {

struct StoreTest : testing::Test {
    StoreTest() {
        Canvas::open();
        folders.ship("store_products.json", R"([{"id": "coins", "price": "50 crumbs", "currency": "crumbs", "price_float": 50},
                                                {"id": "season", "price": "100 crumbs", "currency": "crumbs", "price_float": 100, "lasts": true}])");
        observe();
    }
    // The observer holds a pointer to this fixture, so it must go before the fixture does.
    ~StoreTest() override { sdk::Store::setObserver(nullptr); }

    // As the game does at each start.
    void observe() {
        sdk::Store::setObserver([this](const sdk::Transaction& transaction) { told.push_back(transaction); });
        os::makeLaterCalls();
    }
    void buy(const std::string& id, const std::string& button) {
        sdk::Store::purchase(id);
        overlay::tap(button);
        // Two rounds, since a call queued while the first round runs waits for the second.
        os::makeLaterCalls();
        os::makeLaterCalls();
    }
    std::string takeTold() {
        std::string text;
        for (const sdk::Transaction& transaction : std::exchange(told, {})) {
            text += transaction.productId + ":" + std::to_string(transaction.state) + " ";
        }
        return text;
    }

    const TemporaryFolders folders;
    std::vector<sdk::Transaction> told;
};

}  // namespace

TEST_F(StoreTest, AsksBeforeItDeliversAndTakesNoForAnAnswer) {
    buy("coins", "Cancel");
    EXPECT_EQ("coins:1 ", takeTold());
    buy("coins", "Buy");
    EXPECT_EQ("coins:0 ", takeTold());
}

TEST_F(StoreTest, DeliversAgainUntilThePurchaseIsFinished) {
    buy("coins", "Buy");
    // A copy, because observe() appends to told and may move its elements.
    const sdk::Transaction purchase = told.front();
    observe();
    // told was not emptied after buy(), so the first entry is the original delivery and the second
    // comes from the new observer.
    EXPECT_EQ("coins:0 coins:0 ", takeTold());
    sdk::Store::finish(purchase);
    observe();
    EXPECT_EQ("", takeTold());
}

TEST_F(StoreTest, RestoresOnlyWhatLasts) {
    for (const char* id : {"coins", "season"}) {
        buy(id, "Buy");
        sdk::Store::finish(told.back());
    }
    // Drops the purchases' own transactions, leaving just what the restore reports.
    takeTold();
    bool ended = false;
    sdk::Store::restore([&](bool success) { ended = success; });
    os::makeLaterCalls();
    EXPECT_EQ("season:2 ", takeTold());
    EXPECT_TRUE(ended);
}

TEST_F(StoreTest, KnowsTheProductsOfItsFile) {
    std::vector<sdk::Product> products;
    sdk::Store::requestProducts({"coins", "unknown"}, [&](const auto& found) { products = found; });
    EXPECT_TRUE(products.empty());
    os::makeLaterCalls();
    ASSERT_EQ(1u, products.size());
    EXPECT_EQ("50 crumbs", products[0].price);
    EXPECT_FLOAT_EQ(50, products[0].priceValue);
}
