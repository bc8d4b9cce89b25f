/*
 * Maps each reward type to a row of one table, which holds its server number, the text that counts
 * it and the function that hands it out. Questions about a reward and the giving itself all look
 * up that row, so they agree on which kinds exist. giveReward() doesn't check the quantity;
 * callers with rewards from outside ask canBeGiven() first.
 */
#include "Managers/Rewards/rewardKinds.h"

#include <algorithm>
#include <cstdlib>
#include <iterator>

#include "Case/CurrentCity.h"
#include "Managers/Avatar/AvatarManager.h"
#include "Managers/Rewards/BoosterManager.h"
#include "Managers/Stickers/StickerCollection.h"
#include "Player/Player.h"
#include "Text/TextManager.h"
#include "Util/utils.h"

namespace vorlane {

namespace {

void giveCoins(Player* player, RewardItemData& reward, bool isShownAtOnce) { player->addCoins(reward.quantity, isShownAtOnce); }
void giveXp(Player* player, RewardItemData& reward, bool isShownAtOnce) { player->addXp(reward.quantity, isShownAtOnce); }
void giveEnergy(Player* player, RewardItemData& reward, bool isShownAtOnce) { player->addEnergy(reward.quantity, true, isShownAtOnce); }
void giveFood(Player* player, RewardItemData& reward, bool) { player->addInventoryItem(reward.type, reward.quantity); }
// The quantity plays no part: one item is added, named by the type itself.
void giveClothes(Player* player, RewardItemData& reward, bool) { player->addNewItem(AvatarManager::getItemId(reward.type)); }

// The quantity counts meals, so 2 adds two of each of the three foods.
void giveMeal(Player* player, RewardItemData& reward, bool) {
    for (const char* food : {"food_0", "food_1", "food_2"}) player->addInventoryItem(food, reward.quantity);
}

// A card number outside 1 to kDeckCards is replaced by a random one and written back into the
// reward, so the caller can tell which card it became. One card is added whatever the quantity.
void giveCard(Player* player, RewardItemData& reward, bool) {
    if (reward.cardId < 1 || reward.cardId > Player::kDeckCards) reward.cardId = utils::randomInt(1, Player::kDeckCards);
    player->addDeckCards(reward.cardId, 1);
}

void giveBoosters(Player*, RewardItemData& reward, bool) {
    // The number after the underscore is the booster: in "booster_2" the underscore is at 7, so
    // atoi() reads from 8 and gives 2.
    BoosterManager::getInstance()->addStock(std::atoi(reward.type.c_str() + reward.type.find('_') + 1), reward.quantity);
}

void givePacks(Player*, RewardItemData& reward, bool) { StickerCollection::getInstance()->addPacks({"win", 1}, reward.quantity, true); }

void givePacksOfCase(Player*, RewardItemData& reward, bool) {
    const int caseId = StickerCollection::getPackCase(CurrentCity::getInstance()->getCurrentCaseId());
    StickerCollection::getInstance()->addPacks({"win", caseId}, reward.quantity, true);
}

// Several rows share this value, so getRewardType() turns negative numbers away before it
// searches; otherwise -1 would find the first of them.
constexpr int kNone = -1;
constexpr int kMost = 1000000;        // of anything; more, or less than one, is a fault of whoever gives it
constexpr char kClothes[] = "item_";  // and the number of the avatar item

// All give functions share one signature so that they fit in the table; those that don't need the
// player or the flag leave that parameter unnamed.
constexpr struct RewardKind {
    const char* type;
    int number;            // on the game server
    const char* countKey;  // the text that counts them
    void (*give)(Player* player, RewardItemData& reward, bool isShownAtOnce);
    bool isSingle = false;  // whatever its quantity says
} kKinds[] = {
    {"food_0", 0, "JuiceCount", giveFood},
    {"food_1", 1, "ChipsCount", giveFood},
    {"food_2", 2, "BurgerCount", giveFood},
    {"energy", 3, "EnergyCount", giveEnergy},
    {"coins", 4, "CoinCount", giveCoins},
    {"lucky_card", 5, "LuckyCardCount", giveCard, true},
    {"completemeal", 6, "CompleteMealCount", giveMeal},
    {"booster_1", 8, "MagnifierCount", giveBoosters},
    {"booster_2", 9, "ExtraHintCount", giveBoosters},
    {"booster_3", 10, "ComboBoosterCount", giveBoosters},
    {"sticker_pack", 11, "StickerPackCount", givePacks},
    {"stickers", kNone, "StickerPackCount", givePacksOfCase},
    {"xp", kNone, "XpCount", giveXp},
    {kClothes, kNone, "", giveClothes, true},  // each has a name of its own
};

template <class Fits>
const RewardKind* find(Fits fits) {
    const RewardKind* found = std::find_if(std::begin(kKinds), std::end(kKinds), fits);
    return found == std::end(kKinds) ? nullptr : found;
}

// A clothes type carries the number of its item, so it is cut down to the prefix before the
// search: "item_12" finds the row "item_". Other types must match a row exactly.
const RewardKind* findKind(const std::string& type) {
    const std::string name = type.rfind(kClothes, 0) == 0 ? kClothes : type;
    return find([&](const RewardKind& kind) { return name == kind.type; });
}

}  // namespace

bool isRewardKnown(const std::string& type) { return findKind(type) != nullptr; }

// Single kinds pass with any quantity, even 0, since their functions don't read it. For the others
// 1 and 1000000 are both still allowed.
bool canBeGiven(const RewardItemData& reward) {
    const RewardKind* kind = findKind(reward.type);
    return kind && (kind->isSingle || (reward.quantity >= 1 && reward.quantity <= kMost));
}

std::string getRewardType(int number) {
    const RewardKind* kind = number < 0 ? nullptr : find([=](const RewardKind& each) { return each.number == number; });
    return kind ? kind->type : "";
}

// Clothes have an empty text key and so give "" as well, although their kind is known.
std::string describeReward(const RewardItemData& reward) {
    const RewardKind* kind = findKind(reward.type);
    return kind && *kind->countKey ? TextManager::getTextWithArgs(kind->countKey, {utils::formatNumber(std::to_string(reward.quantity))}) : "";
}

void giveReward(RewardItemData& reward, bool isShownAtOnce) {
    if (const RewardKind* kind = findKind(reward.type)) kind->give(Player::getInstance(), reward, isShownAtOnce);
}

}  // namespace vorlane
