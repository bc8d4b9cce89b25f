#pragma once

#include <map>
#include <string>

#include "Managers/Rewards/TrophyStageData.h"
#include "vorlane.h"

namespace vorlane {

// Counts what the player does for the trophies. The counters lie in the game state and are written with each save.
class TrophyManager {
public:
    static TrophyManager* getInstance();

    void addProgress(int id, int amount, bool notify);
    void setProgress(int id, int value, bool notify);
    int getProgress(int id) const;

    void restoreProgress(CCDictionary* saved);  // in place of what there is
    void mergeProgress(CCDictionary* fromServer) { restoreProgress(fromServer); }
    void resetProgress() { _counters.clear(); }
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
    void checkUnlocks(bool restore = false);                       // pets: adopted, and at their highest level

private:
    TrophyManager() = default;
    void _addIfAny(int id, int amount);

    TrophyStageData _stageData;
    std::map<std::string, int> _counters;  // by trophy id; "a" holds the kinds of clothes bought
};

}  // namespace vorlane
