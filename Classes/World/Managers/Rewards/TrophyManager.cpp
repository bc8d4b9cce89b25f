/*
 * Keeps one counter for each trophy id and finds the goals that a change has passed by comparing
 * the value before with the value after. Player hears of new goals in any case, the delegate when
 * the caller wants them announced. Scene trophies take a detour: startStage() clears the stage
 * data, the scene fills them in, and onStageCompleted() and onStageScore() turn them into counts.
 * Goals are found once loadDefinitions() has run; counting works before that too.
 */
#include "Managers/Rewards/TrophyManager.h"

#include <algorithm>
#include <cstdlib>
#include <utility>

#include "Case/StageNode.h"
#include "Json/CCJSONConverter.h"
#include "Managers/Pets/PetData.h"
#include "Managers/Rewards/BoosterManager.h"
#include "Player/Player.h"
#include "Text/Language.h"
#include "Util/FileUtils.h"
#include "Util/utilsData.h"
#include "Util/utilsMath.h"
#include "cocos2d/base/CCArray.h"
#include "cocos2d/base/CCDictionary.h"
#include "cocos2d/base/CCValues.h"

namespace vorlane {

namespace {

constexpr const char* kDefinitions = "data/app/ui/popup/trophies/achievements.json";
// It has to be a key that atoi() reads as 0, since restoreProgress() takes keys with another
// number for trophy ids.
constexpr const char* kCategoriesKey = "a";  // among the saved counters
// The four lowest bits, 1 + 2 + 4 + 8, one for each category in onAvatarItemBought(). Another
// category there needs another bit here.
constexpr unsigned kAllCategories = 15;

// The trophies of each kind of scene: for finishing one, and for the best score.
struct StageTrophies {
    const char* mode;
    int finished, score;
};
// The first row also serves for a missing stage or a mode that isn't listed, so normal scenes must
// stay on top.
constexpr StageTrophies kStageTrophies[] = {
    {"normal", TrophyManager::kScenes, TrophyManager::kSceneScore},
    {"puzzle", TrophyManager::kPuzzles, TrophyManager::kPuzzleScore},
    {"differences", TrophyManager::kDifferences, TrophyManager::kDifferencesScore},
    {"time_attack", TrophyManager::kRaces, TrophyManager::kRaceScore},
};

const StageTrophies& getTrophiesOf(const StageNode* stage) {
    for (const StageTrophies& each : kStageTrophies) {
        if (stage && stage->getMode() == each.mode) return each;
    }
    return kStageTrophies[0];
}

}  // namespace

TrophyManager* TrophyManager::getInstance() {
    static auto* manager = new TrophyManager;
    return manager;
}

// --- the trophies

void TrophyManager::loadDefinitions() {
    // Only the definitions are replaced, the counters stay. Pointers handed out by
    // getSortedTrophies() dangle from here on.
    _trophies.clear();
    const std::string text = FileUtils::fileExists(kDefinitions) ? FileUtils::readFile(kDefinitions) : "";
    CCDictionary* definitions = CCJSONConverter::sharedConverter()->dictionaryFromString(text);
    for (const auto& [id, definition] : utils::getRecords(definitions)) _trophies.emplace(id, Trophy(id, definition));
    if (isCJKLanguage()) _trophies.erase(kTidyScenes);  // their names have no alphabet
}

// The pointers lead into _trophies and hold until the definitions are loaded again. Trophies of
// equal order stay sorted by id, because the map yields them that way and the sort is stable.
std::vector<const Trophy*> TrophyManager::getSortedTrophies() const {
    std::vector<const Trophy*> sorted;
    for (const auto& [id, trophy] : _trophies) sorted.push_back(&trophy);
    std::stable_sort(sorted.begin(), sorted.end(), [](const Trophy* a, const Trophy* b) { return a->getOrder() < b->getOrder(); });
    return sorted;
}

// --- counters

void TrophyManager::addProgress(int id, int amount, bool notify) { setProgress(id, utils::add(getProgress(id), amount), notify); }

// The new value is stored first, because _getGoalsSince() reads it back as the end of the range.
// An id without a counter starts from 0. Even with notify off, a goal reached is noted with the
// player; only the announcement is left out.
void TrophyManager::setProgress(int id, int value, bool notify) {
    const int before = std::exchange(_counters[id], value);
    if (!_getGoalsSince(id, before).empty()) Player::getInstance()->addNewTrophy(std::to_string(id));
    if (notify) announceSince(id, before);
}

// Returns the goals above the old value and up to the current one. With goals 10, 50 and 100,
// going from 5 to 60 gives stages 1 and 2. A counter that stays or falls gives none, and neither
// does an id without a definition.
std::vector<int> TrophyManager::_getGoalsSince(int id, int before) const {
    std::vector<int> stages;
    const auto trophy = _trophies.find(id);
    if (trophy == _trophies.end()) return stages;
    const std::vector<int>& goals = trophy->second.getGoals();
    for (std::size_t i = 0; i < goals.size(); ++i) {
        if (before < goals[i] && goals[i] <= getProgress(id)) stages.push_back(static_cast<int>(i) + 1);
    }
    return stages;
}

// One call to the delegate for each goal passed, in ascending order. During the tutorial, or for a
// trophy without a name, the goal is passed over and not kept for later. The at() finds its
// trophy, since an unknown id yields no stages.
void TrophyManager::announceSince(int id, int before) {
    for (const int stage : _getGoalsSince(id, before)) {
        const Trophy& trophy = _trophies.at(id);
        if (_delegate && !trophy.getName().empty() && !Player::getInstance()->isInTutorial()) _delegate->onTrophyGoalReached(trophy, stage);
    }
}

int TrophyManager::getProgress(int id) const {
    const auto counter = _counters.find(id);
    return counter == _counters.end() ? 0 : counter->second;
}

void TrophyManager::resetProgress() {
    _counters.clear();
    _boughtCategories = 0;
}

// Null leaves all counters at 0. Values go straight into the map, not through setProgress(), so
// loading a save announces nothing and marks no trophy as new. Ids without a definition are kept
// and will be written back.
void TrophyManager::restoreProgress(CCDictionary* saved) {
    resetProgress();
    if (!saved) return;
    _boughtCategories = static_cast<unsigned>(utils::parseIntForKey(saved, kCategoriesKey));
    for (auto* key : saved->allKeys()->as<CCString>()) {
        if (const int id = std::atoi(key->getCString())) _counters[id] = utils::parseIntForKey(saved, key->getString());
    }
}

CCDictionary* TrophyManager::getProgressDictionary() const {
    CCDictionary* saved = CCDictionary::create();
    for (const auto& [id, count] : _counters) {
        // Counters at 0 can be left out because getProgress() returns 0 for a missing one.
        if (count) saved->setObject(CCInteger::create(count), std::to_string(id));
    }
    if (_boughtCategories != 0 && _boughtCategories != kAllCategories)
        saved->setObject(CCInteger::create(static_cast<int>(_boughtCategories)), kCategoriesKey);
    return saved;
}

// --- scenes

void TrophyManager::_addIfAny(int id, int amount) {
    if (amount != 0) addProgress(id, amount, true);
}

// Each call counts a scene again, so it belongs once at the end of a scene. The flags are passed
// as amounts: true adds 1, false adds nothing.
void TrophyManager::onStageCompleted() {
    constexpr int kLongestRow = 100, kQuickSixth = 5;
    const TrophyStageData& data = _stageData;
    addProgress(getTrophiesOf(data.stage).finished, 1, true);
    _addIfAny(kPlayTime, data.playTime);
    _addIfAny(kCalmDowns, data.tilts);
    _addIfAny(kItemsFound, data.itemsFound);
    _addIfAny(kKeyItems, data.keyItems);
    _addIfAny(kPerfectPartners, data.partnerHasAllHints);
    const int row = getProgress(kScenesWithoutHint);
    // A row of 40 goes to 41, or back to 0 when a hint was used. Once it is 100 it is left alone,
    // so a later hint can't take the finished row away.
    if (row < kLongestRow) setProgress(kScenesWithoutHint, data.hintUsed ? 0 : row + 1, true);
    _addIfAny(kTidyScenes, data.alphabetical && !isCJKLanguage());
    // The lower bound is needed because -1 stands for fewer than six items and would otherwise
    // pass as quick.
    _addIfAny(kQuickScenes, data.sixthItemTime >= 0 && data.sixthItemTime <= kQuickSixth);
    constexpr int kBoosterTrophies[] = {kMagnifiers, kExtraHints, kComboBoosters};
    // The booster number is turned into an index, so the booster constants must be consecutive and
    // in the same order as kBoosterTrophies.
    for (int booster = kMagnifierBooster; booster <= kComboBooster; ++booster) {
        _addIfAny(kBoosterTrophies[booster - kMagnifierBooster], BoosterManager::getInstance()->isSelected(booster));
    }
}

// The score counter holds the best score and moves only when it is beaten, while the stars of
// races add up.
void TrophyManager::onStageScore() {
    const int trophy = getTrophiesOf(_stageData.stage).score;
    if (_stageData.score > getProgress(trophy)) setProgress(trophy, _stageData.score, true);
    _addIfAny(kRaceStars, _stageData.timeAttackStars);
}

// --- what happened

void TrophyManager::onSampleAnalysed(int secondsLate) {
    constexpr int kPrompt = 5;
    addProgress(kSamples, 1, true);
    // The count of all samples goes up either way; this one also takes a sample collected exactly
    // 5 seconds late.
    if (secondsLate <= kPrompt) addProgress(kFreshSamples, 1, true);
}

void TrophyManager::onMinigameCompleted(int energy) {
    constexpr int kGoodEnergy = 9;
    addProgress(kClues, 1, true);
    if (energy >= kGoodEnergy) addProgress(kGoodClues, 1, true);
}

void TrophyManager::onFoodEaten(const std::string& food) {
    constexpr std::pair<const char*, int> kEaten[] = {{"food_0", kJuicesDrunk}, {"food_1", kChipsEaten}, {"food_2", kBurgersEaten}};
    for (const auto& [type, trophy] : kEaten) _addIfAny(trophy, food == type);
}

void TrophyManager::onCelebrationReward(const std::string& type) {
    _addIfAny(kJuicesGiven, type == "food_0");
    _addIfAny(kChipsGiven, type == "food_1");
}

// Each known category sets its bit, and other categories change nothing. With clothes, accessories
// and face the bits are 1 + 2 + 8 = 11, and hair makes them 15. The comparison with the bits
// before makes the trophy count for the purchase that completes the set, not for those after it.
void TrophyManager::onAvatarItemBought(const std::string& category) {
    constexpr const char* kCategories[] = {"clothes", "accessories", "hair", "face"};
    const unsigned before = _boughtCategories;
    for (std::size_t i = 0; i < std::size(kCategories); ++i) {
        if (category == kCategories[i]) _boughtCategories |= 1u << i;
    }
    if (_boughtCategories != before && _boughtCategories == kAllCategories) addProgress(kFullWardrobe, 1, true);
}

// Compares what the player owns now with the counters and only ever raises them, so calling it
// again without a change does nothing.
void TrophyManager::checkUnlocks() {
    CCArray* pets = Player::getInstance()->getAdoptedPets();
    if (!pets) return;
    int grown = 0;
    for (auto* pet : pets->as<PetDataItem>()) grown += pet->getLevel() == PetDataItem::kMaxLevel;
    if (getProgress(kPets) < pets->count()) setProgress(kPets, pets->count(), true);
    if (getProgress(kGrownPets) < grown) setProgress(kGrownPets, grown, true);
}

}  // namespace vorlane
