/*
 * Works out how long the two energy bonuses still run and when breakfast can be claimed, from
 * times that the player keeps. Nothing is stored here, so each answer depends on the clock at that
 * moment. A negative start or claim time means that there is no bonus. getPizzaState and
 * getBreakfastState do the tidying: they clear what has ended, and for breakfast first count the
 * missed days.
 */
#include "Managers/Rewards/FoodBonusManager.h"

#include <algorithm>

#include "Content/FlashVars.h"
#include "Player/Player.h"
#include "Util/utilsMath.h"

namespace vorlane {

namespace {

using utils::kDay;

int getParameter(const char* key, int whenMissing) {
    const int value = FlashVars::getInt(std::string("food_bonus.") + key);
    // A 0 in the rules counts as missing, so no parameter can be set to 0.
    return value ? value : whenMissing;
}

int getPizzaDuration() { return getParameter("pizza.duration", 7 * kDay); }

// Of breakfast; a new one begins with each multiple of it.
int getClaimPeriod() { return getParameter("breakfast.claim_timer", kDay); }

// Since the last claim, up to the beginning of the present period. Above 0, a new one has begun since.
int64_t getClaimAge() {
    const int64_t now = utils::currentTime();
    // With a period of 100 at 250, the present period began at 200: a claim at 180 gives 20, one
    // at 210 gives -10.
    return now - Player::getInstance()->getBreakfastClaimTime() - now % getClaimPeriod();
}

}  // namespace

FoodBonusManager* FoodBonusManager::getInstance() {
    static auto* manager = new FoodBonusManager;
    return manager;
}

int FoodBonusManager::getPizzaSecondsLeft() const {
    const int64_t start = Player::getInstance()->getPizzaStart();
    if (start < 0) return 0;
    const int64_t left = start + getPizzaDuration() - utils::currentTime();
    return left > 0 ? static_cast<int>(std::min<int64_t>(left, getPizzaDuration())) : -1;  // no longer, whatever the clock does
}

// Whole days; 36 hours would give 1.
int FoodBonusManager::getPizzaDays() const { return getPizzaDuration() / kDay; }

int FoodBonusManager::getPizzaBonusEnergy() const { return getParameter("pizza.bonus_energy", 60); }

int FoodBonusManager::getPizzaClaimEnergy() const { return isPizzaActive() ? getPizzaBonusEnergy() : 0; }

void FoodBonusManager::getPizzaState() {
    // Until this has run, a pizza that ended still gives -1, which isPizzaActive counts as active.
    if (getPizzaSecondsLeft() < 0) Player::getInstance()->clearPizzaStart();
}

void FoodBonusManager::onPurchase() {
    Player* player = Player::getInstance();
    player->saveTogether([player] {
        // Set first, because the pizza raises the maximum up to which the energy is then filled.
        player->setPizzaStart(utils::currentTime());
        if (player->getEnergy() < Player::getEnergyMax()) player->setEnergy(Player::getEnergyMax(), false, true, false);
        if (PlayerEnergyGauge* gauge = player->getEnergyGauge()) gauge->refresh(true);
        player->setCanBuyPizza(true);
    });
}

// --- breakfast

int FoodBonusManager::getBreakfastEnergy() const { return getParameter("breakfast.bonus_energy", 60); }

int FoodBonusManager::getBreakfastDays() const { return getParameter("breakfast.duration", 7 * kDay) / kDay; }

bool FoodBonusManager::canClaimBreakfastNow() const { return Player::getInstance()->getBreakfastClaimTime() < 0 || getClaimAge() > 0; }

void FoodBonusManager::claimBreakfast() {
    Player* player = Player::getInstance();
    player->saveTogether([=] {
        player->claimBreakfast(utils::currentTime());
        player->setBreakfastClaimCount(player->getBreakfastClaimCount() + 1);
        player->addEnergy(getBreakfastEnergy(), true, true);
    });
}

int FoodBonusManager::getBreakfastSecondsToClaim() const {
    const Player* player = Player::getInstance();
    const int64_t last = player->getBreakfastClaimTime(), left = getBreakfastDays() - player->getBreakfastClaimCount();
    if (last < 0) return 0;
    if (left < 0) return -1;
    const int64_t end = last + (left + 1) * kDay;
    // Ends with the last second of a period. For periods of a day, a first claim on day 10 with 7
    // days has 6 left, so end falls on day 17 and is cut back to the close of day 16.
    const int seconds = static_cast<int>(end - end % getClaimPeriod() - 1 - utils::currentTime());
    // With less than a day to go, just today's claim can be left; once that is taken, the
    // breakfast is over.
    return seconds > 0 && (seconds >= kDay || canClaimBreakfastNow()) ? seconds : -1;
}

void FoodBonusManager::_normaliseBreakfast() {
    Player* player = Player::getInstance();
    const int64_t age = getClaimAge(), now = utils::currentTime();
    if (player->getBreakfastClaimTime() < 0 || (age < kDay && age > -kDay)) return;
    // Claimed at noon on day 10 and seen on day 12, the age is a day and a half, so day 11 counts
    // as missed. A claim that lies a day or more ahead adds nothing.
    if (age > 0) player->setBreakfastClaimCount(player->getBreakfastClaimCount() + static_cast<int>(age / kDay));
    // Ten seconds before today, so today can be claimed, and a second call finds nothing more to
    // count.
    player->claimBreakfast(now - now % kDay - 10);
}

void FoodBonusManager::getBreakfastState() {
    // Must come first, since the end is worked out from the claim time and count that it corrects.
    _normaliseBreakfast();
    if (getBreakfastSecondsToClaim() < 0) Player::getInstance()->resetBreakfast();
}

void FoodBonusManager::updateFromPlayer() {
    Player* player = Player::getInstance();
    if (isPizzaActive()) player->updateFoodBonusHighestSeen("pizza");
    if (player->getBreakfastClaimTime() > 0) player->updateFoodBonusHighestSeen("breakfast");
}

}  // namespace vorlane
