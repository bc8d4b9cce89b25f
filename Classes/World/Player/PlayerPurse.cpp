// What the player owns by number: coins, food, boosters, lucky cards. And what was paid for, and when.

#include <algorithm>

#include "Managers/Rewards/BoosterManager.h"
#include "Managers/Rewards/TrophyManager.h"
#include "Managers/Shop/AdsConfig.h"
#include "Player/Player.h"
#include "Player/storedValues.h"
#include "Util/utilsData.h"
#include "Util/utilsMath.h"

namespace vorlane {

// Reads and changes the counts and payment times that live in the game state dictionary, under one
// key or one section for each kind of thing. Inventory, boosters and deck cards share
// _addToSection, which adds to a count within a named section. Payment marks go to both _gameState
// and _settings, and reading prefers the game state. Adding coins, items, boosters or cards does
// not save by itself, so callers have to do that, while consumeInventoryItem saves at once.
int Player::getCoins() const { return utils::parseIntForKey(_gameState, "coins"); }

void Player::addCoins(int delta, bool notify) {
    // The purse stops at zero: 30 coins and a delta of -50 leave 0.
    putInt(_gameState, "coins", std::max(0, utils::add(getCoins(), delta)));
    if (notify && _coinCounter) _coinCounter->refresh();
    if (delta >= 0) TrophyManager::getInstance()->addTrophy15(delta);
    else TrophyManager::getInstance()->addTrophy16(-delta);
}

void Player::_setCoins(int coins) {
    putInt(_gameState, "coins", std::max(0, coins));
    if (_coinCounter) _coinCounter->refresh();
}

// --- inventory, boosters, cards

void Player::_addToSection(const std::string& section, const std::string& key, int count) {
    // The section must exist before the count is written, so unlike the plain reads this call asks
    // for it to be made.
    CCDictionary* items = utils::getDictionaryForKey(_gameState, section, true, true);
    putInt(items, key, utils::add(utils::parseIntForKey(items, key), count));
}

int Player::getInventoryItemCount(const std::string& item) const {
    return utils::parseIntForKey(utils::getDictionaryForKey(_gameState, "inventory"), item);
}

void Player::addInventoryItem(const std::string& item, int count) { _addToSection("inventory", item, count); }

void Player::consumeInventoryItem(const std::string& item) {
    addInventoryItem(item, -1);
    saveGameState();
}

void Player::setInventory(CCDictionary* items) {
    // The section is replaced as a whole, so items absent from the given dictionary are gone
    // afterwards. Negative counts become 0.
    CCDictionary* inventory = CCDictionary::create();
    for (auto* item : items->allKeys()->as<CCString>()) {
        putInt(inventory, item->getString(), std::max(0, utils::parseIntForKey(items, item->getString())));
    }
    _gameState->setObject(inventory, "inventory");
}

int Player::getBoosterCount(int booster) const {
    return utils::parseIntForKey(utils::getDictionaryForKey(_gameState, "boosters"), std::to_string(booster));
}

void Player::addBoosters(int booster, int count) { _addToSection("boosters", std::to_string(booster), count); }

int Player::getDeckCardCount(int card) const { return utils::parseIntForKey(utils::getDictionaryForKey(_gameState, "deck"), std::to_string(card)); }

void Player::addDeckCards(int card, int count) {
    constexpr int kMax = 99;
    // Cuts the addition to the room left below 99: with 97 owned and 5 to add, 2 are added, and
    // with 99 owned none.
    _addToSection("deck", std::to_string(card), std::min(count, kMax - getDeckCardCount(card)));
}

// Experience is of no use once every level is reached, and boosters are of none before they are
// unlocked.
bool Player::isDeckPrizeOfUse(bool isExperience) { return isExperience ? !hasEveryLevel() : BoosterManager::getInstance()->areBoostersUnlocked(); }

// All but the second bring boosters.
bool Player::hasCompleteDeckRow() {
    constexpr int kRows = 4, kCardsInRow = 5, kExperienceRow = 1;
    if (!isFacebookConnected()) return false;
    for (int row = 0; row < kRows; ++row) {
        int owned = 0;
        // Cards are numbered from 1 across the rows, so row 1 holds cards 6 to 10. Copies don't
        // matter, as each card adds at most 1.
        for (int card = 1; card <= kCardsInRow; ++card) owned += getDeckCardCount(row * kCardsInRow + card) > 0;
        if (owned == kCardsInRow && isDeckPrizeOfUse(row == kExperienceRow)) return true;
    }
    return false;
}

// --- payments. They are kept in both stores, so that they survive the loss of either.

void Player::setPayingUser() {
    putBool(_settings, "paying_user", true);
    putBool(_gameState, "paying_user", true);
}

bool Player::isPayingUser() const { return utils::getBoolForKey(_gameState->objectForKey("paying_user") ? _gameState : _settings, "paying_user"); }

void Player::registerPayment(bool coins, bool energy) {
    // Has to be asked before setPayingUser, which would turn the answer around.
    const bool first = !isPayingUser();
    if (first) setPayingUser();
    const int64_t now = utils::currentTime();
    _setPaymentTime("last_payment_time", now);
    // A first payment sets the times of both kinds, and the kind that wasn't bought gets the
    // creation time. Paying for coins first thus gives coins the current time and energy the
    // creation time. Later payments touch just the kinds they include.
    if (coins || first) _setPaymentTime("last_coins_payment_time", coins ? now : getCreationTime());
    if (energy || first) _setPaymentTime("last_energy_payment_time", energy ? now : getCreationTime());
    saveSettings();
    AdsConfig::getInstance()->load();
}

void Player::_setPaymentTime(const char* key, int64_t seconds) {
    putLong(_settings, key, seconds);
    putLong(_gameState, key, seconds);
}

int64_t Player::_getStoredPaymentTime(const char* key) const {
    const int64_t time = utils::parseLongForKey(_gameState, key);
    // Zero stands for no time, so the settings are asked next.
    return time ? time : utils::parseLongForKey(_settings, key);
}

int64_t Player::getLastPaymentTime() {
    constexpr char kKey[] = "last_payment_time";
    // A paying user without a stored time is registered as paying now. Neither kind is named, and
    // since the user already counts as paying, the times for coins and energy stay as they are.
    if (_getStoredPaymentTime(kKey) == 0 && isPayingUser()) registerPayment(false, false);
    return _getStoredPaymentTime(kKey);
}

int64_t Player::_getPaymentTime(const char* key) {
    if (!isPayingUser()) return 0;
    if (const int64_t time = _getStoredPaymentTime(key)) return time;
    // A kind without its own time takes over that of the last payment. Storing it keeps the value
    // from moving along with later payments of the other kind.
    _setPaymentTime(key, getLastPaymentTime());
    saveSettings();
    return _getStoredPaymentTime(key);
}

int64_t Player::getLastCoinsPaymentTime() { return _getPaymentTime("last_coins_payment_time"); }

int64_t Player::getLastEnergyPaymentTime() { return _getPaymentTime("last_energy_payment_time"); }

}  // namespace vorlane
