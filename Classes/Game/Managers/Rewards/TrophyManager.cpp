/*
 * Keeps the trophy counters in a map by id and turns events of the game into changes of them. The
 * data of a scene gather in _stageData after startStage, and onStageCompleted and onStageScore
 * read them at its end. getProgressDictionary hands the counters to the save, and restoreProgress
 * brings them back.
 */
#include "Managers/Rewards/TrophyManager.h"

#include "Case/StageNode.h"
#include "Managers/Pets/PetData.h"
#include "Managers/Rewards/BoosterManager.h"
#include "Player/Player.h"
#include "Util/utilsData.h"
#include "cocos2d/base/CCArray.h"
#include "cocos2d/base/CCDictionary.h"
#include "cocos2d/base/CCValues.h"

namespace vorlane {

namespace {

// The trophies of each kind of scene: for finishing one, and for the best score.
struct StageTrophies {
    const char* mode;
    int finished, score;
};
constexpr StageTrophies kStageTrophies[] = {{"normal", 5, 18}, {"puzzle", 2, 20}, {"differences", 3, 19}, {"time_attack", 4, 21}};

const StageTrophies& getTrophiesOf(const StageNode* stage) {
    for (const StageTrophies& each : kStageTrophies) {
        if (stage && stage->getMode() == each.mode) return each;
    }
    // No stage, or a mode that isn't listed, counts as "normal".
    return kStageTrophies[0];
}

}  // namespace

TrophyManager* TrophyManager::getInstance() {
    static auto* manager = new TrophyManager;
    return manager;
}

void TrophyManager::addProgress(int id, int amount, bool notify) { setProgress(id, getProgress(id) + amount, notify); }

// Overwrites without comparing; a caller that wants to keep the highest value has to check first,
// as onStageScore does.
void TrophyManager::setProgress(int id, int value, bool notify) { _counters[std::to_string(id)] = value; }

int TrophyManager::getProgress(int id) const {
    const auto counter = _counters.find(std::to_string(id));
    return counter == _counters.end() ? 0 : counter->second;
}

void TrophyManager::restoreProgress(CCDictionary* saved) {
    // Cleared before the null check, so that null leaves no counters, and those absent from the
    // save don't linger.
    resetProgress();
    if (!saved) return;
    for (auto* key : saved->allKeys()->as<CCString>()) _counters[key->getString()] = utils::parseIntForKey(saved, key->getString());
}

CCDictionary* TrophyManager::getProgressDictionary() const {
    CCDictionary* saved = CCDictionary::create();
    for (const auto& [id, count] : _counters) {
        // A zero can be left out, because getProgress reads a missing counter as 0.
        if (count) saved->setObject(CCInteger::create(count), id);
    }
    return saved;
}

// --- scenes

void TrophyManager::_addIfAny(int id, int amount) {
    // Conditions come in as 0 or 1, so one that isn't met leaves no trace in the map.
    if (amount != 0) addProgress(id, amount, true);
}

void TrophyManager::onStageCompleted() {
    constexpr int kScenesWithoutHint = 100, kQuickSixth = 5;
    const TrophyStageData& data = _stageData;
    addProgress(getTrophiesOf(data.stage).finished, 1, true);
    _addIfAny(27, data.playTime);
    _addIfAny(28, data.tilts);
    _addIfAny(42, data.itemsFound);
    _addIfAny(29, data.keyItems);
    _addIfAny(22, data.partnerHasAllHints);
    // A row of scenes without a hint: a hint at 99 sets it back to 0. Once it has reached 100 it
    // is left alone, so a later hint can't take it away.
    if (getProgress(37) < kScenesWithoutHint) setProgress(37, data.hintUsed ? 0 : getProgress(37) + 1, true);
    _addIfAny(41, data.evidence);
    _addIfAny(34, data.alphabetical);
    // A negative time doesn't count; 0 to 5 do.
    _addIfAny(35, data.sixthItemTime >= 0 && data.sixthItemTime <= kQuickSixth);
    constexpr int kBoosterTrophies[] = {43, 44, 45};
    // Boosters 1 to 3 pair with the list by position: booster 2 counts for trophy 44.
    for (int booster = 1; booster <= 3; ++booster) _addIfAny(kBoosterTrophies[booster - 1], BoosterManager::getInstance()->isSelected(booster));
}

void TrophyManager::onStageScore() {
    const int trophy = getTrophiesOf(_stageData.stage).score;
    // Only a better score is stored: after 1200, a 900 changes nothing. The stars below add up
    // instead.
    if (_stageData.score > getProgress(trophy)) setProgress(trophy, _stageData.score, true);
    _addIfAny(26, _stageData.timeAttackStars);
}

// --- what happened

void TrophyManager::onSampleAnalysed(int secondsLate) {
    constexpr int kPrompt = 5;
    addProgress(25, 1, true);
    if (secondsLate <= kPrompt) addProgress(32, 1, true);
}

void TrophyManager::onMinigameCompleted(int energy) {
    constexpr int kGoodEnergy = 9;
    addProgress(23, 1, true);
    if (energy >= kGoodEnergy) addProgress(31, 1, true);
}

void TrophyManager::checkUnlocks(bool restore) {
    CCArray* pets = Player::getInstance()->getAdoptedPets();
    if (!pets) return;
    int grown = 0;
    for (auto* pet : pets->as<PetDataItem>()) grown += pet->getLevel() == PetDataItem::kMaxLevel;
    // Counters only rise here, unless restore sets them to what the pets show, without notifying.
    // Three pets with two at the highest level give 3 and 2.
    if (restore || getProgress(46) < pets->count()) setProgress(46, pets->count(), !restore);
    if (restore || getProgress(47) < grown) setProgress(47, grown, !restore);
}

}  // namespace vorlane
