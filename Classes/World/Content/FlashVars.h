#pragma once

#include <string>

#include "Managers/Rewards/RewardItemData.h"
#include "vorlane.h"

// The game's tuning. The rules ("rules.json") and the parameters that the server tunes ("flashvars.json") are two dictionaries, read
// by dotted paths such as "boosters.2.price". Also keeps the file that tells what has been downloaded. Main thread only.
namespace vorlane::FlashVars {

// --- files; one that is missing or unreadable leaves every value at its default
void loadRules(const std::string& fileName = "rules.json");  // and tells those who depend on them
void loadFlashVars();
bool hasFlashVars();

// --- rules; 0 or null when missing or of another type
int getRuleInt(const std::string& path);
CCArray* getRuleArray(const std::string& path);
CCDictionary* getRuleDictionary(const std::string& path);

// --- parameters
int getInt(const std::string& path);
float getFloat(const std::string& path);
std::string getString(const std::string& path);
CCArray* getArray(const std::string& path);
CCDictionary* getDictionary(const std::string& path);

// --- values with a rule of their own
int getXpForLevel(int level);     // what the level takes; -1 beyond the player's highest
int getStarFactor(int index);     // experience for a star
CCArray* getPreset(int stageId);  // points of stars 1 to 5 of a scene of the current case, or null
int getFreeReportsIn();           // seconds
int getEcNewCaseNbTimesShowPopup();
int getPromotedCityId();         // 0: none
int getPetShop(int goldMedals);  // of the current city, that opens with so many; -1: none
int getFoodEnergyWon(const std::string& food);
std::string getFoodName(const std::string& food);
int getSeasonalEvent();        // 1 Valentine's day, 2 Easter, else 0
int getFbConnectReward();      // grows with the age of the game
int randomWeightedCount();     // 1 to 20, low ones more often
bool isIdAllowed(int caseId);  // whether the case can be played as an elite one
RewardItemData makeRewardItem(const std::string& type, int quantity, bool foodAsEnergy = false);
inline std::string getPlatformName() { return "ios"; }

// --- what has been downloaded: sections by kind, changed in place by the download managers, who then save
void loadDownloadCache();  // makes the file when there is none
bool saveDownloadCache();
CCDictionary* getDownloadCache();

}  // namespace vorlane::FlashVars
