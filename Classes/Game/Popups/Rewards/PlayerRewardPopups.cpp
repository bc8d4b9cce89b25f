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

namespace {

// Popups that follow one another, each above the popup in which the level was gained. They belong to the one that is open.
class PopupRow : public CCObject, public PopupDelegate {
public:
    static void open(const std::vector<Popup*>& popups, PopupDelegate* delegate) {
        auto* row = autoreleased(new PopupRow(popups, delegate));
        row->_openNext();
    }

    void popupDidClose(Popup*) override { _openNext(); }

private:
    PopupRow(const std::vector<Popup*>& popups, PopupDelegate* delegate) : _waiting(popups.begin(), popups.end()), _delegate(delegate) {}

    void _openNext() {
        const RefPtr<Popup> next = _waiting.front();
        _waiting.erase(_waiting.begin());
        next->setUserObject(this);
        next->setDelegate(_waiting.empty() ? _delegate : this);
        next->open();
    }

    std::vector<RefPtr<Popup>> _waiting;
    PopupDelegate* const _delegate;
};

}  // namespace

bool Player::showLevelUpPopups(PopupDelegate* delegate, bool energyRefilled, bool openNow) {
    if (!levelUpPending) return false;
    std::vector<Popup*> popups{LevelUpPopup::create(rankUpPending, energyRefilled)};
    if (rankUpPending) popups.push_back(RankUpPopup::create());
    for (const RewardItemData& item : getNewAvatarItemsForLevel()) popups.push_back(NewAvatarItemPopup::create(item));
    if (boostersUnlockedPending) popups.push_back(BoostersUnlockedPopup::create());
    levelUpPending = rankUpPending = boostersUnlockedPending = false;
    levelUpShown = true;

    popups.erase(std::remove(popups.begin(), popups.end(), nullptr), popups.end());
    if (popups.empty()) return false;
    if (openNow) {
        PopupRow::open(popups, delegate);
        return true;
    }
    popups.back()->setDelegate(delegate);
    for (Popup* popup : popups) popup->enqueue(popup == popups.front() ? Popup::kNext : Popup::kLast);
    return true;
}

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
