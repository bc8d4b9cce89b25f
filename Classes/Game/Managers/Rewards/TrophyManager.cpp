#include "Managers/Rewards/TrophyManager.h"

#include "Managers/Pets/PetData.h"
#include "Player/Player.h"
#include "Util/utilsData.h"
#include "cocos2d/base/CCArray.h"
#include "cocos2d/base/CCDictionary.h"
#include "cocos2d/base/CCValues.h"

namespace vorlane {

TrophyManager* TrophyManager::getInstance() {
    static auto* manager = new TrophyManager;
    return manager;
}

void TrophyManager::addProgress(int id, int amount, bool notify) { setProgress(id, getProgress(id) + amount, notify); }

void TrophyManager::setProgress(int id, int value, bool notify) { _counters[std::to_string(id)] = value; }

int TrophyManager::getProgress(int id) const {
    const auto counter = _counters.find(std::to_string(id));
    return counter == _counters.end() ? 0 : counter->second;
}

void TrophyManager::restoreProgress(CCDictionary* saved) {
    resetProgress();
    if (!saved) return;
    for (auto* key : saved->allKeys()->as<CCString>()) _counters[key->getString()] = utils::parseIntForKey(saved, key->getString());
}

CCDictionary* TrophyManager::getProgressDictionary() const {
    CCDictionary* saved = CCDictionary::create();
    for (const auto& [id, count] : _counters) {
        if (count) saved->setObject(CCInteger::create(count), id);
    }
    return saved;
}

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
    if (restore || getProgress(46) < pets->count()) setProgress(46, pets->count(), !restore);
    if (restore || getProgress(47) < grown) setProgress(47, grown, !restore);
}

}  // namespace vorlane
