// What the shop's offers need to know: food bonuses, sales, announcements, subscriptions, and the groups of the server's trials.

#include <algorithm>

#include "Case/CurrentCity.h"
#include "Content/ExclusiveCases.h"
#include "Content/FlashVars.h"
#include "Managers/Shop/SalesManager.h"
#include "Player/Player.h"
#include "Player/storedValues.h"
#include "Util/utils.h"

namespace vorlane {

namespace {

using utils::kDay;
// Times of the two food bonuses. Each key has a companion from getAheadKey, so read, write and
// remove them only with the three BonusTime functions below.
constexpr char kPizzaStart[] = "pizza_start", kBreakfastClaim[] = "breakfast_claim_time";

// Tells a missing value from a stored 0, which the plain parsing can't be relied on to do.
int64_t getLongOr(CCDictionary* store, const char* key, int whenMissing) {
    return store->objectForKey(key) ? utils::parseLongForKey(store, key) : whenMissing;
}

// Since when a food bonus runs. It was paid for, so no clock may end it: a time that lies ahead waits beside the one that takes its place, and
// holds again when the clock comes there.
std::string getAheadKey(const char* key) { return std::string(key) + "_ahead"; }

int64_t getBonusTime(CCDictionary* settings, const char* key) {
    const int64_t ahead = utils::parseLongForKey(settings, getAheadKey(key));
    // With 100 stored and 500 ahead, the clock at 300 gives 100, and from 500 on it gives 500. If
    // there is neither, the result is -1.
    return ahead > 0 && ahead <= utils::currentTime() ? ahead : getLongOr(settings, key, -1);
}

void removeBonusTime(CCDictionary* settings, const char* key) {
    settings->removeObjectForKey(key);
    settings->removeObjectForKey(getAheadKey(key));
}

void putBonusTime(CCDictionary* settings, const char* key, int64_t seconds) {
    // Both times must be read before removeBonusTime wipes them.
    const int64_t latest = std::max(utils::parseLongForKey(settings, key), utils::parseLongForKey(settings, getAheadKey(key)));
    removeBonusTime(settings, key);
    putLong(settings, key, seconds);
    // If the clock was put back to 300 after a start at 500, the new start is 300 and 500 waits as
    // the one ahead. A latest time that has already passed is dropped. Saving is left to the
    // caller.
    if (latest > utils::currentTime()) putLong(settings, getAheadKey(key), latest);
}

}  // namespace

// --- pizza: a higher energy maximum for some days

void Player::setPizzaEligible(bool eligible) {
    putBool(_settings, "pizza_eligible", eligible);
    saveSettings();
}

bool Player::isPizzaEligible(bool strict) const {
    // The strict form asks only for the stored mark; the other also accepts a waiting starter pack
    // or the right to buy pizza.
    return utils::getBoolForKey(_settings, "pizza_eligible") || (!strict && (_starterPackPending || getCanBuyPizza()));
}

void Player::setPizzaStart(int64_t seconds) {
    putBonusTime(_settings, kPizzaStart, seconds);
    saveSettings();
}

int64_t Player::getPizzaStart() const { return getBonusTime(_settings, kPizzaStart); }

void Player::clearPizzaStart() {
    removeBonusTime(_settings, kPizzaStart);
    saveSettings();
    // The maximum may be lower without the pizza, so the gauge is brought up to date at once.
    if (_energyGauge) _energyGauge->refresh(true);
}

void Player::setCanBuyPizza(bool can) {
    // No change, no save: the game state isn't written again for nothing.
    if (can == getCanBuyPizza()) return;
    if (can) putInt(_gameState, "can_buy_pizza", 1);
    else _gameState->removeObjectForKey("can_buy_pizza");
    saveGameState();
}

bool Player::getCanBuyPizza() const { return utils::parseIntForKey(_gameState, "can_buy_pizza") > 0; }

// --- breakfast: energy once a day

void Player::setBreakfastEligible(bool eligible) {
    putBool(_settings, "breakfast_eligible", eligible);
    saveSettings();
}

bool Player::isBreakfastEligible() const { return utils::getBoolForKey(_settings, "breakfast_eligible"); }

void Player::claimBreakfast(int64_t seconds) {
    putBonusTime(_settings, kBreakfastClaim, seconds);
    // The count stays the same. The call is here because it saves the settings, and the new claim
    // time with them.
    setBreakfastClaimCount(getBreakfastClaimCount());
}

int64_t Player::getBreakfastClaimTime() const { return getBonusTime(_settings, kBreakfastClaim); }

void Player::setBreakfastClaimCount(int count) {
    putInt(_settings, "breakfast_claim_count", count);
    saveSettings();
}

int Player::getBreakfastClaimCount() const { return utils::parseIntForKey(_settings, "breakfast_claim_count"); }

void Player::resetBreakfast() {
    removeBonusTime(_settings, kBreakfastClaim);
    // Takes the highest time seen along with the claims, so nothing of the old breakfast is left
    // to compare with.
    for (const char* key : {"breakfast_claim_count", "breakfast_highest_seen"}) _settings->removeObjectForKey(key);
    saveSettings();
}

void Player::updateFoodBonusHighestSeen(const std::string& prefix) {
    const std::string key = prefix + "_highest_seen";
    const int64_t now = utils::currentTime();
    // Moves forward only: a clock that is put back can't lower it. The value isn't saved here, so
    // it reaches the file with the next save of the settings.
    if (getTime(_settings, key) < now) putTime(_settings, key, now);
}

// --- offers

void Player::closeStarterPackOffer() {
    // A second call does nothing, so a last chance that was already withdrawn isn't offered again.
    if (!_starterPackPending) return;
    _starterPackPending = false;
    _settings->removeObjectForKey("starter_pack_time_start");
    // Also saves the settings, and thereby the removal of the start time above.
    setStarterPackLastChance(true);
}

void Player::setStarterPackLastChance(bool lastChance) {
    putBool(_settings, "starter_pack_last_chance", lastChance);
    saveSettings();
}

bool Player::shouldShowLaunchSale(int64_t lastSeenAtResume) {
    const Sale* sale = SalesManager::getInstance()->getRunningSaleProduct();
    // Only for a product sale that runs while SalesManager has no current sale.
    if (!sale || SalesManager::getInstance()->getCurrentSale()) return false;
    const int64_t now = utils::currentTime();
    // The player must have been here within the last seven days, be out of the tutorial and have a
    // game at least a day old. They must also have last been seen before the sale ended and have
    // paid nothing since it began.
    return now - lastSeenAtResume <= 7 * kDay && !isInTutorial() && now - getCreationTime() >= kDay && lastSeenAtResume < sale->endTime &&
           getLastPaymentTime() < sale->startTime;
}

// Returns the case to announce, or -1 for none. Calling it can change the settings, so it isn't a
// mere question.
int Player::shouldShowPremiumCasePopup() {
    constexpr int kNone = -1;
    if (!isOnline() || !CurrentCity::hasNewPremiumCase(1)) return kNone;
    const int newest = ExclusiveCases::getInstance()->getHighestUnlockableCase();
    const int announced = utils::parseIntForKey(_settings, "premium_last_case_released");
    // Nothing to announce if the newest case already has stages, or if a later one was announced
    // before.
    if (getCaseStages(newest) || newest < announced) return kNone;
    // A case newer than the last one announced starts its own count at 0 and is shown at once,
    // whatever the limit.
    if (newest > announced) {
        putInt(_settings, "premium_last_case_released", newest);
        putInt(_settings, "premium_last_case_popup_nb_seen", 0);
        return newest;
    }
    const int seen = utils::parseIntForKey(_settings, "premium_last_case_popup_nb_seen");
    // With a limit of 3, a case already announced is shown again while the count is 0, 1 or 2. The
    // count grows only through incrementPremiumCasePopupSeen, so whoever shows the popup has to
    // call it.
    return seen < FlashVars::getEcNewCaseNbTimesShowPopup() ? newest : kNone;
}

void Player::incrementPremiumCasePopupSeen() {
    putInt(_settings, "premium_last_case_popup_nb_seen", utils::parseIntForKey(_settings, "premium_last_case_popup_nb_seen") + 1);
    saveSettings();
}

void Player::setLastFofTimestamp() {
    putLong(_settings, "last_fof_timestamp", utils::currentTime());
    saveSettings();
}

int64_t Player::getLastFofTimestamp() const { return utils::parseLongForKey(_settings, "last_fof_timestamp"); }

CCDictionary* Player::getSubscriptions() { return utils::getDictionaryForKey(_gameState, "subscriptions", true, true); }

// --- groups

int Player::getAbGroup() const { return utils::parseIntForKey(_gameState, "ab_group"); }

// -1 means that no group was assigned; 0 can be a stored group.
int Player::getAbGroupMobile() const { return static_cast<int>(getLongOr(_gameState, "ab_group_mobile", -1)); }

// Changes memory only; the caller has to save the game state.
void Player::setAbGroupMobile(int group) { putInt(_gameState, "ab_group_mobile", group); }

// --- advertisements

void Player::setAdFree() {
    // Lies in the settings, not in the game state, so resetGameState leaves it alone while
    // resetSettings removes it.
    putBool(_settings, "ad_free", true);
    saveSettings();
}

bool Player::isAdFree() const { return utils::getBoolForKey(_settings, "ad_free"); }

}  // namespace vorlane
