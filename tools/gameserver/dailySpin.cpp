#include "gameserver/dailySpin.h"

#include <random>

namespace dailySpin {

namespace {

constexpr struct {
    const char* type;
    int quantity, weight;
} kParts[] = {{"coins", 2000, 1},    {"energy", 10, 16}, {"coins", 50, 16},  {"lucky_card", 1, 18}, {"xp", 10, 12},
              {"completemeal", 1, 3}, {"coins", 150, 10}, {"food_0", 2, 10}, {"booster_1", 1, 8},   {"energy", 25, 6}};

int drawPart() {
    static std::mt19937 engine(std::random_device{}());
    std::vector<int> weights;
    for (const auto& part : kParts) weights.push_back(part.weight);
    return std::discrete_distribution<int>(weights.begin(), weights.end())(engine);
}

}  // namespace

nlohmann::json listParts() {
    nlohmann::json parts = nlohmann::json::array();
    for (const auto& part : kParts) parts.push_back({part.type, part.quantity});
    return parts;
}

nlohmann::json turn(int spinCount) { return {{"spin_reward", drawPart()}, {"can_respin", spinCount < kMaxSpins ? 1 : 0}}; }

}  // namespace dailySpin
