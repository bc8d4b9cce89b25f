#pragma once

#include "vorlane.h"

namespace vorlane {

// Two bonuses that give energy over days: the pizza raises the maximum, breakfast can be claimed once a day. Their times lie in the
// player's settings.
class FoodBonusManager {
public:
    static FoodBonusManager* getInstance();

    int getPizzaSecondsLeft() const;  // 0: none was bought, -1: it has ended
    bool isPizzaActive() const { return getPizzaSecondsLeft() != 0; }
    int getPizzaBonusEnergy() const;
    int getPizzaClaimEnergy() const;  // the same while it lasts, else 0
    void getPizzaState();             // clears one that has ended

    void updateFromPlayer();  // notes the latest time seen while a bonus runs

private:
    FoodBonusManager() = default;
};

}  // namespace vorlane
