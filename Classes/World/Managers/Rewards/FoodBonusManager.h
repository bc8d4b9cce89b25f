#pragma once

#include "vorlane.h"

namespace vorlane {

// Two bonuses that give energy over days: the pizza raises the maximum, breakfast can be claimed once a day. Their times lie in the
// player's settings.
class FoodBonusManager {
public:
    static FoodBonusManager* getInstance();

    // --- the pizza
    int getPizzaSecondsLeft() const;  // 0: none was bought, -1: it has ended
    bool isPizzaActive() const { return getPizzaSecondsLeft() != 0; }
    int getPizzaBonusEnergy() const;
    int getPizzaClaimEnergy() const;  // the same while it lasts, else 0
    int getPizzaDays() const;         // how long one lasts
    void getPizzaState();             // clears one that has ended
    void onPurchase();                // it was delivered

    // --- breakfast. Days are those of UTC.
    int getBreakfastEnergy() const;
    int getBreakfastDays() const;                                                    // how long one lasts
    int getBreakfastSecondsToClaim() const;                                          // until its end; 0: none was bought, -1: it has ended
    bool isBreakfastClaimable() const { return getBreakfastSecondsToClaim() != 0; }  // maybe on another day
    bool canClaimBreakfastNow() const;
    void claimBreakfast();
    void getBreakfastState();  // counts days that were missed, and clears one that has ended
    void onBreakfastPurchased() { claimBreakfast(); }

    void updateFromPlayer();  // notes the latest time seen while a bonus runs

private:
    FoodBonusManager() = default;
    void _normaliseBreakfast();
};

}  // namespace vorlane
