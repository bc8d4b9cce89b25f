#include "Managers/Rewards/starBurners.h"

#include <algorithm>

#include "Case/CurrentCity.h"
#include "Content/FlashVars.h"
#include "Managers/Stickers/StickerCollection.h"
#include "Player/Player.h"
#include "Text/TextManager.h"
#include "Util/utils.h"
#include "cocos2d/base/CCDictionary.h"

namespace vorlane::starBurners {

Family getFamily(const std::string& type) {
    if (type == "stickers") return Family::Stickers;
    if (type.find("food_") != std::string::npos && !FlashVars::getFoodName(type).empty()) return Family::Food;
    return type == "energy" ? Family::Energy : type == "coins" ? Family::Coins : Family::None;
}

// The first case comes before the stickers.
std::vector<RewardItemData> getPrizes() {
    std::vector<RewardItemData> prizes;
    for (const auto& [id, entry] : utils::getRecords(FlashVars::getRuleDictionary("star_burners_collection"))) {
        RewardItemData prize{utils::getStringForKey(entry, "type"), utils::getIntForKey(entry, "quantity"), utils::getIntForKey(entry, "cost")};
        const Family family = getFamily(prize.type);
        const bool isTooEarly = family == Family::Stickers && CurrentCity::getInstance()->getCurrentCaseId() <= 1;
        if (family != Family::None && !isTooEarly) prizes.push_back(prize);
    }
    std::stable_sort(prizes.begin(), prizes.end(), [](const RewardItemData& a, const RewardItemData& b) { return a.cost < b.cost; });
    return prizes;
}

std::vector<RewardItemData> convert(int stars) {
    std::vector<RewardItemData> taken = getPrizes();
    std::reverse(taken.begin(), taken.end());
    for (RewardItemData& prize : taken) {
        const int times = prize.cost > 0 ? stars / prize.cost : 0;
        stars -= times * prize.cost;
        prize.quantity *= times;
    }
    taken.erase(std::remove_if(taken.begin(), taken.end(), [](const RewardItemData& prize) { return prize.quantity == 0; }), taken.end());
    return taken;
}

std::string getName(const RewardItemData& prize) {
    const std::string quantity = std::to_string(prize.quantity);
    switch (getFamily(prize.type)) {
        case Family::Food: return TextManager::getText(FlashVars::getFoodName(prize.type));
        case Family::Stickers:
            if (prize.quantity == 1) return TextManager::getText("CollectionStickerPacksNbOne");
            return TextManager::getTextWithArgs("CollectionStickerPacksNb", {quantity});
        case Family::Energy: return TextManager::getTextWithArgs("NotepadStarBurnerEnergy", {quantity});
        default: return TextManager::getTextWithArgs("NotepadStarBurnerCoins", {quantity});
    }
}

void give(const RewardItemData& prize) {
    Player* player = Player::getInstance();
    player->saveTogether([&] {
        switch (getFamily(prize.type)) {
            case Family::Food: player->addInventoryItem(prize.type, prize.quantity); break;
            case Family::Stickers:
                StickerCollection::getInstance()->addPacks(
                    {"win", StickerCollection::getPackCase(CurrentCity::getInstance()->getCurrentCaseId())}, prize.quantity, true);
                break;
            case Family::Energy: player->addEnergy(prize.quantity, true, false); break;
            case Family::Coins: player->addCoins(prize.quantity, false); break;
            case Family::None: return;
        }
        player->commitAvailableStars();  // the stars are spent
        player->saveGameState();
    });
}

}  // namespace vorlane::starBurners
