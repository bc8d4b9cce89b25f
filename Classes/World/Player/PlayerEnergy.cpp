// Energy: what scenes cost, and what comes back with time.

#include <algorithm>

#include "Content/FlashVars.h"
#include "Managers/Rewards/FoodBonusManager.h"
#include "Managers/Rewards/TrophyManager.h"
#include "Managers/Shop/SubscriptionManager.h"
#include "Player/Player.h"
#include "Player/storedValues.h"
#include "Util/utils.h"
#include "cocos2d/director/CCDirector.h"
#include "cocos2d/director/CCScheduler.h"

namespace vorlane {

namespace {

// Changes the energy kept in _settings and brings it back with time. Each change made here goes
// through setEnergy, which also updates the gauge, the trophy and the files. While energy is below
// the maximum, a scheduler ticks once a second, _refillCountdown holds the seconds left, and
// "energy_last_time" holds the moment when the running period began. That moment is saved, so
// refillEnergy can work out at the next start what came back in the meantime. Timer starts go
// through startEnergyRefillTimer, which keeps the countdown and the saved moment in step.
constexpr int kLowEnergy = 20;
constexpr char kLoginRewarded[] = "login_rewarded";  // with so much energy

// Of one refill period, in seconds. Without the parameters there is none, and no energy comes back.
int getRefillDuration() { return std::max(0, FlashVars::getInt("energy_refill_duration")); }

}  // namespace

int Player::getEnergy() const {
    // A store without the value gets the first energy here, in memory only; it reaches the file
    // with the next save of the settings.
    if (!_settings->objectForKey("energy")) putInt(_settings, "energy", kFirstEnergy);
    return utils::parseIntForKey(_settings, "energy");
}

int Player::getEnergyMax() {
    const FoodBonusManager* bonus = FoodBonusManager::getInstance();
    const bool subscribed = SubscriptionManager::getInstance()->isActive("subscription_pizza");
    // The bonus of the subscription takes the place of the claimed one; the two are never added
    // up.
    return FlashVars::getRuleInt("energy_max") + (subscribed ? bonus->getPizzaBonusEnergy() : bonus->getPizzaClaimEnergy());
}

// Takes the value as it is, above the maximum or below 0. The lower limit is kept by the callers,
// such as addEnergy.
void Player::setEnergy(int value, bool animated, bool save, bool notify) {
    putInt(_settings, "energy", value);
    if (notify && _energyGauge) _energyGauge->refreshText(animated);
    const int max = getEnergyMax();
    // The next tick finds the countdown at or below 0 and calls _onEnergyRefill, which stops the
    // timer and, with a full gauge, adds nothing.
    if (value >= max) _refillCountdown = -1;
    // A maximum of 0 doesn't count, or else any energy at all would earn the trophy.
    const bool isOverfull = value > max && max != 0;
    if (isOverfull) TrophyManager::getInstance()->addProgress(TrophyManager::kOverfullEnergy, 1, true);
    // Trophy progress is written with the game state, so an overfull gauge has to save both
    // stores.
    if (save) _save(isOverfull ? kSettings | kGameState : kSettings);
}

void Player::addEnergy(int delta, bool save, bool notify) {
    const int energy = std::max(0, utils::add(getEnergy(), delta));
    setEnergy(energy, true, save, notify);
    // Subtracting delta gives back the value before the change, unless it was cut at 0. Spending
    // 10 from 25 leaves 15, so 20 was crossed and the gauge blinks; from 15 to 5 it doesn't.
    if (energy < kLowEnergy && energy - delta > kLowEnergy && _energyGauge) _energyGauge->blink();
}

void Player::spendEnergy(int amount) {
    const int before = getEnergy(), max = getEnergyMax();
    saveTogether([&] {
        addEnergy(-amount, true, true);
        // Only the step from full to not full starts a period. With a maximum of 100, going from
        // 100 to 90 starts one, but from 90 to 80 leaves the running one alone, which would
        // otherwise lose the seconds already waited.
        if (before >= max && before - amount < max) startEnergyRefillTimer(static_cast<float>(getRefillDuration()));
    });
}

int Player::getLoginReward() const { return _gameState->objectForKey(kLoginRewarded) ? 0 : FlashVars::getFbConnectReward(); }

int Player::getLoginRewardTaken() const { return utils::parseIntForKey(_gameState, kLoginRewarded); }

void Player::takeLoginReward() {
    const int energy = getLoginReward();
    // Zero also when the reward was taken before, so a second call changes nothing.
    if (energy == 0) return;
    // The energy lies in the settings and the mark in the game state. Written together, neither
    // can reach the files without the other.
    saveTogether([&] {
        addEnergy(energy, true, true);
        putInt(_gameState, kLoginRewarded, energy);
        _noteFirstLogin();
        saveGameState();
    });
}

// --- coming back

int64_t Player::getEnergyLastTime() const {
    if (_settings->objectForKey("energy_last_time")) return getTime(_settings, "energy_last_time");
    putTime(_settings, "energy_last_time", utils::currentTime());
    // Zero tells refillEnergy that no period was known, so it starts a whole one instead of
    // counting elapsed time.
    return 0;
}

void Player::setEnergyLastTime(int64_t seconds) {
    putTime(_settings, "energy_last_time", seconds);
    saveSettings();
}

void Player::refillEnergy() {
    const int64_t began = getEnergyLastTime();
    if (began >= 1) refillEnergyForElapsedTime(utils::currentTime() - began);
    else startEnergyRefillTimer(static_cast<float>(getRefillDuration()));
}

void Player::refillEnergyForElapsedTime(int64_t seconds) {
    // The elapsed time is settled below and the timer started anew with what remains; a timer
    // still running could add the same period twice.
    stopEnergyRefillTimer();
    const int duration = getRefillDuration();
    if (seconds < 0) return _refillAfterClockWentBack(seconds);
    if (duration == 0) return;
    // With a period of 300, 1000 seconds give 3 points. The 100 left over aren't lost: the timer
    // then starts with 200 to go.
    const int64_t points = seconds / duration;
    const int max = getEnergyMax();
    saveTogether([&] {
        if (points >= 1 && getEnergy() < max) {
            // Added up in 64 bits and cut to the maximum before the cast, so that even a very long
            // absence fits an int.
            setEnergy(static_cast<int>(std::min<int64_t>(getEnergy() + points, max)), false, true, true);
            setEnergyLastTime(utils::currentTime());  // also of a full gauge: a clock that was ahead may have filled it
        }
        startEnergyRefillTimer(static_cast<float>(duration - seconds % duration));
    });
}

// What a clock that was ahead may have brought goes, but for the small corrections that every clock gets. What was bought or won beyond a full
// gauge stays.
void Player::_refillAfterClockWentBack(int64_t seconds) {
    constexpr int kCorrection = 3600;
    saveTogether([&] {
        // With a maximum of 100, an energy of 130 falls to 30 and one of 80 to 0.
        if (seconds < -kCorrection) setEnergy(std::max(0, getEnergy() - getEnergyMax()), false, true, true);
        // Needed here as well, since startEnergyRefillTimer returns before it sets the time when
        // the gauge is full or there is no refill period.
        setEnergyLastTime(utils::currentTime());
        startEnergyRefillTimer(static_cast<float>(getRefillDuration()));
    });
}

void Player::startEnergyRefillTimer(float seconds) {
    // Without this the selector could be scheduled while an earlier timer still runs.
    stopEnergyRefillTimer();
    const int duration = getRefillDuration();
    if (duration == 0 || getEnergy() >= getEnergyMax()) return;
    _refillCountdown = static_cast<int>(seconds);
    _refillScheduler = CCDirector::sharedDirector()->getScheduler();
    _refillScheduler->scheduleSelector(&Player::_onEnergyRefillTick, this, 1, kCCRepeatForever, 0, false);
    // Reckons back to when the period began: with 200 of 300 seconds left, that is 100 seconds
    // ago. The countdown must be set before.
    setEnergyLastTime(int64_t{utils::currentTime()} + _refillCountdown - duration);
}

void Player::stopEnergyRefillTimer() {
    // Non-null only while the tick is scheduled, so stopping twice does no harm.
    if (!_refillScheduler) return;
    _refillScheduler->unscheduleSelector(&Player::_onEnergyRefillTick, this);
    _refillScheduler = nullptr;
}

// By the clock, too: seconds that the computer sleeps aren't counted here.
void Player::_onEnergyRefillTick(float) {
    const bool isOver = utils::currentTime() - getEnergyLastTime() > getRefillDuration();
    if (_refillCountdown-- <= 0 || isOver) _onEnergyRefill();
}

void Player::_onEnergyRefill() {
    stopEnergyRefillTimer();
    if (getEnergy() >= getEnergyMax()) return;
    const int64_t elapsed = utils::currentTime() - getEnergyLastTime();
    // Two whole periods or more are worked out as elapsed time: with a period of 300, 650 seconds
    // give 2 points and leave 250 to go. Anything less is the ordinary single refill below.
    if (elapsed >= 2 * getRefillDuration()) return refillEnergyForElapsedTime(elapsed);  // the computer was asleep
    addEnergy(FlashVars::getRuleInt("energy_refill_increment"), false, true);
    startEnergyRefillTimer(static_cast<float>(getRefillDuration()));
}

}  // namespace vorlane
