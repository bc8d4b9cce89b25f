/*
 * Turns the player's stored news into popups and strikes each one off once it has been told. The
 * three tell methods share _createPopups(), which skips what must wait, makes the popups and notes
 * each with its news in _waiting; they differ only in how they queue the result. _markTold()
 * closes the circle by removing the news of a popup from _waiting and from the player. Until then
 * the news stays with the player, and _waiting keeps it from being shown twice.
 */
#include "Popups/Rewards/NewsTeller.h"

#include <algorithm>
#include <cstdlib>

#include "Case/Case.h"
#include "Case/CurrentCity.h"
#include "Case/StageNode.h"
#include "Managers/Avatar/AvatarItem.h"
#include "Managers/Avatar/AvatarManager.h"
#include "Managers/Pets/PetManager.h"
#include "Managers/Rewards/RewardItemData.h"
#include "Managers/Social/OpenedGift.h"
#include "Player/Player.h"
#include "Popups/Avatar/NewAvatarItemPopup.h"
#include "Popups/Avatar/NewAvatarOutfitPopup.h"
#include "Popups/Pets/petPopups.h"
#include "Popups/Rewards/BonusStageUnlockedPopup.h"
#include "Popups/Rewards/BoostersUnlockedPopup.h"
#include "Popups/Rewards/CrimeSceneMasteredPopup.h"
#include "Popups/Rewards/LevelUpPopup.h"
#include "Popups/Rewards/NewMedalPopup.h"
#include "Popups/Rewards/RankUpPopup.h"
#include "Popups/Rewards/RewardEnergyPopup.h"
#include "Popups/Rewards/RewardPopup.h"
#include "Popups/Rewards/SQRewardPopup.h"
#include "Popups/Stickers/StickerPackPopups.h"
#include "Popups/WheelOfFortune/WheelOfFortunePopup.h"

