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

constexpr int kDay = 86400;
constexpr int kLastBonusDay = 5;
constexpr int kMaxSpins = 5;

// Days between a time and now, by the calendar; a time to come counts as today.
int64_t getDaysSince(int64_t time, int64_t now) { return std::max<int64_t>(0, now / kDay - time / kDay); }

}  // namespace

void Player::setDailyBonusDay(int day) { putInt(_settings, "day", std::max(1, day)); }

int Player::getDailyBonusDay() const { return std::max(1, utils::parseIntForKey(_settings, "day")); }

bool Player::hasDailyBonusClaimTime() const { return utils::parseLongForKey(_settings, "dailybonus_claim_time") != 0; }

bool Player::claimDailyBonus(int64_t now) {
    const int64_t days = getDaysSince(utils::parseLongForKey(_settings, "dailybonus_claim_time"), now);
    const bool first = !hasDailyBonusClaimTime();
    if (!first && days == 0) return false;
    setDailyBonusDay(first || days > 1 ? 1 : std::min(getDailyBonusDay() + 1, kLastBonusDay));
    putLong(_settings, "dailybonus_claim_time", now);
    _dailyBonusCollected = true;
    saveSettings();
    return true;
}

// For players of the social network the server decides.
void Player::setServerTime(int64_t seconds) {
    if (!hasDailyBonusClaimTime() || isFacebookConnected()) return;
    _dailyBonusCollected = getDaysSince(utils::parseLongForKey(_settings, "dailybonus_claim_time"), seconds) == 0;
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
    if (!_settings->objectForKey("spin_count")) setSpinCount(0);
    return utils::parseIntForKey(_settings, "spin_count");
}

void Player::setMaxSpinCount(int count) {
    putInt(_settings, "max_spin_count", count);
    saveSettings();
}

int Player::getMaxSpinCount() const {
    return _settings->objectForKey("max_spin_count") ? utils::parseIntForKey(_settings, "max_spin_count") : kMaxSpins;
}

bool Player::canSpinDailyWheel() {
    if (!isOnline()) return false;
    if (!isDailyBonusCollected() || hasTicket(kVideoTurn)) return true;
    return AdsConfig::getInstance()->canShowRewardedVideo(kSpinVideo) && VideoAdHelper::getInstance()->areVideoAdsAvailable() &&
           getSpinCount() < getMaxSpinCount();
}

}  // namespace vorlane
