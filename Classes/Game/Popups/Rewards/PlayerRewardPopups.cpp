// What is shown to the player for a new level and for an elite medal.

#include <algorithm>

#include "Managers/Avatar/AvatarItem.h"
#include "Managers/Avatar/AvatarManager.h"
#include "Managers/Rewards/RewardItemData.h"
#include "Player/Player.h"
#include "Popup/Popup.h"
#include "Popups/Avatar/NewAvatarItemPopup.h"
#include "Popups/Avatar/NewAvatarOutfitPopup.h"
#include "Popups/Rewards/BoostersUnlockedPopup.h"
#include "Popups/Rewards/LevelUpPopup.h"
#include "Popups/Rewards/RankUpPopup.h"

namespace vorlane {

// Builds the row in a fixed order: level, rank, avatar items, boosters. Answers false when no
// level is pending. Only the last popup of the row gets the delegate, so its events mark the end
// of the row.
bool Player::showLevelUpPopups(PopupDelegate* delegate, bool energyRefilled, bool openNow) {
    if (!levelUpPending) return false;
    std::vector<Popup*> popups{LevelUpPopup::create(rankUpPending, energyRefilled)};
    if (rankUpPending) popups.push_back(RankUpPopup::create());
    const std::vector<RewardItemData> items = getNewAvatarItemsForLevel();
    if (items.size() == 1) popups.push_back(NewAvatarItemPopup::create(items[0]));
    else popups.push_back(NewAvatarOutfitPopup::create(items));  // or null
    if (boostersUnlockedPending) popups.push_back(BoostersUnlockedPopup::create());
    _forgetUntoldLevels();
    levelUpShown = true;

    // Factories may answer null, so the gaps go first; otherwise back() could be null when it gets
    // the delegate.
    popups.erase(std::remove(popups.begin(), popups.end(), nullptr), popups.end());
    if (popups.empty()) return false;
    popups.back()->setDelegate(delegate);
    if (openNow) {
        popups.front()->open();
        // Runs backwards because each popup goes ahead of those that wait: with four popups, 3, 2
        // and 1 are queued in turn and then appear as 1, 2, 3.
        for (std::size_t i = popups.size() - 1; i > 0; --i) popups[i]->enqueue(Popup::kNext);  // each before those that wait already
    } else {
        for (Popup* popup : popups) popup->enqueue(Popup::kLast);
    }
    return true;
}

// Marks each unlocked item of the medal as new, but queues a popup only if one of them is not a
// face. Two faces alone are recorded silently.
void Player::showRingItemPopups(int medal) {
    const AvatarManager* manager = AvatarManager::getInstance();
    const std::vector<RewardItemData> items = _getFittingItems(manager->getItemsUnlockedByRing(medal));
    bool worthShowing = false;
    for (const RewardItemData& reward : items) {
        const AvatarItem* item = manager->getItemByKey(reward.type);
        if (!item || !manager->isItemUnlocked(item->getId())) continue;
        addNewItem(item->getId());
        worthShowing |= item->getCategory() != "face";
    }
    Popup* popup = worthShowing ? NewAvatarOutfitPopup::create(items) : nullptr;
    if (popup) popup->enqueue(Popup::kLast);
}

}  // namespace vorlane
