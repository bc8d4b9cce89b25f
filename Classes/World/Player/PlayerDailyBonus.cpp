// The daily wheel: one free spin a day, and more for videos.

#include <algorithm>

#include "Managers/Shop/AdsConfig.h"
#include "Managers/Shop/VideoAdHelper.h"
#include "Player/Player.h"
#include "Player/storedValues.h"
#include "Util/utilsData.h"
#include "Util/utilsMath.h"

namespace vorlane {

namespace {

using utils::kDay;
// Highest day of the series. Both the setter and the getter clamp to 1..5, so a missing or broken
// value reads as a valid day.
constexpr int kLastBonusDay = 5;
constexpr int kMaxSpins = 5;
constexpr char kClaimTime[] = "dailybonus_claim_time";

}  // namespace

// After a fifth day in a row countDailyBonusDays gives 6, and the clamp stores 5 again, so a long
// series stays on the last day.
void Player::setDailyBonusDay(int day) { putInt(_settings, "day", std::clamp(day, 1, kLastBonusDay)); }

int Player::getDailyBonusDay() const { return std::clamp(utils::parseIntForKey(_settings, "day"), 1, kLastBonusDay); }

// Zero stands for "never claimed": resetSettings and forgetDailyBonusClaim both write it.
bool Player::hasDailyBonusClaimTime() const { return utils::parseLongForKey(_settings, kClaimTime) != 0; }

// A claim to come counts as today's.
bool Player::hasClaimedDailyBonus(int64_t now) const {
    // Both times are divided down to whole day numbers, so a new bonus comes when the day number
    // changes, not a full day after the claim.
    return hasDailyBonusClaimTime() && utils::parseLongForKey(_settings, kClaimTime) / kDay >= now / kDay;
}

int Player::countDailyBonusDays(int64_t now) const {
    if (hasClaimedDailyBonus(now)) return getDailyBonusDay();
    // Claimed on day number 100 as day 3: day number 101 gives 4, day number 102 gives 1. A claim
    // time of 0 also ends at 1.
    return utils::parseLongForKey(_settings, kClaimTime) / kDay == now / kDay - 1 ? getDailyBonusDay() + 1 : 1;
}

bool Player::claimDailyBonus(int64_t now) {
    // Set even when the claim is refused, since a refusal means that today's bonus is already
    // taken.
    _dailyBonusCollected = true;
    if (hasClaimedDailyBonus(now)) return false;
    // Must come before the claim time is written: afterwards countDailyBonusDays would see today's
    // claim and return the old day.
    setDailyBonusDay(countDailyBonusDays(now));
    putLong(_settings, kClaimTime, now);
    saveSettings();
    return true;
}

void Player::forgetDailyBonusClaim() { putLong(_settings, kClaimTime, 0); }

// For players of the social network the server decides.
void Player::setServerTime(int64_t seconds) {
    // Without a claim time there is nothing to compare, and the flag stays as it was.
    if (!hasDailyBonusClaimTime() || isFacebookConnected()) return;
    _dailyBonusCollected = hasClaimedDailyBonus(seconds);
    // A new day starts the count at 1. With the default maximum of 5, canSpinDailyWheel then
    // offers videos while the count is 1 to 4.
    if (!_dailyBonusCollected) setSpinCount(1);
}

void Player::setDailyBonusNotifTime() {
    putLong(_settings, "dailybonus_notif_time", utils::currentTime() + kDay);
    saveSettings();
}

int64_t Player::getDailyBonusNotifTime() const { return utils::parseLongForKey(_settings, "dailybonus_notif_time"); }

// --- spins

void Player::setSpinCount(int count) {
    putInt(_settings, "spin_count", count);
    saveSettings();
}

int Player::getSpinCount() {
    // Writes and saves a 0 when the key is missing, which is why this getter isn't const.
    if (!_settings->objectForKey("spin_count")) setSpinCount(0);
    return utils::parseIntForKey(_settings, "spin_count");
}

void Player::setMaxSpinCount(int count) {
    putInt(_settings, "max_spin_count", count);
    saveSettings();
}

int Player::getMaxSpinCount() const {
    // Only a missing key gives the default. A stored 0 counts, and then no video spin is offered.
    return _settings->objectForKey("max_spin_count") ? utils::parseIntForKey(_settings, "max_spin_count") : kMaxSpins;
}

bool Player::canSpinDailyWheel() {
    if (!isOnline()) return false;
    // The free spin and a ticket come first, as they need neither a video nor room under the
    // maximum.
    if (!isDailyBonusCollected() || hasTicket(kVideoTurn)) return true;
    return AdsConfig::getInstance()->canShowRewardedVideo(kSpinVideo) && VideoAdHelper::getInstance()->areVideoAdsAvailable() &&
           getSpinCount() < getMaxSpinCount();
}

}  // namespace vorlane
