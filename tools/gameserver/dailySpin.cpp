#include "gameserver/dailySpin.h"

#include <random>
#include <vector>

namespace dailySpin {

namespace {

constexpr struct {
    const char* type;
    int quantity, weight;
} kParts[] = {{"coins", 2000, 1},    {"energy", 10, 16}, {"coins", 50, 16},  {"lucky_card", 1, 18}, {"xp", 10, 12},
              {"completemeal", 1, 3}, {"coins", 150, 10}, {"food_0", 2, 10}, {"booster_1", 1, 8},   {"energy", 25, 6}};

// By the numbers that links have for the kinds of rewards.
constexpr struct {
    int type, quantity, weight;
} kLinkPrizes[] = {{4, 500, 4}, {3, 20, 4}, {5, 1, 6}, {2, 1, 3}, {8, 1, 2}, {6, 1, 1}};

template <class Prizes>
std::size_t draw(const Prizes& prizes) {
    static std::mt19937 engine(std::random_device{}());
    std::vector<int> weights;
    for (const auto& prize : prizes) weights.push_back(prize.weight);
    return std::discrete_distribution<std::size_t>(weights.begin(), weights.end())(engine);
}

}  // namespace

nlohmann::json listParts() {
    nlohmann::json parts = nlohmann::json::array();
    for (const auto& part : kParts) parts.push_back({part.type, part.quantity});
    return parts;
}

nlohmann::json turn(int spinCount) { return {{"spin_reward", draw(kParts)}, {"can_respin", spinCount < kMaxSpins ? 1 : 0}}; }

nlohmann::json turnLinkWheel() {
    nlohmann::json items = nlohmann::json::array();
    for (const auto& prize : kLinkPrizes) items.push_back(prize.type);
    const auto& prize = kLinkPrizes[draw(kLinkPrizes)];
    return {{"type", prize.type}, {"quantity", prize.quantity}, {"lucky_card_id", 0}, {"wheel_of_fortune", 1}, {"wheel_of_fortune_items", items}};
}

}  // namespace dailySpin
