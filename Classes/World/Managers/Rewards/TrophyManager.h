#pragma once

#include <map>
#include <string>
#include <vector>

#include "Managers/Rewards/Trophy.h"
#include "Managers/Rewards/TrophyStageData.h"
#include "cocos2d/base/CCObject.h"
#include "vorlane.h"

namespace vorlane {

// Hears of each goal that is reached and worth a word.
class TrophyManagerDelegate {
public:
    virtual ~TrophyManagerDelegate() = default;
    virtual void onTrophyGoalReached(const Trophy& trophy, int stage) = 0;  // the first goal is stage 1
};

// Counts what the player does for the trophies, and tells when a goal is reached. The counters lie in the game state and are written with
// each save.
class TrophyManager {
public:
    static TrophyManager* getInstance();

    void loadDefinitions();  // once the texts are there; until then it only counts
    void setDelegate(TrophyManagerDelegate* delegate) { _delegate = delegate; }  // not held
    std::vector<const Trophy*> getSortedTrophies() const;

    void addProgress(int id, int amount, bool notify);
    void setProgress(int id, int value, bool notify);
    int getProgress(int id) const;

    void restoreProgress(CCDictionary* saved);  // in place of what there is
    void mergeProgress(CCDictionary* fromServer) { restoreProgress(fromServer); }
    void resetProgress();
    CCDictionary* getProgressDictionary() const;  // counters other than 0

    // --- scenes
    void startStage() { _stageData = {}; }
    TrophyStageData* getStageData() { return &_stageData; }  // never null
    void onStageCompleted();  // once the data of its end are in
    void onStageScore();      // the same for score and stars

    // --- what happened
    void addTrophy15(int coins) { addProgress(15, coins, true); }  // earned
    void addTrophy16(int coins) { addProgress(16, coins, true); }  // spent
    void onSampleAnalysed(int secondsLate);                        // collected so long after it was ready
    void onGoldMedal() { addProgress(40, 1, true); }
    void onEvidenceUnlocked() { addProgress(41, 1, true); }
    void onMinigameCompleted(int energy);                          // that it brought
    void onSuspectTalked() { addProgress(24, 1, true); }
    void onArrest(bool correct) { addProgress(38, correct, true); }
    void onFoodEaten(const std::string& food);                     // "food_0" to "food_2"
    void onCelebrationReward(const std::string& type);             // from a friend who has a new level or rank
    void onAvatarItemBought(const std::string& category);
    void addLuckyCardTrade() { addProgress(6, 1, true); }
    void addLuckyFind() { addProgress(48, 1, true); }              // of a pet
    void addCardsSent(int cards) { addProgress(7, cards, true); }
    void addGiftsSent(int friends) { addProgress(17, friends, true); }
    void addMessagesAccepted(int messages) { addProgress(13, messages, true); }
    void checkUnlocks();                                           // pets: adopted, and at their highest level

private:
    TrophyManager() = default;
    void _addIfAny(int id, int amount);
    void _announce(const Trophy& trophy, int stage);

    std::map<int, Trophy> _trophies;  // by id
    std::map<int, int> _counters;     // the same; also those of trophies that this version doesn't know
    unsigned _boughtCategories = 0;   // of avatar items, as bits
    TrophyStageData _stageData;

    TrophyManagerDelegate* _delegate = nullptr;
};

}  // namespace vorlane
