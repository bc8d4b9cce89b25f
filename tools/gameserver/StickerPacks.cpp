#include "gameserver/StickerPacks.h"

#include <algorithm>
#include <cstdlib>
#include <set>
#include <string>
#include <vector>

#include "gameserver/calls.h"

namespace stickerPacks {

namespace {

using nlohmann::json;

constexpr int kStickersInPack = 5, kFirstRare = 48, kLastRare = 53;
constexpr int kRarePercent = 5;
constexpr int kDustPerSticker = 20, kDustPerTrade = 100;

// As the game chooses it: a traded pack first, then a bought one, each for the latest case.
int findNextPack(const json& gameState) {
    const json packs = valueOf(gameState, "stickers_pack", json::object());
    for (const char* source : {"trade", "buy", "win"}) {
        int latest = 0;
        const json ofSource = valueOf(packs, source, json::object());
        for (const auto& [caseId, count] : ofSource.items()) {
            if (count.is_number_integer() && count.get<int>() > 0) latest = std::max(latest, std::atoi(caseId.c_str()));
        }
        if (latest > 0) return latest;
    }
    return 0;
}

int findCity(int caseId) { return caseId < 100 ? 1 : caseId / 100; }

// The pack's own case, and those of its city whose pages in the album are open: by their medals.
std::set<int> findCases(const json& gameState, int packCase) {
    constexpr int kBronze = 1, kSilver = 2;
    std::set<int> cases = {packCase};
    const json medals = valueOf(gameState, "medals", json::object());
    for (const auto& [id, medal] : medals.items()) {
        const int caseId = std::atoi(id.c_str());
        const bool isOpen = medal.is_number_integer() && medal.get<int64_t>() >= (caseId == 1 ? kBronze : kSilver);
        if (isOpen && caseId > 0 && findCity(caseId) == findCity(packCase)) cases.insert(caseId);
    }
    return cases;
}

// By their keys, the rare ones apart.
void collect(const std::set<int>& cases, std::vector<std::string>& usual, std::vector<std::string>& rare) {
    for (const int caseId : cases) {
        const int count = caseId == 1 ? 44 : 59;
        for (int index = 1; index <= count; ++index) {
            const bool isRare = index >= kFirstRare && index <= kLastRare;
            (isRare ? rare : usual).push_back("C" + std::to_string(caseId) + "_" + std::to_string(index));
        }
    }
}

}  // namespace

json open(const json& gameState, std::mt19937& chance) {
    const int caseId = findNextPack(gameState);
    if (caseId == 0) return {{"no_more_stickers_pack", true}};
    std::vector<std::string> usual, rare;
    collect(findCases(gameState, caseId), usual, rare);
    std::shuffle(usual.begin(), usual.end(), chance);
    std::shuffle(rare.begin(), rare.end(), chance);
    json stickers = json::array();
    for (int i = 0; i < kStickersInPack; ++i) {
        std::vector<std::string>& kind = !rare.empty() && static_cast<int>(chance() % 100) < kRarePercent ? rare : usual;
        stickers.push_back(kind.back());
        kind.pop_back();
    }
    return {{"stickers", stickers}, {"dust_per_sticker", kDustPerSticker}, {"dust_per_trade", kDustPerTrade}};
}

}  // namespace stickerPacks
