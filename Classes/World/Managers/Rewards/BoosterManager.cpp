/*
 * Tells from the rules which boosters can be bought and for what, and passes the stock on to the
 * player. loadRules lists the ids on offer, which updatePurchasable and getFirstCurrency then rely
 * on. The available boosters must be set before the selected ones, as a selection is checked
 * against them once, when it is made.
 */
#include "Managers/Rewards/BoosterManager.h"

#include "Content/FlashVars.h"
#include "Managers/Rewards/TrophyManager.h"
#include "Player/Player.h"
#include "Util/utilsData.h"
#include "cocos2d/base/CCDictionary.h"

namespace vorlane {

namespace {

// Their order carries over to _onOffer, and so decides whose currency getFirstCurrency gives.
constexpr int kBoosters[] = {1, 2, 3};

std::string getRulesKey(int id) { return "boosters." + std::to_string(id); }

}  // namespace

BoosterManager* BoosterManager::getInstance() {
    static auto* manager = new BoosterManager;
    return manager;
}

void BoosterManager::loadRules() {
    _onOffer.clear();
    for (const int id : kBoosters) {
        if (isPurchasable(id)) _onOffer.push_back(id);
    }
}

// Once true it stays true, even if rules loaded later offer nothing.
void BoosterManager::updatePurchasable() { _anyPurchasable = _anyPurchasable || !_onOffer.empty(); }

bool BoosterManager::isPurchasable(int id) const {
    CCDictionary* rules = FlashVars::getRuleDictionary(getRulesKey(id));
    // Both entries must exist; a price without a currency isn't an offer.
    return rules && rules->objectForKey("price") && rules->objectForKey("currency");
}

int BoosterManager::getPrice(int id) const { return isPurchasable(id) ? FlashVars::getRuleInt(getRulesKey(id) + ".price") : -1; }

int BoosterManager::getCurrency(int id) const { return isPurchasable(id) ? FlashVars::getRuleInt(getRulesKey(id) + ".currency") : -1; }

int BoosterManager::getFirstCurrency() const { return _onOffer.empty() ? -1 : getCurrency(_onOffer.front()); }

int BoosterManager::getUnlockLevel() const { return FlashVars::getRuleInt("boosters_unlock_level"); }

bool BoosterManager::areBoostersUnlocked() const { return Player::getInstance()->getLevel() >= getUnlockLevel() || _hasUsedAny(); }

bool BoosterManager::_hasUsedAny() {
    const TrophyManager* trophies = TrophyManager::getInstance();
    // Any progress in one of the three trophies is proof of use.
    const auto isCounted = [&](int trophy) { return trophies->getProgress(trophy) > 0; };
    return isCounted(TrophyManager::kMagnifiers) || isCounted(TrophyManager::kExtraHints) || isCounted(TrophyManager::kComboBoosters);
}

int BoosterManager::getMaxStock() const { return FlashVars::getRuleInt("max_booster_stock"); }

int BoosterManager::getStock(int id) const { return Player::getInstance()->getBoosterCount(id); }

void BoosterManager::addStock(int id, int count) { Player::getInstance()->addBoosters(id, count); }

void BoosterManager::setSelectedBoosters(const std::vector<int>& ids) {
    _selected.clear();
    for (const int id : ids) {
        // Ids that aren't available are dropped without notice.
        if (isAvailable(id)) _selected.push_back(id);
    }
}

bool BoosterManager::isAvailable(int id) const { return utils::contains(_available, id); }

bool BoosterManager::isSelected(int id) const { return utils::contains(_selected, id); }

void BoosterManager::clearSelection() {
    _available.clear();
    _selected.clear();
}

}  // namespace vorlane
