/*
 * Picks the items a player must find and settles the order they are asked for. choose() goes from
 * the highest rank down, drawing at random within each, so quotas decide who gets in and a last
 * shuffle decides the order. The lists share the scene's item pointers; nothing is copied here.
 */
#include "Screens/Stage/sceneGoals.h"

#include <climits>
#include <numeric>

#include "Util/utils.h"

namespace vorlane::sceneGoals {

namespace {

constexpr int kKeyItem = 4;  // stands above the classes

int rankOf(const HOItem* item) { return item->getNodeId() >= 0 ? kKeyItem : item->getItemClass(); }

void take(CCArray* pool, CCArray* goals, int count) {
    utils::shuffleArray(pool);
    for (int i = 0; i < std::min(count, pool->count()); ++i) goals->addObject(pool->objectAtIndex(i));
}

}  // namespace

CCArray* choose(CCArray* items, const std::vector<int>& quotas) {
    CCArray* goals = CCArray::create();
    const int total = std::min(kMostGoals, std::accumulate(quotas.begin(), quotas.end(), 0));
    for (int rank = kKeyItem; rank > 0; --rank) {
        CCArray* pool = CCArray::create();
        for (auto* item : items->as<HOItem>()) {
            if (rankOf(item) == rank) pool->addObject(item);
        }
        const auto index = static_cast<std::size_t>(rank - 1);
        // Key items have no quota of their own but use up the total. With quotas {5, 3, 2} and 4
        // key items, the total is 10: 4 key items, 2 of class 3, 3 of class 2, and just 1 of class
        // 1.
        const int quota = rank == kKeyItem ? INT_MAX : index < quotas.size() ? quotas[index] : 0;
        take(pool, goals, std::min(quota, total - goals->count()));
    }
    utils::shuffleArray(goals);
    return goals;
}

CCArray* findByNames(CCArray* items, const std::vector<std::string>& names) {
    CCArray* goals = CCArray::create();
    for (const std::string& name : names) {
        for (auto* item : items->as<HOItem>()) {
            if (item->getName() != name) continue;
            goals->addObject(item);
            break;
        }
    }
    return goals;
}

void bringForward(CCArray* goals, HOItem* item, int places) {
    const int index = goals->indexOfObject(item);
    // Past this check index >= places, so the random partner lies before it and within the array.
    if (index < places || places < 1) return;
    goals->exchangeObjectAtIndex(index, utils::randomInt(0, places - 1));
}

}  // namespace vorlane::sceneGoals
