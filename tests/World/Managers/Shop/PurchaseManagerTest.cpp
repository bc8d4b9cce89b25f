/*
 * Plays whole purchases, from the request through the store's alert to the delivery and the
 * journal of pending purchases. The fixture is its own delegate and collects the results in told.
 * Calls that were put off run only in settle, so each step, such as a tap on a button, needs one
 * before its effect can be checked. Tests cut a purchase off by taking the store's observer away
 * and go on with startGame, which stands for the next run of the program.
 */
#include "Managers/Shop/PurchaseManager.h"

#include "Text/Language.h"
#include "Text/TextManager.h"
#include "World/GameTest.h"
#include "services/Store.h"
#include "support/LocalServer.h"
#include "support/OverlayTap.h"
#include "system/Alert.h"
#include "system/Threads.h"

using namespace vorlane;

namespace {

struct PurchaseManagerTest : GameTest, PurchaseRequestDelegate, RestorePurchasesRequestDelegate {
    PurchaseManagerTest() {
        Canvas::open();
        // The product marked as lasting is the one that can be restored later. The coins and
        // reports are used up, so a restore leaves them out.
        folders.ship("store_products.json", R"([{"id": "coins_1"}, {"id": "report_3"}, {"id": "no_ads", "lasts": true}])");
        folders.ship("data/content/default_product_info.json", R"([{"id": "coins_1", "item_list": [{"id": "coins", "quantity": 500}]},
                                                                   {"id": "report_3", "item_list": [{"id": "reports", "quantity": 3}]},
                                                                   {"id": "no_ads", "item_list": [{"id": "no_ads", "quantity": 1}]}])");
        folders.ship("data/content/languages/text_content_en_US.strings", "BtnOkay:OK\n");
        initDeviceLanguage();
        TextManager::init();
        TextManager::setLanguage(getLanguage());
        startGame();
    }
    ~PurchaseManagerTest() override {
        // Manager and store outlive the fixture. A test that cuts a purchase off would otherwise
        // leave the next one with a busy manager.
        manager->setBusy(false);
        sdk::Store::setObserver(nullptr);
    }

    // The player is loaded anew first, so that what is delivered goes to the state from the files.
    // Init has to come before the delivery of what is pending.
    void startGame() {
        restart();
        manager->init();
        manager->deliverPendingPurchases();
        settle();
    }
    static void settle() {
        // One round may not be enough, as a call that was put off can put off another one.
        for (int i = 0; i < 3; ++i) os::makeLaterCalls();
    }
    // Runs one purchase from the request to the tapped button. The manager has to be busy from the
    // request on and free again once the answer has come through.
    void buy(const std::string& id, const std::string& button) {
        ++now;  // the store numbers its transactions by the time
        manager->purchase(id, this);
        EXPECT_TRUE(manager->isBusy());
        settle();
        overlay::tap(button);
        settle();
        EXPECT_FALSE(manager->isBusy());
    }
    void onPurchaseResult(bool success) override { told += success ? "bought " : "failed "; }
    bool isStillWanted() const override { return isWanted; }
    void onRestoreFinished() override { told += "restored "; }

    PurchaseManager* const manager = PurchaseManager::getInstance();
    std::string told;
    bool isWanted = true;
};

}  // namespace

TEST_F(PurchaseManagerTest, DeliversOnceWhateverIsCutOff) {
    const int coins = player().getCoins();
    manager->purchase("coins_1", nullptr);
    settle();
    sdk::Store::setObserver(nullptr);  // the program ends before the game hears of the payment
    overlay::tap("Buy");
    settle();
    const std::string path = folders.library + "store_purchases.plist", unfinished = FileUtils::readFile(path);
    ASSERT_FALSE(unfinished.empty());
    // Loading the player alone delivers nothing. The 500 coins come with startGame, which asks for
    // what is pending.
    EXPECT_EQ(restart().getCoins(), coins);
    startGame();
    EXPECT_EQ(player().getCoins(), coins + 500);

    // Puts the store's old list back, so it reports the same payment a second time. The coins must
    // not come twice and the journal keeps its one entry, but the store's file has to change, as
    // the payment is now settled there.
    write(path, unfinished);  // it ended after the delivery, before the store knew
    startGame();
    EXPECT_EQ(player().getCoins(), coins + 500);
    EXPECT_EQ(manager->getPendingPurchases()->count(), 1);
    EXPECT_NE(FileUtils::readFile(path), unfinished);
}

TEST_F(PurchaseManagerTest, AsksForNothingThatIsPaidAlready) {
    const int coins = player().getCoins();
    manager->purchase("coins_1", nullptr);
    settle();
    sdk::Store::setObserver(nullptr);  // the payment comes while the game can't take it
    overlay::tap("Buy");
    settle();
    // The first purchase never heard of its end, so the manager would still be busy and refuse the
    // second one.
    manager->setBusy(false);
    manager->purchase("coins_1", this);
    settle();
    // The payment that waits is delivered for the new request, so the store has nothing to ask and
    // the coins come once.
    EXPECT_FALSE(os::isAlertShown());
    EXPECT_EQ(told, "bought ");
    EXPECT_EQ(player().getCoins(), coins + 500);
}

