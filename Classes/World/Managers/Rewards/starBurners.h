#pragma once

#include <string>
#include <vector>

#include "Managers/Rewards/RewardItemData.h"
#include "vorlane.h"

namespace vorlane {

// Prizes for stars that are left over at the end of a case.
namespace starBurners {

enum class Family { None = -1, Food = 0, Stickers = 1, Energy = 2, Coins = 3 };
Family getFamily(const std::string& type);

std::vector<RewardItemData> getPrizes();                // of the rules, for the current case; the cheapest first
std::vector<RewardItemData> convert(int stars);         // what so many stars are worth, the dearest first; quantities are sums
std::string getName(const RewardItemData& prize);       // "3 sticker packs"
void give(const RewardItemData& prize);                 // to the player; saves

}  // namespace starBurners
}  // namespace vorlane
