// What the opening screen asks of the game server, and what it does with the answer.

#include "Case/CurrentCity.h"
#include "Managers/Rewards/TrophyManager.h"
#include "Managers/Shop/PurchaseManager.h"
#include "Managers/SyncManager.h"
#include "Network/RPCRequest.h"
#include "Player/Player.h"
#include "Popups/Stickers/StickersOpeningPopups.h"
#include "Screens/Stickers/StickerSprite.h"
#include "Screens/Stickers/StickersPackOpeningScreen.h"
#include "Util/platform.h"
#include "Util/utils.h"

namespace vorlane {

namespace {

// The least number of usable keys in an answer and the number of cards made from it; _layCards()
// relies on exactly this many.
constexpr int kStickersInPack = 5;
constexpr int kTimeout = 15;  // seconds

// A missing list gives no keys, and a key without a place in an album is dropped. Six keys of
// which one is unknown therefore still count as five. The order of the server is kept.
std::vector<std::string> readKeys(CCDictionary* result) {
    std::vector<std::string> keys;
    CCArray* stickers = utils::getArrayForKey(result, "stickers", false, true);
    for (int i = 0; stickers && i < stickers->count(); ++i) {
        const std::string key = utils::getStringAtIndex(stickers, i);
        if (StickerCollection::hasPlace(StickerCollection::parseStickerKey(key))) keys.push_back(key);
    }
    return keys;
}

// Zero and negative amounts are replaced as well. A price of 0 would make each pack end in a
// trade, since any dust would be enough.
int readAmount(CCDictionary* result, const char* key, int otherwise) {
    const int amount = utils::parseIntForKey(result, key);
    return amount > 0 ? amount : otherwise;
}

// What doubles from a pack of that case become: a pack for the same album, or for another one while that is full. None when all are: they would
// turn doubles into packs of doubles without end.
StickerPackId findPackForDoubles(int caseId) {
    constexpr char kTrade[] = "trade";
    const StickerCollection* collection = StickerCollection::getInstance();
    // The album of the pack's own city comes first, then the first unlocked city whose album has
    // gaps. An empty source in the result means that all of them are full.
    if (!collection->isAlbumFull(CurrentCity::getCityIdOfCase(caseId))) return {kTrade, caseId};
    for (const int cityId : collection->getUnlockedCities()) {
        if (!collection->isAlbumFull(cityId)) return {kTrade, StickerCollection::getUnlockCaseId(cityId)};
    }
    return {};
}

}  // namespace

void StickersPackOpeningScreen::_requestNextPack(bool withPopup) {
    // The old answer must not outlive the pack it belonged to. When no pack is left, it stays at
    // None and _showStatus() says nothing.
    _answer = Answer::None;
    _content = nullptr;
    _currentPack = StickerCollection::getInstance()->getNextPackToOpen();
    if (_currentPack.source.empty()) return;
    if (!platform::isNetworkReachable()) {
        // Treated like a failed request, without sending one. While cards lie on the table
        // _showStatus() keeps quiet, and _showPack() calls it again later.
        _answer = Answer::Failed;
        _showStatus();
        return;
    }
    if (withPopup) {
        Popup* popup = StickersOpeningRetryingPopup::create();
        popup->enqueue(Popup::kLast);
        _retryPopup = popup;
    }
    const Player* player = Player::getInstance();
    _request = RPCRequest::create();
    _request->setDelegate(this);
    _request->setTimeout(kTimeout);
    _actionId = _request->addAction("openNextPack", SyncManager::buildGameStateParams(player->isFacebookConnected() ? player->getId() : ""));
    // A copy, so that purchases made while the request is under way aren't cleared along with
    // those that were sent.
    _sentPurchases = CCArray::createWithArray(PurchaseManager::getInstance()->getPendingPurchases());
    _request->send();
}

void StickersPackOpeningScreen::onRPCResponses(const std::vector<RPCResponse>& responses) {
    // The local reference keeps the request alive until this method ends, while _request is
    // already free for a new one.
    const RefPtr<RPCRequest> request = std::move(_request);
    _request.reset();
    for (const RPCResponse& response : responses) {
        if (response.id == _actionId) _readAnswer(response);
    }
    // The popup for the retry has to go before the next message is put up.
    _closeRetryPopup();
    _showStatus();
}

// A pack without its five stickers stays where it is, as one does that is still shut when the player leaves.
void StickersPackOpeningScreen::_readAnswer(const RPCResponse& response) {
    Player* player = Player::getInstance();
    // Depends on the connection just as the player id in the request does; without it the
    // purchases stay pending.
    if (response.success && player->isFacebookConnected()) PurchaseManager::getInstance()->clearPurchases(_sentPurchases);
    CCDictionary* newerGame = utils::getDictionaryForKey(response.result, "sync", false, true);
    // A newer game from the server goes before everything else in the answer. If the merge reports
    // no change to Synced, that is, answers false, the checks below still apply.
    if (response.success && newerGame && player->mergeServerState(newerGame, true)) {
        player->forgetArrival();  // a popup tells of it here
        _answer = Answer::Synced;
    } else if (response.success && utils::getBoolForKey(response.result, "no_more_stickers_pack")) {
        _answer = Answer::NoMorePacks;
    } else if (response.success && readKeys(response.result).size() >= kStickersInPack) {
        _answer = Answer::Stickers;
        _content = response.result;
        // The player has already opened the pack and is waiting. Otherwise the content is kept
        // until _openPack() takes it.
        if (_state == State::Opening) _takeStickers();
    } else {
        _answer = Answer::Failed;
    }
}

void StickersPackOpeningScreen::_takeStickers() {
    // Moved out of the member, so that the same content can't be booked twice.
    const RefPtr<CCDictionary> content = std::move(_content);
    Player::getInstance()->saveTogether([&] {
        _bookStickers(content);
        Player::getInstance()->saveGameState();
        Player::getInstance()->saveSettings();  // which ones are new
    });
}

void StickersPackOpeningScreen::_bookStickers(CCDictionary* content) {
    StickerCollection* collection = StickerCollection::getInstance();
    const std::vector<std::string> keys = readKeys(content);
    _pendingResult = {};
    _pendingResult.dustPerSticker = readAmount(content, "dust_per_sticker", 1);
    _pendingResult.dustPerTrade = readAmount(content, "dust_per_trade", 100);
    for (int i = 0; i < kStickersInPack; ++i) {
        // Has to be asked before the sticker is added. If a pack holds the same new sticker twice,
        // the first is new and the second already a double that brings dust.
        const bool isNew = !collection->isStickerKeyOwned(keys[i]);
        collection->addStickerByKey(keys[i], false);
        if (!isNew) collection->setDust(collection->getDust() + _pendingResult.dustPerSticker, false);
        StickerSprite* card = StickerSprite::createFaceDown(keys[i]);
        if (isNew) card->setNew();
        card->setVisible(false);
        _pendingCards.emplace_back(card);
    }
    // _currentPack is still the opened pack here, as the next one is asked for only when the cards
    // are dealt.
    collection->removePack(_currentPack, false);
    bool isAnyCityComplete = false;
    // City ids are tried from 1 upwards until the first that isn't available.
    for (int cityId = 1; CurrentCity::isCityAvailable(cityId); ++cityId) isAnyCityComplete |= collection->isCityComplete(cityId);
    _countForTrophy(TrophyManager::kStickerCases, collection->countCompleteCases());
    _countForTrophy(TrophyManager::kStickerCollection, isAnyCityComplete);
    // Looked up after the new stickers are in, since they may have filled an album. With 98 dust,
    // two doubles at 1 each and a price of 100, the trade takes place here, before the player has
    // seen a card.
    const StickerPackId packForDoubles = findPackForDoubles(_currentPack.caseId);
    _pendingResult.areAlbumsFull = packForDoubles.source.empty();
    _pendingResult.hasTraded = !_pendingResult.areAlbumsFull && collection->getDust() >= _pendingResult.dustPerTrade;
    if (_pendingResult.hasTraded) collection->tradeDustForPack(packForDoubles, _pendingResult.dustPerTrade);
}

// He hears of it when he has seen the cards.
void StickersPackOpeningScreen::_countForTrophy(int trophy, int value) {
    // The old count has to be read before the new value replaces it; _showSummary() announces from
    // it.
    _pendingResult.trophiesBefore[trophy] = TrophyManager::getInstance()->getProgress(trophy);
    TrophyManager::getInstance()->setProgress(trophy, value, false);
}

// --- telling the player; only while he waits for a pack, and not behind the curtain

void StickersPackOpeningScreen::_showStatus() {
    // May be called at any time: it does nothing outside the two waiting states, before the
    // curtain has gone, while a message is open, or when there is nothing to report. The network
    // is checked now, so the message fits the present and not the moment of the failure.
    const bool isWaiting = _state == State::PackShown || _state == State::Opening;
    if (!isWaiting || !_isUncovered || _statusPopup.get() || _answer == Answer::None || _answer == Answer::Stickers) return;
    Popup* popup = nullptr;
    if (_answer != Answer::Failed) popup = StickersOpeningSyncedPopup::create(_answer == Answer::NoMorePacks);
    else if (platform::isNetworkReachable()) popup = StickersOpeningRPCFailedPopup::create();
    else popup = StickersOpeningNoInternetPopup::create();
    popup->setDelegate(this);
    popup->enqueue(Popup::kLast);
    _statusPopup = popup;
}

void StickersPackOpeningScreen::popupDidClose(Popup* popup) {
    popup->setDelegate(nullptr);
    // After the shop _finish() ends the round. Closing a status message is the retry, this time
    // with a popup that shows it.
    if (popup == _shopPopup.get()) {
        _shopPopup = nullptr;
        _finish();
    }
    if (popup != _statusPopup.get()) return;
    _statusPopup = nullptr;
    _requestNextPack(true);
}

void StickersPackOpeningScreen::_closeRetryPopup() {
    // The pointer is weak, so a popup that has already gone is simply skipped.
    if (Popup* popup = _retryPopup.get()) popup->close();
    _retryPopup = nullptr;
}

}  // namespace vorlane
