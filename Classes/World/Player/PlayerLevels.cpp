// Experience, levels and ranks.

#include <algorithm>

#include "Content/FlashVars.h"
#include "Managers/Rewards/BoosterManager.h"
#include "Managers/Shop/AdsConfig.h"
#include "Managers/Social/FBHelper.h"
#include "Player/Player.h"
#include "Player/storedValues.h"
#include "Text/TextManager.h"
#include "Util/utilsData.h"
#include "Util/utilsMath.h"
#include "cocos2d/base/CCArray.h"

namespace vorlane {

// Turns experience into levels, and levels into energy, ranks and news. addXp hands the points to
// _gainLevels, which counts "xp_for_level_up" down, the experience still missing, and raises the
// level each time it is used up. Once the last level is complete that value stays at 0, and
// further points go to "xp_after_level_max". Level, rank and news lie in _gameState and are saved
// together when a level is gained. A missing level reads as 1.
int Player::getLevel() const { return std::max(1, utils::parseIntForKey(_gameState, "level")); }

int Player::getLevelMax() {
    constexpr int kDefault = 400, kHighest = 100000;
    // The maximum found once is kept in the settings and comes before the rules from then on. The
    // upper limit holds back absurd stored values.
    if (const int stored = utils::parseIntForKey(_settings, "level_max"); stored >= 1) return std::min(stored, kHighest);
    int levels = FlashVars::getRuleInt("level_max");
    if (levels == 0) {
        const CCArray* table = FlashVars::getRuleArray("xp_by_level");
        // The rule comes first, then the length of the table, then 400 when there is no table.
        levels = table ? table->count() : kDefault;
    }
    // Returned without being stored, so the next call looks at the rules again.
    if (levels < 1) return kDefault;
    putInt(_settings, "level_max", levels);
    saveSettings();
    return levels;
}

void Player::setLevelMax(int level) {
    // The stored maximum can only grow here; a lower or equal value is ignored.
    if (level <= utils::parseIntForKey(_settings, "level_max")) return;
    putInt(_settings, "level_max", level);
    saveSettings();
}

int Player::getXpForLevelUp() const {
    // -1 means "not known", unlike 0, which marks the last level as complete.
    return _gameState->objectForKey("xp_for_level_up") ? utils::parseIntForKey(_gameState, "xp_for_level_up") : -1;
}

int Player::getXpAfterLevelMax() const { return utils::parseIntForKey(_gameState, "xp_after_level_max"); }

bool Player::hasEveryLevel() { return getLevel() == getLevelMax() && getXpForLevelUp() == 0; }

bool Player::addXp(int xp, bool notify) {
    const int level = getLevel();
    if (hasEveryLevel()) {
        putInt(_gameState, "xp_after_level_max", utils::add(getXpAfterLevelMax(), xp));
    } else {
        saveTogether([&] { _gainLevels(xp); });
        if (notify && _xpGauge) _xpGauge->refresh(true, getLevel() - level);
    }
    // True also when news of an earlier level is still waiting, not just when these points brought
    // one.
    const bool isLevelUntold = hasNews(News::kLevel);
    if (notify && _energyGauge && !isLevelUntold) _energyGauge->refreshText(true);  // the end of the last level has no popup that brings its energy
    if (isLevelUntold) AdsConfig::getInstance()->load();
    return isLevelUntold;
}

// Each level that is reached fills the energy up and asks for the experience of the next one.
void Player::_gainLevels(int xp) {
    const int levelMax = getLevelMax(), energyMax = getEnergyMax();
    const int before = getLevel();
    const bool hadBoosters = BoosterManager::getInstance()->areBoostersUnlocked();
    int level = before, missing = getXpForLevelUp();
    // A game without the value is taken to stand at the start of a level and gets the experience
    // of level 1.
    if (missing < 0) missing = FlashVars::getXpForLevel(1);
    missing -= xp;
    // With 22 missing, 30 points leave -8; if the next level asks for 50, 42 remain and the loop
    // ends. At the last level missing becomes 0 and level goes one too far, which ends the loop;
    // the std::min below takes that step back.
    while (missing <= 0 && level <= levelMax) {
        missing = level < levelMax ? missing + FlashVars::getXpForLevel(level + 1) : 0;
        // The larger of the two, so that energy beyond a full gauge isn't lost by reaching a
        // level.
        setEnergy(std::max(getEnergy(), energyMax), true, true, false);
        ++level;
    }
    level = std::min(level, levelMax);
    putInt(_gameState, "xp_for_level_up", missing);
    putInt(_gameState, "level", level);
    if (level <= before) return;
    FBHelper::getInstance()->clearShareReward();  // it belongs to the level before
    addNews({News::kLevel});
    // Also one of an earlier level: it was won in the tutorial, or took more then.
    if (const int rank = _getRankReachedBy(level); rank > getRank() && !isInTutorial()) {
        setRank(rank);
        addNews({News::kRank});
    }
    // One gain can pass several levels; the clothes of each of them are announced, not just those
    // of the last.
    for (int reached = before + 1; reached <= level; ++reached) {
        for (const RewardItemData& item : getAvatarItemsForLevel(reached)) addNews({News::kLevelClothes, 0, 0, item.type});
    }
    // Compared with the state before the level was stored, so the news comes only with the level
    // that unlocks them.
    if (!hadBoosters && BoosterManager::getInstance()->areBoostersUnlocked()) addNews({News::kBoosters});
    saveGameState();  // with the energy
}

// --- ranks

int Player::_getRankReachedBy(int level) {
    int rank = -1;
    // Goes through all levels up to this one, as getRankForLevel knows only those at which a rank
    // begins. With levels 1, 5 and 10 in the table, level 7 gives rank 1.
    for (int reached = 1; reached <= level; ++reached) rank = std::max(rank, getRankForLevel(reached));
    return rank;
}

int Player::getRank() const {
    const int rank = utils::parseIntForKey(_gameState, "rank");
    const CCArray* ranks = FlashVars::getArray("rank_by_level");
    // Holds a stored rank to the last one in the table. With fewer than two entries the table
    // isn't used as a limit.
    return ranks && ranks->count() >= 2 ? std::min(rank, ranks->count() - 1) : rank;
}

void Player::setRank(int rank) {
    putInt(_gameState, "rank", rank);
    TextManager::setPlayerRankVariable();
}

std::string Player::getRankName() const { return TextManager::getText("Rank_" + std::to_string(getRank())); }

int Player::getRankForLevel(int level) {
    CCArray* ranks = FlashVars::getArray("rank_by_level");
    for (int i = 0; ranks && i < ranks->count(); ++i) {
        // The position in the table is the rank and the entry its level; a level at which no rank
        // begins gives -1.
        if (utils::getIntAtIndex(ranks, i) == level) return i;
    }
    return -1;
}

}  // namespace vorlane
