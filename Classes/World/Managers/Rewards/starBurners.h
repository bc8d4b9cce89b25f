#pragma once

#include <vector>

#include "Managers/Rewards/RewardItemData.h"
#include "vorlane.h"

namespace vorlane {

// Prizes for stars that are left over at the end of a case.
namespace starBurners {

std::vector<RewardItemData> getPrizes();         // of the rules, for the current case; the cheapest first
std::vector<RewardItemData> convert(int stars);  // what so many stars are worth, the dearest first; quantities and costs are sums
void give(RewardItemData prize);                 // to the player; saves
void giveAll();                                  // for all stars of the current case, as news; saves

}  // namespace starBurners
}  // namespace vorlane
