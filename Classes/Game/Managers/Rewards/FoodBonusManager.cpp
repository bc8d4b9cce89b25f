/*
 * Works out the bonuses from the start and claim times that the player holds, the clock and the
 * parameters in FlashVars. Nothing is stored here, so the same question can have another answer a
 * moment later.
 */
#include "Managers/Rewards/FoodBonusManager.h"

#include "Content/FlashVars.h"
#include "Player/Player.h"
#include "Util/platform.h"

namespace vorlane {

namespace {

int getParameter(const char* key, int whenMissing) {
    // A parameter set to 0 can't be told from a missing one and gets the default too.
    const int value = FlashVars::getInt(std::string("food_bonus.") + key);
    return value ? value : whenMissing;
}

}  // namespace

FoodBonusManager* FoodBonusManager::getInstance() {
    static auto* manager = new FoodBonusManager;
    return manager;
}

int FoodBonusManager::getPizzaSecondsLeft() const {
    const int start = Player::getInstance()->getPizzaStart();
    if (start < 0) return 0;
    const int left = start + getParameter("pizza.duration", 604800) - platform::getUnixTime();
    // A start of 1000 leaves 1000 + 604800 - 1600 = 604200 at time 1600. When exactly nothing is
    // left the result is already -1.
    return left > 0 ? left : -1;
}

int FoodBonusManager::getPizzaBonusEnergy() const { return getParameter("pizza.bonus_energy", 60); }

int FoodBonusManager::getPizzaClaimEnergy() const { return isPizzaActive() ? getPizzaBonusEnergy() : 0; }

void FoodBonusManager::getPizzaState() {
    if (getPizzaSecondsLeft() < 0) Player::getInstance()->clearPizzaStart();
}

void FoodBonusManager::updateFromPlayer() {
    Player* player = Player::getInstance();
    if (isPizzaActive()) player->updateFoodBonusHighestSeen("pizza");
    if (player->getBreakfastClaimTime() > 0) player->updateFoodBonusHighestSeen("breakfast");
}

}  // namespace vorlane
