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
    // What they count, by the numbers of the definitions and of saved games.
    enum Id {
        kPuzzles = 2,
        kDifferences = 3,
        kRaces = 4,
        kScenes = 5,
        kCardTrades = 6,
        kCardsSent = 7,
        kJuicesDrunk = 8,
        kChipsEaten = 9,
        kBurgersEaten = 10,
        kJuicesGiven = 11,
        kChipsGiven = 12,
        kMessages = 13,
        kCoinsEarned = 15,
        kCoinsSpent = 16,
        kGiftsSent = 17,
        kSceneScore = 18,
        kDifferencesScore = 19,
        kPuzzleScore = 20,
        kRaceScore = 21,
        kPerfectPartners = 22,
        kClues = 23,
        kTalks = 24,
        kSamples = 25,
        kRaceStars = 26,
        kPlayTime = 27,
        kCalmDowns = 28,
        kKeyItems = 29,
        kOverfullEnergy = 30,
        kGoodClues = 31,
        kFreshSamples = 32,
        kTidyScenes = 34,
        kQuickScenes = 35,
        kScenesWithoutHint = 37,
        kArrests = 38,
        kFullWardrobe = 39,
        kGoldMedals = 40,
        kEvidence = 41,
        kItemsFound = 42,
        kMagnifiers = 43,
        kExtraHints = 44,
        kComboBoosters = 45,
        kPets = 46,
        kGrownPets = 47,
        kPetFinds = 48,
        kStickerCases = 49,
        kStickerCollection = 50
    };

    static TrophyManager* getInstance();

    void loadDefinitions();                                                      // once the texts are there; until then it only counts
    void setDelegate(TrophyManagerDelegate* delegate) { _delegate = delegate; }  // not held
    std::vector<const Trophy*> getSortedTrophies() const;

    void addProgress(int id, int amount, bool notify);
    void setProgress(int id, int value, bool notify);
    void announceSince(int id, int before);  // for what was counted without a word: the goals that it has reached from there
    int getProgress(int id) const;

    void restoreProgress(CCDictionary* saved);  // in place of what there is
    void mergeProgress(CCDictionary* fromServer) { restoreProgress(fromServer); }
    void resetProgress();
    CCDictionary* getProgressDictionary() const;  // counters other than 0

    // --- scenes
    void startStage() { _stageData = {}; }
    TrophyStageData* getStageData() { return &_stageData; }  // never null
    void onStageCompleted();                                 // once the data of its end are in
    void onStageScore();                                     // the same for score and stars

    // --- what happened
    void addTrophy15(int coins) { addProgress(kCoinsEarned, coins, true); }  // earned
    void addTrophy16(int coins) { addProgress(kCoinsSpent, coins, true); }   // spent
    void onSampleAnalysed(int secondsLate);                                  // collected so long after it was ready
    void onGoldMedal() { addProgress(kGoldMedals, 1, true); }
    void onEvidenceUnlocked() { addProgress(kEvidence, 1, true); }
    void onMinigameCompleted(int energy);  // that it brought
    void onSuspectTalked() { addProgress(kTalks, 1, true); }
    // A word on it waits until the verdict has been seen.
    void onArrest(bool correct) { addProgress(kArrests, correct, false); }
    void announceArrest() { announceSince(kArrests, getProgress(kArrests) - 1); }
    void onFoodEaten(const std::string& food);          // "food_0" to "food_2"
    void onCelebrationReward(const std::string& type);  // from a friend who has a new level or rank
    void onAvatarItemBought(const std::string& category);
    void addLuckyCardTrade() { addProgress(kCardTrades, 1, true); }
    void addLuckyFind() { addProgress(kPetFinds, 1, true); }  // of a pet
    void addCardsSent(int cards) { addProgress(kCardsSent, cards, true); }
    void addGiftsSent(int friends) { addProgress(kGiftsSent, friends, true); }
    void addMessagesAccepted(int messages) { addProgress(kMessages, messages, true); }
    void checkUnlocks();  // pets: adopted, and at their highest level

private:
    TrophyManager() = default;
    void _addIfAny(int id, int amount);
    std::vector<int> _getGoalsSince(int id, int before) const;  // from 1 on

    std::map<int, Trophy> _trophies;  // by id
    std::map<int, int> _counters;     // the same; also those of trophies that this version doesn't know
    unsigned _boughtCategories = 0;   // of avatar items, as bits
    TrophyStageData _stageData;

    TrophyManagerDelegate* _delegate = nullptr;
};

}  // namespace vorlane