TEST_F(PurchaseManagerTest, ChangesNothingWhenDeclined) {
    // The whole game state is compared as text, so anything a declined purchase leaves behind
    // would show.
    const std::string before = toText(player().getGameState());
    buy("coins_1", "Cancel");
    overlay::tap("OK");
    isWanted = false;  // it has come by itself while the store asked
    // Although Buy is tapped, this ends as failed, with nothing delivered and nothing in the
    // journal, because the delegate no longer wants it.
    buy("coins_1", "Buy");
    EXPECT_EQ(told, "failed failed ");
    overlay::tap("OK");
    EXPECT_EQ(toText(player().getGameState()), before);
    EXPECT_EQ(manager->getPendingPurchases()->count(), 0);
}

TEST_F(PurchaseManagerTest, KeepsForLaterWhatItCantDeliver) {
    const int coins = player().getCoins();
    const std::string file = "data/content/default_product_info.json", products = FileUtils::readFile(folders.shipped + file);
    manager->purchase("coins_1", this);
    settle();
    // The catalogue is emptied between the request and the payment. The payment has to stay open
    // in the store, so that a later start, with the products back, can still deliver it.
    folders.ship(file, "[]");  // what is paid can't be delivered any more
    manager->loadCatalogue();
    overlay::tap("Buy");
    settle();
    EXPECT_EQ(told, "failed ");
    overlay::tap("OK");

    folders.ship(file, products);
    startGame();
    EXPECT_EQ(player().getCoins(), coins + 500);
}

TEST_F(PurchaseManagerTest, RestoresTheGameWithoutAdsButNoCoins) {
    buy("no_ads", "Buy");
    buy("coins_1", "Buy");
    removePlayersFiles();
    startGame();
    // Read after the player's files are gone, so the 500 coins bought before are not in it. The
    // restore must not add them again.
    const int coins = player().getCoins();
    EXPECT_FALSE(player().isAdFree());
    EXPECT_TRUE(manager->restore(this));
    settle();
    EXPECT_EQ(told, "bought bought restored ");
    EXPECT_TRUE(player().isAdFree());
    EXPECT_EQ(player().getCoins(), coins);
}

TEST_F(PurchaseManagerTest, ReportsThatAreBoughtAreWrittenOnOtherComputersToo) {
    setRules(R"({"free_reports_in": 120})");
    player().setEndCaseTime(now);
    buy("report_3", "Buy");
    // Drops the reports kept outside the game state. The three givers must still be found from
    // what the purchase wrote into the state.
    player().clearReportsAllComplete();  // only the game state is shared
    EXPECT_EQ(player().getReportGivers().size(), 3u);
}

TEST_F(PurchaseManagerTest, KeepsTheJournalUntilTheServerKnows) {
    buy("coins_1", "Buy");
    startGame();
    // A copy, because the manager's own list grows with the next purchase. Clearing must remove
    // just what was sent, so the purchase made in the meantime stays: 2 - 1 = 1.
    CCArray* sent = CCArray::createWithArray(manager->getPendingPurchases());
    ASSERT_EQ(sent->count(), 1);
    buy("no_ads", "Buy");
    manager->clearPurchases(sent);
    startGame();
    EXPECT_EQ(manager->getPendingPurchases()->count(), 1);
}

TEST_F(PurchaseManagerTest, SellsWhatTheGameServerHasChangedUntilTheNextVersion) {
    LocalServer server{folders.library + "players", ""};
    Faults faults;
    // Puts products at the head of the list in the server's reply: a changed one, a new one, one
    // with an unknown item and two entries that are no products. A reply without a product list
    // passes unchanged.
    faults.changeReply = [](const std::string& reply) {
        const std::string none = "\"products\":[", products = R"({"id":"coins_1","item_list":[{"id":"coins","quantity":700}]},
            {"id":"coins_9","group":1,"item_list":[{"id":"coins","quantity":900}]},{"id":"castle","item_list":[{"id":"castle"}]},7,{})";
        const std::size_t place = reply.find(none);
        return place == std::string::npos ? reply : reply.substr(0, place + none.size()) + products + reply.substr(place + none.size());
    };
    server->setFaults(faults);
    manager->requestCatalogueUpdate();
    ASSERT_TRUE(runUntil([this] { return manager->findProductIndex("coins_9") >= 0; }));
    EXPECT_EQ(manager->findProductIndex("castle"), -1);
    EXPECT_EQ(manager->getProductsOfGroup(1).size(), 1u);

    // The changed catalogue has to outlast a new start, so the coins now come as 700 and not as
    // the 500 of the shipped file.
    startGame();
    const int coins = player().getCoins();
    buy("coins_1", "Buy");
    EXPECT_EQ(player().getCoins(), coins + 700);
}
