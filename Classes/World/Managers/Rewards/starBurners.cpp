/*
 * Turns the stars left over in the current case into prizes from the rules. getPrizes() lists what
 * is on offer, convert() spends a number of stars on it from the dearest down, and giveAll() hands
 * out the result prize by prize through give(). The star count has to be lowered before each
 * give(), which commits and saves it.
 */
#include "Managers/Rewards/starBurners.h"

#include <algorithm>

#include "Case/CurrentCity.h"
#include "Content/FlashVars.h"
#include "Managers/Rewards/rewardKinds.h"
#include "Managers/Stickers/StickerCollection.h"
#include "Player/Player.h"
#include "Util/utils.h"
#include "cocos2d/base/CCDictionary.h"

namespace vorlane::starBurners {

namespace {

// The first case comes before the stickers, and in a full album a pack could only bring doubles.
bool areStickersWanted() {
    const int caseId = CurrentCity::getInstance()->getCurrentCaseId(), pages = StickerCollection::getPackCase(caseId);
    return caseId > 1 && !StickerCollection::getInstance()->isAlbumFull(CurrentCity::getCityIdOfCase(pages));
}

}  // namespace

std::vector<RewardItemData> getPrizes() {
    std::vector<RewardItemData> prizes;
    for (const auto& [id, entry] : utils::getRecords(FlashVars::getRuleDictionary("star_burners_collection"))) {
        RewardItemData prize{utils::getStringForKey(entry, "type"), utils::getIntForKey(entry, "quantity"), utils::getIntForKey(entry, "cost")};
        const bool isWanted = prize.type != "stickers" || areStickersWanted();
        // Kinds that giveReward() doesn't know are left out, so no stars are spent on a prize that
        // would give nothing.
        if (isRewardKnown(prize.type) && isWanted) prizes.push_back(prize);
    }
    std::stable_sort(prizes.begin(), prizes.end(), [](const RewardItemData& a, const RewardItemData& b) { return a.cost < b.cost; });
    return prizes;
}

// Takes as many of the dearest prize as the stars allow, then goes on with the rest. With costs of
// 20, 5 and 1, 47 stars become two, one and two of them. A prize without a positive cost is taken
// 0 times and drops out at the end, and stars too few for the cheapest are not used.
std::vector<RewardItemData> convert(int stars) {
    std::vector<RewardItemData> taken = getPrizes();
    std::reverse(taken.begin(), taken.end());
    for (RewardItemData& prize : taken) {
        const int times = prize.cost > 0 ? stars / prize.cost : 0;
        stars -= times * prize.cost;
        prize.quantity *= times;
        prize.cost *= times;
    }
    taken.erase(std::remove_if(taken.begin(), taken.end(), [](const RewardItemData& prize) { return prize.quantity == 0; }), taken.end());
    return taken;
}

// The prize is a copy because giveReward() may write a card number into it.
void give(RewardItemData prize) {
    Player* player = Player::getInstance();
    player->saveTogether([&] {
        giveReward(prize, false);
        player->commitAvailableStars();  // the stars are spent
        player->saveGameState();
    });
}

void giveAll() {
    Player* player = Player::getInstance();
    const int caseId = CurrentCity::getInstance()->getCurrentCaseId();
    player->saveTogether([=] {
        for (const RewardItemData& prize : convert(player->getAvailableStars(caseId))) {
            // Comes before give(), so that the save in there already holds the lower count along
            // with the prize.
            player->setAvailableStars(caseId, player->getAvailableStars(caseId) - prize.cost);
            give(prize);
            player->addPrizeNews(prize);
        }
    });
}

}  // namespace vorlane::starBurners
