// What the game server knows of the player, and how it is taken over.

#include <algorithm>

#include "Managers/Rewards/TrophyManager.h"
#include "Managers/Shop/AdsConfig.h"
#include "Managers/Shop/FlashOfferManagerV2.h"
#include "Managers/Social/FBHelper.h"
#include "Player/Player.h"
#include "Player/storedValues.h"
#include "Text/TextManager.h"
#include "Util/utilsData.h"
#include "cocos2d/base/CCArray.h"

namespace vorlane {

namespace {

// Copies of one game are told apart by the number of the last state that the server took, or gave. A state that is sent carries a ticket,
// too, until an answer brings the next number: when that was lost, the server knows by the ticket that the next state has missed nothing.
// Those with one ticket are counted, since an earlier one may arrive later.
constexpr char kNumber[] = "state_number", kTicket[] = "state_ticket", kCount[] = "state_count";

constexpr char kArrival[] = "arrival";

// The server writes an empty dictionary as an empty array. Null for anything else.
CCDictionary* readSection(CCDictionary* reply, const char* key) {
    if (CCDictionary* section = utils::getDictionaryForKey(reply, key)) return section;
    const CCArray* array = utils::getArrayForKey(reply, key);
    return array && array->count() == 0 ? CCDictionary::create() : nullptr;
}

}  // namespace

void Player::signGameState() {
    if (!_gameState->objectForKey(kTicket)) putText(_gameState, kTicket, drawTicket());
    putInt(_gameState, kCount, utils::parseIntForKey(_gameState, kCount) + 1);
    saveGameState();
    _isGameStateSent = true;
}

bool Player::_takeStateNumber(int number) {
    if (number == utils::parseIntForKey(_gameState, kNumber)) return false;
    putInt(_gameState, kNumber, number);
    for (const char* key : {kTicket, kCount}) _gameState->removeObjectForKey(key);
    return true;
}

bool Player::mergeServerState(CCDictionary* reply, bool noSave) {
    CCDictionary* state = utils::getDictionaryForKey(reply, "game_state");
    const bool isSent = _isGameStateSent;
    const bool replaced = state && _isWholeGame(state) && utils::parseIntForKey(state, "tutorial_mode") != 1 && setGameState(state);
    if (replaced) {
        setPets(utils::getDictionaryForKey(_gameState, "pets"));
        setEnergy(getEnergy(), false, false, true);  // it is the machine's own; the gauge follows
    }
    const bool isNumberNew = reply->objectForKey(kNumber) && _takeStateNumber(utils::parseIntForKey(reply, kNumber));
    if (const int levelMax = utils::parseIntForKey(reply, "level_max"); levelMax >= 1) setLevelMax(levelMax);
    if (_xpGauge) _xpGauge->refresh(false, 0);

    const int coins = utils::parseIntForKey(reply, "coins");
    if (coins != 0) _setCoins(coins);
    CCDictionary* inventory = utils::getDictionaryForKey(reply, "inventory");
    if (inventory) setInventory(inventory);
    clearImprovedHighScores();
    const bool stickersChanged = _mergeServerStickers(utils::getDictionaryForKey(reply, "stickers"));
    _firstSync = utils::getBoolForKey(reply, "first_ios_sync");

    if (!noSave) {
        saveTogether([&] {
            if (replaced || isNumberNew || coins != 0 || inventory || stickersChanged) saveGameState();
            saveSettings();
        });
        _isGameStateSent = isSent || replaced;  // the rest came from there
    }
    TextManager::updatePlayerVariables();
    AdsConfig::getInstance()->load();
    return replaced;
}

bool Player::setGameState(CCDictionary* state) {
    if (!state) return false;
    _keepCreationTime(state);
    const bool hasGuestGivenWay = !_isThisGame(state) && _putGameAside();
    putInt(state, kArrival, hasGuestGivenWay || getArrival() == kGuestGaveWay ? kGuestGaveWay : kGameCame);
    _gameState = state;
    FBHelper::getInstance()->clearShareReward();  // the new one may be of another level
    _completeGameState();
    _availableStars->removeAllObjects();  // of the game before; the new one may have none
    _eliteAvailableStars->removeAllObjects();
    commitAvailableStars();
    setAvatarFromDictionary(utils::getDictionaryForKey(state, "avatar"));
    TextManager::updatePlayerVariables();
    FlashOfferManagerV2::getInstance()->loadState(utils::getDictionaryForKey(state, "flash_offers_v2"));
    TrophyManager::getInstance()->mergeProgress(utils::getDictionaryForKey(state, "achievements"));
    AdsConfig::getInstance()->load();
    return true;
}

Player::Arrival Player::getArrival() const {
    return static_cast<Arrival>(std::clamp<int>(utils::parseIntForKey(_gameState, kArrival), kNoArrival, kFirstLogin));
}

void Player::_noteFirstLogin() {
    if (getArrival() == kNoArrival) putInt(_gameState, kArrival, kFirstLogin);
}

void Player::forgetArrival() {
    if (getArrival() == kNoArrival) return;
    _gameState->removeObjectForKey(kArrival);
    saveGameState();
}

bool Player::_mergeServerStickers(CCDictionary* stickers) {
    CCDictionary* bought = readSection(stickers, "pack_buy");
    CCDictionary* owned = readSection(stickers, "case");
    if (bought) getStickersPack()->setObject(bought, "buy");
    if (owned) _gameState->setObject(owned, "stickers_case");
    return bought || owned;
}

}  // namespace vorlane