namespace vorlane {

namespace {

// Its popup shows the scene, which only its open case can do.
bool isOfScene(const News& news) { return news.kind == News::kMasteredScene || news.kind == News::kBonusScene; }

// Null when the case is unknown or not open, or when it has no such stage; _createPopups() then
// leaves the news for later.
StageNode* findScene(const News& news) {
    const Case* owner = CurrentCity::getInstance()->getCase(news.caseId);
    return owner && owner->isOpened() ? owner->getStageNodeById(news.number) : nullptr;
}

// Hands out the ring's unlocked items as well as choosing the popup. Items of the category "face"
// are added but aren't worth a popup alone, so a ring that brings only those gives null, and its
// news is dropped with the items already handed out.
Popup* createRingClothesPopup(int medal) {
    const AvatarManager* manager = AvatarManager::getInstance();
    const std::vector<RewardItemData> items = Player::getInstance()->getAvatarItemsForRing(medal);
    bool worthShowing = false;
    for (const RewardItemData& reward : items) {
        const AvatarItem* item = manager->getItemByKey(reward.type);
        if (!item || !manager->isItemUnlocked(item->getId())) continue;
        Player::getInstance()->addNewItem(item->getId());
        worthShowing |= item->getCategory() != "face";
    }
    return worthShowing ? NewAvatarOutfitPopup::create(items) : nullptr;
}

Popup* createPetPopup(const News& news) {
    // The detail holds the pet's id as text; atoi() makes 0 of anything that isn't a number.
    const Pet* pet = PetManager::getInstance()->getPet(std::atoi(news.detail.c_str()));
    if (!pet) return nullptr;
    // The cast gives both branches a common type, as the two popup classes are different pointer
    // types.
    return news.kind == News::kPetLevel ? static_cast<Popup*>(PetLevelUpPopup::create(pet, news.number))
                                        : PetEvolutionPopup::create(pet, news.number);
}

Popup* createGiftPopup(const OpenedGift& gift) {
    if (!gift.isOnWheel) return RewardPopup::create(gift);
    return WheelOfFortunePopup::create(gift.type, gift.wheelPrizes, gift.error, gift.quantity, gift.luckyCardId);
}

// Null when there is nothing to show.
Popup* createPopup(const News& news, const std::function<void()>& leaveScreen) {
    switch (news.kind) {
        case News::kWelcomeBack: return RewardEnergyPopup::create(news.number);
        case News::kRecruit: return RecruitRewardPopup::create(news.detail, news.number);
        case News::kGift: return createGiftPopup(OpenedGift::fromText(news.detail));
        case News::kPrize: return SQRewardPopup::create({news.detail, news.number});
        // For both kinds of scene news the scene exists here, because _createPopups() has held
        // back the others.
        case News::kMasteredScene: return CrimeSceneMasteredPopup::create(findScene(news));
        case News::kBonusScene: return BonusStageUnlockedPopup::create(findScene(news));
        case News::kLevel: return LevelUpPopup::create();
        case News::kRank: return RankUpPopup::create();
        case News::kLevelClothes: return NewAvatarItemPopup::create({news.detail, 1});
        case News::kBoosters: return BoostersUnlockedPopup::create();
        case News::kMedal: return NewMedalPopup::create(news.number, news.caseId);
        case News::kRingClothes: return createRingClothesPopup(news.number);
        case News::kStickerPacks: return NewStickersPackPopup::create(news.caseId, news.number, news.detail == "case");
        case News::kStickerPages: return NewStickerPagesPopup::create();
        case News::kPetLevel:
        case News::kPetEvolution: return createPetPopup(news);
        // The only popup that gets leaveScreen, which is empty when the call comes from tellOnly()
        // or tellNext().
        case News::kPetShop: return PetShopUnlockedPopup::create(news.number, CurrentCity::getCityIdOfCase(news.caseId), leaveScreen);
        default: return nullptr;
    }
}

}  // namespace

NewsTeller* NewsTeller::getInstance() {
    static auto* teller = new NewsTeller;
    return teller;
}

void NewsTeller::tell(std::function<void()> leaveScreen) {
    for (Popup* popup : _createPopups(leaveScreen)) popup->enqueue(Popup::kLast);
}

// Queues all popups of this kind but returns only the last of them, or null if there were none.
Popup* NewsTeller::tellOnly(News::Kind kind) {
    const std::vector<Popup*> popups = _createPopups(nullptr, kind);
    for (Popup* popup : popups) popup->enqueue(Popup::kLast);
    return popups.empty() ? nullptr : popups.back();
}

void NewsTeller::tellNext() {
    const std::vector<Popup*> popups = _createPopups(nullptr);
    if (popups.empty()) return;
    popups.front()->open();
    // Runs backwards because each kNext goes in ahead of the one before. With A, B and C, A opens,
    // C is queued and then B in front of it, so they appear in order.
    for (std::size_t i = popups.size() - 1; i > 0; --i) popups[i]->enqueue(Popup::kNext);
}

std::vector<Popup*> NewsTeller::_createPopups(const std::function<void()>& leaveScreen, std::optional<News::Kind> only) {
    // Forgets popups that are gone without having been told. Their news is still with the player
    // and can get a new popup below.
    _waiting.erase(std::remove_if(_waiting.begin(), _waiting.end(), [](const auto& each) { return !each.first; }), _waiting.end());
    std::vector<Popup*> popups;
    Player* player = Player::getInstance();
    for (const News& news : player->getNews()) {
        const bool isForLater = news.kind == News::kEliteMode || (isOfScene(news) && !findScene(news));  // in its case
        // Skipped news stays with the player for a later call. The wanted kind is checked before
        // createPopup(), which can already hand out items.
        if (isForLater || _isWaiting(news) || (only && news.kind != *only)) continue;
        Popup* popup = createPopup(news, leaveScreen);
        // News with nothing to show counts as told, or it would come up again at each call.
        if (!popup) {
            player->removeNews(news);
            continue;
        }
        // Set when the popup is made, not when it is seen, and never cleared here.
        player->levelUpShown |= news.kind == News::kLevel;
        popup->setDelegate(this);
        _waiting.emplace_back(popup, news);
        popups.push_back(popup);
    }
    return popups;
}

bool NewsTeller::_isWaiting(const News& news) const {
    // Compares by value, so a second news equal to a waiting one gets no popup meanwhile.
    return std::any_of(_waiting.begin(), _waiting.end(), [&](const auto& each) { return each.second == news; });
}

void NewsTeller::_markTold(Popup* popup) {
    const auto told = std::find_if(_waiting.begin(), _waiting.end(), [=](const auto& each) { return each.first.get() == popup; });
    // A popup that isn't noted, or was told before, changes nothing.
    if (told == _waiting.end()) return;
    // Copied first, because the erase destroys the entry that still has to name the news to
    // remove.
    const News news = told->second;
    _waiting.erase(told);
    Player::getInstance()->removeNews(news);
}

}  // namespace vorlane
