/*
 * Keeps the shop's catalogue, sells from it through the store and hands over what was paid. The
 * catalogue is layered: shipped products first, then those the game server changed, then the
 * store's prices. Each paid or restored transaction comes in through the store's observer, is
 * looked up in the catalogue, given to the player and saved, and only then finished with the
 * store. New purchases also go into a journal that stays until clearPurchases takes them out. init
 * has to run before any of this, as deliveries need the catalogue and write the journal.
 */
#include "Managers/Shop/PurchaseManager.h"

#include <algorithm>
#include <cstdlib>
#include <utility>

#include "Case/instantAnalysis.h"
#include "Content/FlashVars.h"
#include "Json/CCJSONConverter.h"
#include "Json/contentJSON.h"
#include "Managers/Pets/PetManager.h"
#include "Managers/Rewards/FoodBonusManager.h"
#include "Managers/Rewards/rewardKinds.h"
#include "Managers/Stickers/StickerCollection.h"
#include "Network/RPCRequest.h"
#include "Player/Player.h"
#include "Player/storedValues.h"
#include "Popup/NativeMessagePopup.h"
#include "Sound/SoundManager.h"
#include "Text/TextManager.h"
#include "Util/FileUtils.h"
#include "Util/SchedulerHelper.h"
#include "Util/platform.h"
#include "Util/utilsData.h"
#include "services/Store.h"
#include "system/Threads.h"

