// Rewards of every kind, and the avatar items that come with a new level.

#include <algorithm>

#include "Managers/Avatar/AvatarData.h"
#include "Managers/Avatar/AvatarItem.h"
#include "Managers/Avatar/AvatarManager.h"
#include "Managers/Rewards/rewardKinds.h"
#include "Player/Player.h"
#include "Player/storedValues.h"
#include "Util/utils.h"
#include "cocos2d/base/CCArray.h"
#include "cocos2d/base/CCDictionary.h"

namespace vorlane {

namespace {

// Grants rewards, keeps promised ones until they can be given, and tracks tickets, medal
// requirements and new avatar items. A promise is a record in the game state, and granting an
// equal reward through grantReward strikes it off. grantPromisedRewards tries them all and tells
// the player what was given. Tickets live in the settings instead, one for each purpose, and stay
// the same until dropped.
constexpr char kPromised[] = "promised_rewards", kTickets[] = "tickets";

RewardItemData readPromise(CCDictionary* record) {
    return {utils::getStringForKey(record, "type"), utils::parseIntForKey(record, "quantity"), 0, utils::parseIntForKey(record, "card_id")};
}

}  // namespace

void Player::promiseReward(const RewardItemData& reward) {
    CCDictionary* record = CCDictionary::create();
    putText(record, "type", reward.type);
    putInt(record, "quantity", reward.quantity);
    putInt(record, "card_id", reward.cardId);
    utils::getArrayForKey(_gameState, kPromised, true, true)->addObject(record);
    // Saved at once, so that the promise outlasts the session even if the reward can't be given
    // now.
    saveGameState();
}

void Player::_keepPromise(const RewardItemData& reward) {
    CCArray* promised = utils::getArrayForKey(_gameState, kPromised, true, true);
    for (auto* record : promised->only<CCDictionary>()) {
        const RewardItemData each = readPromise(record);
        // A promise has no id and is found by its type, quantity and card. One match is removed
        // for each grant, so two equal promises need two grants. Returning right away also ends
        // the loop before it goes on over a changed array.
        if (each.type == reward.type && each.quantity == reward.quantity && each.cardId == reward.cardId) return promised->removeObject(record);
    }
}

// What only a later version of the game knows stays promised, and so does what nobody can be given.
void Player::grantPromisedRewards() {
    saveTogether([this] {
        std::vector<RewardItemData> rewards;
        // Copied out first, because grantReward removes records from this very array through
        // _keepPromise.
        for (auto* record : utils::getArrayForKey(_gameState, kPromised, true, true)->only<CCDictionary>()) rewards.push_back(readPromise(record));
        for (RewardItemData& reward : rewards) {
            grantReward(&reward);
            // A reward that couldn't be given is not marked as granted, makes no news and keeps
            // its record.
            if (reward.granted) addPrizeNews(reward);
        }
        saveGameState();
    });
}

// Several of a kind are told together.
void Player::addPrizeNews(const RewardItemData& prize) {
    News news{News::kPrize, 0, prize.quantity, prize.type};
    for (const News& known : getNews()) {
        if (known.kind != News::kPrize || known.detail != prize.type) continue;
        // News of 2 already waiting and a new prize of 3 of the same type become one piece of news
        // with 5.
        news.number += known.number;
        removeNews(known);
    }
    addNews(news);
}

// The time in front and the random number behind it make two equal tickets unlikely, but nothing
// checks for them.
std::string Player::drawTicket() { return std::to_string(utils::currentTime()) + "-" + std::to_string(utils::randomInt(0, 1 << 30)); }

std::string Player::getTicket(const std::string& purpose) {
    CCDictionary* tickets = utils::getDictionaryForKey(_settings, kTickets, true, true);
    // A ticket is drawn and saved on the first request only, so asking again for the same purpose
    // gives the same text.
    if (!tickets->objectForKey(purpose)) {
        putText(tickets, purpose, drawTicket());
        saveSettings();
    }
    return utils::getStringForKey(tickets, purpose);
}

bool Player::hasTicket(const std::string& purpose) const {
    // Just looks, and unlike getTicket leaves the settings unchanged.
    const CCDictionary* tickets = utils::getDictionaryForKey(_settings, kTickets);
    return tickets && tickets->objectForKey(purpose);
}

void Player::dropTicket(const std::string& purpose) {
    // The next getTicket for this purpose draws a new one.
    utils::getDictionaryForKey(_settings, kTickets, true, true)->removeObjectForKey(purpose);
    saveSettings();
}

void Player::grantReward(RewardItemData* reward) {
    if (!reward || reward->granted || !canBeGiven(*reward)) return;
    // Marked before anything is given, so that a second call with the same object does nothing.
    // The promise goes before giveReward too, so a save made while giving can't hold both the
    // reward and its promise.
    reward->granted = true;
    _keepPromise(*reward);
    giveReward(*reward);
}

bool Player::meetsMedalRequirement(CCDictionary* requirement, const int* counts) const {
    if (!requirement) return false;
    // Each count includes the better rings, so one gold ring also counts as silver and as bronze.
    // If counts is given, it must hold three numbers in this same order.
    const int own[] = {getMedals(kBronzeRing), getMedals(kSilverRing), getMedals(kGoldRing)};
    const char* kinds[] = {"bronze", "silver", "gold"};
    for (int i = 0; i < 3; ++i) {
        if ((counts ? counts : own)[i] < utils::parseIntForKey(requirement, kinds[i])) return false;
    }
    return true;
}

// --- avatar items

std::vector<RewardItemData> Player::_getFittingItems(CCArray* keys) const {
    std::vector<RewardItemData> items;
    // A null list of keys gives no items.
    for (int i = 0; keys && i < keys->count(); ++i) {
        const std::string key = utils::getStringAtIndex(keys, i);
        const bool isOwned = getAvatarData()->isOwned(AvatarManager::getItemId(key));
        if (isAvatarItemForMyGender(key) && !isOwned) items.push_back({key, 1});
    }
    return items;
}

std::vector<RewardItemData> Player::getAvatarItemsForLevel(int level) const {
    return _getFittingItems(AvatarManager::getInstance()->getItemsForLevel(level));
}

std::vector<RewardItemData> Player::getAvatarItemsForRing(int medal) const {
    return _getFittingItems(AvatarManager::getInstance()->getItemsUnlockedByRing(medal));
}

bool Player::isAvatarItemForMyGender(const std::string& itemKey) const {
    const AvatarItem* item = AvatarManager::getInstance()->getItemByKey(itemKey);
    // An item the manager doesn't know counts as fitting.
    return !item || item->isForGender(getGender());
}

void Player::addNewItem(int itemId) {
    // Keeps each id in the list once, which getNewItemsCount relies on when it takes the list's
    // size.
    if (!isNewItem(itemId)) _newItems.push_back(itemId);
}

bool Player::isNewItem(int itemId) const { return utils::contains(_newItems, itemId); }

int Player::getNewItemsCount() const { return static_cast<int>(_newItems.size()) + AvatarManager::getInstance()->getHotItemCount(); }

void Player::updateNewItems(CCDictionary* seen) {
    if (!seen) return;
    // The item id as a key is enough to count as seen, whatever value is stored under it.
    const auto wasSeen = [seen](int itemId) { return seen->objectForKey(itemId) != nullptr; };
    _newItems.erase(std::remove_if(_newItems.begin(), _newItems.end(), wasSeen), _newItems.end());
}

}  // namespace vorlane
