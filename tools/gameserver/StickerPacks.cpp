#include "gameserver/StickerPacks.h"

#include <algorithm>
#include <cstdlib>
#include <set>
#include <string>
#include <vector>

#include "Util/utilsBits.h"
#include "gameserver/calls.h"

namespace stickerPacks {

namespace {

using nlohmann::json;

constexpr char kTrade[] = "trade";  // a pack made of doubles
constexpr std::size_t kStickersInPack = 5;
constexpr int kFirstRare = 48, kLastRare = 53;
constexpr int kRarePercent = 5;
constexpr int kDustPerSticker = 20, kDustPerTrade = 100;

struct Pack {
    std::string source;
    int caseId = 0;
};

// As the game chooses it: a traded pack first, then a bought one, each for the latest case.
Pack findNextPack(const json& gameState) {
    const json packs = valueOf(gameState, "stickers_pack", json::object());
    for (const char* source : {kTrade, "buy", "win"}) {
        int latest = 0;
        const json ofSource = valueOf(packs, source, json::object());
        for (const auto& [caseId, count] : ofSource.items()) {
            if (count.is_number_integer() && count.get<int>() > 0) latest = std::max(latest, std::atoi(caseId.c_str()));
        }
        if (latest > 0) return {source, latest};
    }
    return {};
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

// What a pack may hold, by keys.
struct Choice {
    std::vector<std::string> usual, rare;
    std::vector<std::string> missing;  // of both, what the player doesn't have
};

Choice shuffle(const json& gameState, const std::set<int>& cases, std::mt19937& chance) {
    Choice choice;
    const json owned = valueOf(gameState, "stickers_case", json::object());
    for (const int caseId : cases) {
        const std::string id = std::to_string(caseId);
        std::vector<bool> has = vorlane::utils::bitsFromString(valueOf(owned, id, std::string()));
        const int count = caseId == 1 ? 44 : 59;
        has.resize(std::max<std::size_t>(has.size(), count));
        for (int index = 1; index <= count; ++index) {
            const bool isRare = index >= kFirstRare && index <= kLastRare;
            const std::string key = "C" + id + "_" + std::to_string(index);
            (isRare ? choice.rare : choice.usual).push_back(key);
            if (!has[static_cast<std::size_t>(index - 1)]) choice.missing.push_back(key);
        }
    }
    for (auto* keys : {&choice.usual, &choice.rare, &choice.missing}) std::shuffle(keys->begin(), keys->end(), chance);
    return choice;
}

}  // namespace

json open(const json& gameState, std::mt19937& chance) {
    const Pack pack = findNextPack(gameState);
    if (pack.caseId == 0) return {{"no_more_stickers_pack", true}};
    Choice choice = shuffle(gameState, findCases(gameState, pack.caseId), chance);
    std::vector<std::string> stickers;
    // Five doubles make a new pack. If that held doubles alone, the last stickers would take a hundred packs in a row.
    if (pack.source == kTrade && !choice.missing.empty()) stickers.push_back(choice.missing.back());
    while (stickers.size() < kStickersInPack) {
        auto& kind = !choice.rare.empty() && static_cast<int>(chance() % 100) < kRarePercent ? choice.rare : choice.usual;
        if (std::find(stickers.begin(), stickers.end(), kind.back()) == stickers.end()) stickers.push_back(kind.back());
        kind.pop_back();
    }
    std::shuffle(stickers.begin(), stickers.end(), chance);
    return {{"stickers", stickers}, {"dust_per_sticker", kDustPerSticker}, {"dust_per_trade", kDustPerTrade}};
}

}  // namespace stickerPacks