namespace vorlane {

namespace {

constexpr char kShippedCatalogue[] = "default_product_info.json";
constexpr char kSavedCatalogue[] = "product_info.json";
constexpr char kJournal[] = "purchases.json";

constexpr int kLongestJournal = 200;  // for players who never log in, and so never tell the server

// Compared with the state of sdk::Transaction, so the order of the values has to stay that of the
// store service.
enum TransactionState { kPurchased, kFailed, kRestored };

// One kind of goods and how it is handed over. What is marked as last is given again with a
// restored transaction, so giving it twice must do no harm.
struct Goods {
    const char* id;  // or its beginning, with a number behind it
    bool last;       // to have them twice is to have them once
    void (*give)(Player* player, const std::string& id, int quantity);
    bool (*isWanted)() = nullptr;  // null: always
};

// Reads from behind the first underscore up to the first character that is no digit: "pet_24_1"
// gives 24. Without an underscore npos + 1 wraps to 0, so the whole id is read.
int getNumber(const std::string& id) { return std::atoi(id.c_str() + id.find('_') + 1); }

void giveAsReward(Player*, const std::string& id, int quantity) {
    RewardItemData reward{id, quantity};
    giveReward(reward);
}

constexpr Goods kReward{"", false, giveAsReward};
constexpr Goods kGoods[] = {
    {"ham", false, [](Player*, const std::string&, int quantity) { PetManager::getInstance()->eatBoughtFood(quantity); },
     [] { return PetManager::getInstance()->canEatBoughtFood(); }},
    {"pet_", true, [](Player* player, const std::string& id, int) { player->adoptPet(getNumber(id)); }},
    {"case_", true, [](Player* player, const std::string& id, int) { player->addExclusiveCase(getNumber(id)); }},
    {"no_ads", true, [](Player* player, const std::string&, int) { player->setAdFree(); }},
    {"pizza", false, [](Player*, const std::string&, int) { FoodBonusManager::getInstance()->onPurchase(); }},
    {"breakfast", false, [](Player*, const std::string&, int) { FoodBonusManager::getInstance()->onBreakfastPurchased(); }},
    {"stickers_", false,
     [](Player*, const std::string& id, int quantity) {
         StickerCollection::getInstance()->addPacks({"buy", StickerCollection::getUnlockCaseId(getNumber(id))}, quantity, true);
     }},
    {"reports", false,
     [](Player* player, const std::string&, int) {
         player->setReportsAllComplete({"-1", "-2", "-3"});
         player->setEndCaseTime(player->getEndCaseTime() - FlashVars::getFreeReportsIn());  // for the player's other computers
     }},
    {"analysis", false, [](Player*, const std::string&, int) { instantAnalysis::deliver(); }, instantAnalysis::canDeliver},
};

// Known rewards go before the table; there an entry fits when the id begins with its text, so
// "pet_24" finds "pet_". The first fit wins, so a new entry mustn't begin with the text of an
// earlier one.
const Goods* findGoods(const std::string& id) {
    if (isRewardKnown(id)) return &kReward;
    for (const Goods& goods : kGoods) {
        if (id.rfind(goods.id, 0) == 0) return &goods;
    }
    return nullptr;
}

bool contains(const ProductInfo& product, const std::string& id) {
    for (auto* item : product.items->only<CCDictionary>()) {
        if (utils::getStringForKey(item, "id") == id) return true;
    }
    return false;
}

// A reward must also be one that can be given in this quantity; goods of the table are known by
// their id alone.
bool isKnown(CCDictionary* item) {
    const std::string id = utils::getStringForKey(item, "id");
    return isRewardKnown(id) ? canBeGiven({id, utils::getIntForKey(item, "quantity")}) : findGoods(id) != nullptr;
}

// A single unknown item rejects the whole product, so that nobody pays for a bundle of which a
// part can't be handed over. No list or an empty one is rejected too.
bool hasKnownGoods(const ProductInfo& product) {
    for (int i = 0; product.items && i < product.items->count(); ++i) {
        if (!isKnown(dynamic_cast<CCDictionary*>(product.items->objectAtIndex(i)))) return false;
    }
    return product.items && product.items->count() > 0;
}

// Asked before the purchase and again when the transaction arrives, since what is wanted may have
// changed in between. The first check also makes sure that findGoods returns no null in the loop.
bool canDeliver(const ProductInfo& product) {
    if (!hasKnownGoods(product)) return false;
    for (auto* item : product.items->only<CCDictionary>()) {
        const Goods* goods = findGoods(utils::getStringForKey(item, "id"));
        if (goods->isWanted && !goods->isWanted()) return false;
    }
    return true;
}

// Only for products that passed canDeliver, as neither the list nor the goods found are checked
// here. Of a product with "pet_24" and "pizza", onlyLasting gives the pet alone.
void giveGoods(const ProductInfo& product, bool onlyLasting) {
    for (auto* item : product.items->only<CCDictionary>()) {
        const std::string id = utils::getStringForKey(item, "id");
        const Goods* goods = findGoods(id);
        if (goods->last || !onlyLasting) goods->give(Player::getInstance(), id, utils::getIntForKey(item, "quantity"));
    }
}

ProductInfo readProduct(CCDictionary* entry) {
    ProductInfo product;
    product.id = utils::getStringForKey(entry, "id");
    product.price = utils::getStringForKey(entry, "price");
    product.currency = utils::getStringForKey(entry, "currency");
    product.priceNumber = utils::getFloatForKey(entry, "price_float");
    product.discount = utils::parseIntForKey(entry, "discount_percentage");
    product.group = utils::getIntForKey(entry, "group");
    product.items = utils::getArrayForKey(entry, "item_list");
    product.isPopular = utils::getBoolForKey(entry, "is_popular");
    product.isBest = utils::getBoolForKey(entry, "is_best");
    return product;
}

// The version written here is what lets loadCatalogue take the whole product back. An entry
// without it serves only for its price.
void addContents(CCDictionary* entry, const ProductInfo& product) {
    entry->setObject(product.items, "item_list");
    putInt(entry, "group", product.group);
    putInt(entry, "discount_percentage", product.discount);
    putBool(entry, "is_popular", product.isPopular);
    putBool(entry, "is_best", product.isBest);
    putText(entry, "app_version", platform::getAppVersion());
}

CCArray* readSaved(const char* name) {
    const std::string path = FileUtils::getLibraryPath() + name;
    // Without a file the text "[]" is parsed instead, so callers get an empty array and can loop
    // over it at once.
    return CCJSONConverter::sharedConverter()->arrayFromString(FileUtils::fileExists(path) ? FileUtils::readProtectedFile(path) : "[]");
}

// The result matters for the journal: when it wasn't written, _deliver leaves the transaction
// open.
bool save(CCArray* list, const char* name) {
    const std::string text = CCJSONConverter::sharedConverter()->stringFromArray(list);
    return FileUtils::writeProtectedFile(text, FileUtils::getLibraryPath() + name, false, FileUtils::getSaveKeyPath());
}

}  // namespace

PurchaseManager* PurchaseManager::getInstance() {
    static auto* manager = new PurchaseManager;
    return manager;
}

void PurchaseManager::init() {
    loadCatalogue();
    // Replaces the empty journal of the constructor. A delivery before this would save that empty
    // one, with its own entry, over the file.
    _journal = readSaved(kJournal);
}

// --- the catalogue

void PurchaseManager::loadCatalogue() {
    _catalogue.clear();
    CCArray* products = CCJSONConverter::sharedConverter()->arrayFromString(readContentJSON(kShippedCatalogue));
    // Shipped products go in first, because _setPrice changes only what is already there. The
    // saved price of a product that is no longer shipped is thereby dropped.
    for (auto* entry : products->only<CCDictionary>()) _putProduct(readProduct(entry));
    for (auto* entry : readSaved(kSavedCatalogue)->only<CCDictionary>()) {
        ProductInfo saved = readProduct(entry);
        saved.isFromServer = utils::getStringForKey(entry, "app_version") == platform::getAppVersion();
        if (saved.isFromServer) _putProduct(saved);
        else _setPrice(saved.id, saved.price, saved.currency, saved.priceNumber);
    }
}

// Of shipped products only the prices: what they hold may change with the next version of the game. What the server said about this
// version doesn't count for the next one either.
void PurchaseManager::saveCatalogue() const {
    CCArray* list = CCArray::create();
    for (const ProductInfo& product : _catalogue) {
        CCDictionary* entry = CCDictionary::create();
        putText(entry, "id", product.id);
        putText(entry, "price", product.price);
        putText(entry, "currency", product.currency);
        entry->setObject(CCFloat::create(product.priceNumber), "price_float");
        if (product.isFromServer) addContents(entry, product);
        list->addObject(entry);
    }
    save(list, kSavedCatalogue);
}

void PurchaseManager::requestCatalogueUpdate() {
    // One request at a time; _onCatalogue clears the flag before it looks at the responses, so a
    // failed one doesn't block the next.
    if (_isAskingServer) return;
    _isAskingServer = true;
    RPCRequest* request = RPCRequest::create();
    request->addAction("getProducts", platform::getDeviceInfo());
    request->send([this](const std::vector<RPCResponse>& responses) { _onCatalogue(responses); });
}

void PurchaseManager::_onCatalogue(const std::vector<RPCResponse>& responses) {
    _isAskingServer = false;
    bool isNew = false;
    for (const RPCResponse& response : responses) {
        CCArray* products = response.success ? utils::getArrayForKey(response.result, "products", false, true) : nullptr;
        if (!products) continue;
        for (auto* entry : products->only<CCDictionary>()) {
            ProductInfo product = readProduct(entry);
            if (product.id.empty() || !hasKnownGoods(product)) continue;  // for another version
            product.isFromServer = isNew = true;
            _putProduct(product);
        }
    }
    // Without a usable product neither the file nor the store is troubled. Otherwise the store is
    // asked again, since a new product may have come without a price.
    if (!isNew) return;
    saveCatalogue();
    requestProducts();
}

// In place of the one of that id, whose price it keeps when it has none.
void PurchaseManager::_putProduct(const ProductInfo& product) {
    const auto found = std::find_if(_catalogue.begin(), _catalogue.end(), [&](const ProductInfo& other) { return other.id == product.id; });
    if (found == _catalogue.end()) return _catalogue.push_back(product);
    // The former entry is kept aside until the price is settled: if the server sends "ham" without
    // a price, the one known so far is put back into the new entry.
    const ProductInfo former = std::exchange(*found, product);
    if (product.price.empty()) _setPrice(product.id, former.price, former.currency, former.priceNumber);
}

void PurchaseManager::requestProducts() {
    if (!platform::isNetworkReachable()) return;
    std::vector<std::string> ids;
    for (const ProductInfo& product : _catalogue) ids.push_back(product.id);
    sdk::Store::requestProducts(ids, [this](const std::vector<sdk::Product>& products) {
        // Looked up by id again, as the catalogue may have been changed or reloaded while the
        // store was answering.
        for (const sdk::Product& product : products) _setPrice(product.id, product.price, product.currency, product.priceValue);
    });
}

void PurchaseManager::_setPrice(const std::string& id, const std::string& price, const std::string& currency, float number) {
    const int index = findProductIndex(id);
    if (index < 0) return;
    ProductInfo& product = _catalogue[index];
    product.price = price;
    product.currency = currency;
    product.priceNumber = number;
}

int PurchaseManager::findProductIndex(const std::string& id) const {
    const std::string pet = "pet_";
    // Looks for a second underscore behind "pet_": "pet_24" has none and is sought as "pet_24_1",
    // while "pet_24_3" is sought as it stands.
    const bool isBarePet = id.rfind(pet, 0) == 0 && id.find('_', pet.size()) == std::string::npos;
    const std::string fullId = isBarePet ? id + "_1" : id;
    const auto found = std::find_if(_catalogue.begin(), _catalogue.end(), [&](const ProductInfo& product) { return product.id == fullId; });
    return found == _catalogue.end() ? -1 : static_cast<int>(found - _catalogue.begin());
}

// A copy, so it stays valid when the catalogue changes. For an unknown id its item list is null,
// which canDeliver refuses.
ProductInfo PurchaseManager::getProduct(const std::string& id) const {
    const int index = findProductIndex(id);
    return index < 0 ? ProductInfo() : _catalogue[index];
}

std::vector<ProductInfo> PurchaseManager::getProductsOfGroup(int group) const {
    std::vector<ProductInfo> products;
    for (const ProductInfo& product : _catalogue) {
        if (product.group == group) products.push_back(product);
    }
    return products;
}

// --- buying

void PurchaseManager::purchase(const std::string& id, PurchaseRequestDelegate* delegate) {
    // From here on the id of the catalogue counts, not the one asked for: "pet_24" becomes
    // "pet_24_1", and _endPurchase compares the transaction's product with that.
    const ProductInfo product = getProduct(id);
    if (_busy || !canDeliver(product)) return _refuse(delegate);
    _busy = true;
    _productId = product.id;
    _delegate = delegate;
    deliverPendingPurchases();
    // After those: one that was paid already, but not delivered, is what the player wants.
    os::callLater([this, id = product.id] {
        // By now the purchase may have been called off by setBusy(false), or ended by a pending
        // transaction for the same product; then the store mustn't charge for it. Without a
        // delegate nobody can object, and the purchase goes on.
        if (_busy && _productId == id) sdk::Store::purchase(id, [this] { return !_delegate || _delegate->isStillWanted(); });
    });
}

void PurchaseManager::_refuse(PurchaseRequestDelegate* delegate) {
    if (!delegate) return;
    _refused.push_back(delegate);
    // Each refusal posts one call, and each call takes the first delegate off the list.
    // setBusy(false) empties the list, so calls still under way find nothing and touch no delegate
    // that has gone.
    SchedulerHelper::getInstance()->post([this] {
        if (_refused.empty()) return;
        PurchaseRequestDelegate* next = _refused.front();
        _refused.erase(_refused.begin());
        next->onPurchaseResult(false);
    });
}

void PurchaseManager::setBusy(bool busy) {
    _busy = busy;
    // Setting it to true only blocks purchases. Setting it to false leaves _restoring alone: the
    // store is still at work, and a second restore has to wait for its answer.
    if (busy) return;
    _delegate = nullptr;
    _refused.clear();
    _restoreDelegate = nullptr;
}

bool PurchaseManager::restore(RestorePurchasesRequestDelegate* delegate) {
    if (_restoring) return false;
    _restoring = true;
    _restoreDelegate = delegate;
    // The observer has to be in place first, because restored transactions are handled in
    // _onTransaction.
    deliverPendingPurchases();
    sdk::Store::restore([this](bool) {
        _restoring = false;
        // Told whether the store succeeded or not. The flag and the pointer are cleared before the
        // call, so the delegate may start another restore from it.
        if (auto* waiting = std::exchange(_restoreDelegate, nullptr)) waiting->onRestoreFinished();
    });
    return true;
}

// The store tells a new observer of all that isn't finished.
void PurchaseManager::deliverPendingPurchases() {
    sdk::Store::setObserver([this](const sdk::Transaction& transaction) { _onTransaction(transaction); });
}

void PurchaseManager::_onTransaction(const sdk::Transaction& transaction) {
    if (transaction.state == kFailed) return _endPurchase(transaction.productId, false);
    const ProductInfo product = getProduct(transaction.productId);
    if (!canDeliver(product)) return _endPurchase(transaction.productId, false);  // the store keeps it for later, or for a version that can
    // Finished only when both the game state and the journal are saved. Otherwise the store can
    // tell of it again, and the note under its id keeps used-up goods from being given twice.
    if (_deliver(product, transaction)) sdk::Store::finish(transaction);
    _endPurchase(transaction.productId, true);
}

// The purchase is noted together with its goods: whatever is cut off, the next start finds both or neither.
bool PurchaseManager::_deliver(const ProductInfo& product, const sdk::Transaction& transaction) {
    Player* player = Player::getInstance();
    const bool isRestored = transaction.state == kRestored;
    const bool isSaved = player->saveTogether([&] {
        CCDictionary* delivered = utils::getDictionaryForKey(player->getGameState(), "delivered_purchases", true, true);
        // Restored transactions and those noted before bring only lasting goods. If one for
        // "pizza" and "pet_24" arrives a second time, the player gets the pet again, but no second
        // pizza.
        const bool isNew = !isRestored && !delivered->objectForKey(transaction.id);
        putBool(delivered, transaction.id, true);
        giveGoods(product, !isNew);
        // A payment counts once, so neither a restore nor a repeated transaction registers
        // another.
        if (isNew) player->registerPayment(contains(product, "coins"), contains(product, "energy"));
        player->saveGameState();
        player->saveSettings();
    });
    // Also done for a repeated transaction: if the goods were saved last time but the journal
    // wasn't, the entry is made now.
    if (!isRestored) _addToJournal(transaction);
    return isSaved && _saveJournal();
}

void PurchaseManager::_endPurchase(const std::string& productId, bool success) {
    // A pending transaction for another product mustn't end the purchase under way. Deliveries
    // that nobody is waiting for pass without sound or message.
    if (!_busy || productId != _productId) return;
    _busy = false;
    // Taken out before the call, so that onPurchaseResult may begin the next purchase without
    // losing its delegate.
    PurchaseRequestDelegate* delegate = std::exchange(_delegate, nullptr);
    if (success) {
        SoundManager::getInstance()->playEffect("common/ui_storebuy");
    } else {
        const std::string message = TextManager::getText("VR_PurchaseFailed");
        NativeMessagePopup::getInstance()->show(nullptr, "", message, TextManager::getText("BtnOkay"), "", false);
    }
    if (delegate) delegate->onPurchaseResult(success);
}

// --- the journal

void PurchaseManager::_addToJournal(const sdk::Transaction& transaction) {
    // A transaction that the store repeats is entered once.
    for (auto* purchase : _journal->only<CCDictionary>()) {
        if (utils::getStringForKey(purchase, "transaction_id") == transaction.id) return;
    }
    CCDictionary* purchase = CCDictionary::create();
    putText(purchase, "transaction_id", transaction.id);
    putText(purchase, "product_id", transaction.productId);
    // New entries go to the end, so the limit takes the oldest: the 201st pushes out the first.
    _journal->addObject(purchase);
    while (_journal->count() > kLongestJournal) _journal->removeObjectAtIndex(0);
}

void PurchaseManager::clearPurchases(CCArray* sent) {
    // Removes just what was sent, so purchases made meanwhile stay. The list must not be the
    // journal itself, which getPendingPurchases returns, because the loop would then shrink what
    // it walks through.
    for (CCObject* purchase : *sent) _journal->removeObject(purchase);
    _saveJournal();
}

bool PurchaseManager::_saveJournal() const { return save(_journal, kJournal); }

}  // namespace vorlane
