/*
 * Draws prizes by weight from two fixed tables, one for each wheel. The daily wheel is answered in
 * two steps: listParts gives the parts for a day, and turn gives the index of the winning one, so
 * both have to keep the order of kParts. The link wheel answers prize and parts at once.
 */
#include "gameserver/dailySpin.h"

#include <algorithm>
#include <vector>

namespace dailySpin {

namespace {

// The weights of kParts add up to 100, so the jackpot has 1 chance in 100, and 10 in 109 on the
// last day.
constexpr int kLastDay = 5, kJackpotWeight = 10;  // of the last day, on which it is worth coming back for

constexpr struct {
    const char* type;
    int quantity, more;  // on the first day, and on each one after it
    int weight;
} kParts[] = {{"coins", 2000, 0, 1},     {"energy", 10, 5, 8},   {"coins", 50, 25, 8}, {"lucky_card", 1, 0, 34}, {"xp", 10, 5, 12},
              {"completemeal", 1, 0, 3}, {"coins", 150, 50, 10}, {"food_0", 2, 0, 10}, {"booster_1", 1, 0, 8},   {"energy", 25, 5, 6}};

// By the numbers that links have for the kinds of rewards.
constexpr struct { int type, quantity, weight; } kLinkPrizes[] = {{4, 500, 4}, {3, 20, 4}, {5, 1, 6}, {2, 1, 3}, {8, 1, 2}, {6, 1, 1}};

std::size_t draw(const std::vector<int>& weights, std::mt19937& chance) {
    return std::discrete_distribution<std::size_t>(weights.begin(), weights.end())(chance);
}

template <class Prizes>
std::vector<int> listWeights(const Prizes& prizes) {
    std::vector<int> weights;
    for (const auto& prize : prizes) weights.push_back(prize.weight);
    return weights;
}

}  // namespace

nlohmann::json listParts(int day) {
    // On day 3, two days count: the first energy part grows from 10 to 20. Day 0 is taken as 1,
    // day 9 as 5.
    const int daysBefore = std::clamp(day, 1, kLastDay) - 1;
    nlohmann::json parts = nlohmann::json::array();
    for (const auto& part : kParts) parts.push_back({part.type, part.quantity + daysBefore * part.more});
    return parts;
}

nlohmann::json turn(int spinCount, int day, std::mt19937& chance) {
    std::vector<int> weights = listWeights(kParts);
    if (day >= kLastDay) weights.front() = kJackpotWeight;
    // The fifth turn is the last: its answer allows no other.
    return {{"spin_reward", draw(weights, chance)}, {"can_respin", spinCount < kMaxSpins ? 1 : 0}};
}

nlohmann::json turnLinkWheel(std::mt19937& chance) {
    nlohmann::json items = nlohmann::json::array();
    for (const auto& prize : kLinkPrizes) items.push_back(prize.type);
    const auto& prize = kLinkPrizes[draw(listWeights(kLinkPrizes), chance)];
    return {{"type", prize.type}, {"quantity", prize.quantity}, {"lucky_card_id", 0}, {"wheel_of_fortune", 1}, {"wheel_of_fortune_items", items}};
}

}  // namespace dailySpin
