#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <string>
#include <vector>

#include "Player/News.h"
#include "Player/StageScore.h"
#include "Player/User.h"
#include "Sound/SoundSettings.h"
#include "Text/TextPlayer.h"

namespace vorlane {

class District;
class PetData;
class PetDataItem;
class PopupDelegate;
struct RewardItemData;
struct StickerId;

// The counters of the top bar. The player tells them of each change while they are set.
class PlayerXpGauge {
public:
    virtual ~PlayerXpGauge() = default;
    virtual void refresh(bool animated, int levelsGained) = 0;
};

class PlayerEnergyGauge {
public:
    virtual ~PlayerEnergyGauge() = default;
    virtual void refresh(bool withText) = 0;  // the maximum may have changed
    virtual void refreshText(bool animated) = 0;
    virtual void blink() = 0;  // the energy has become low
};

class PlayerCoinCounter {
public:
    virtual ~PlayerCoinCounter() = default;
    virtual void refresh() = 0;
};

// What a case can earn, the rings in elite mode.
enum Medal { kNoMedal, kBronzeMedal, kSilverMedal, kGoldMedal, kBronzeRing, kSilverRing, kGoldRing };

// Everything that the game knows about the person playing. It lies in two dictionaries, each with its file: the settings (identity,
// energy, timers and switches of this machine) and the game state (progress and possessions), which the game server shares.
// Changes of settings are saved at once unless "not saved" is said; changes of the game state are saved where "saves" is said, else by
// the caller. Main thread only. Dictionaries that come from here die when the state is replaced: look them up anew.
class Player : public User, public TextPlayer, public SoundSettings {
public:
    // Which play of a case is meant: the first one, or the elite one after its gold medal. Any: elite as soon as the case is.
    enum class Play { Any, Normal, Elite };

    static Player* getInstance();  // reads the files on first use
    static void forgetInstance();  // the next getInstance() reads them again
    ~Player() override;

    // --- files (PlayerFiles.cpp)
    bool loadSettings();  // false when there are none, or none that can be read
    bool saveSettings();
    void resetSettings();  // those of a new player; not saved
    void loadGameState();  // begins a new game when there is none, nor one in memory
    bool saveGameState();
    void resetGameState();  // a new game; not saved
    // Saves everything that asks for it meanwhile at the end, as one: whatever ends the program, all of it counts or none. For what costs
    // in one store and gives in the other. False when it couldn't be written.
    bool saveTogether(const std::function<void()>& change);
    // A save that fails, as on a full disk, is made up for by the next one.
    bool hasUnsavedChanges() const { return _unsaved != 0; }
    bool saveChanges();
    // Files that couldn't be opened stay as they are, and nothing is saved, until one of these answers: their key may come back.
    bool hasUnreadableSaves() const { return _hasUnreadableSaves; }
    void retryUnreadableSaves();
    void giveUpUnreadableSaves();  // sets them aside
    CCDictionary* getSettings() const { return _settings; }
    CCDictionary* getGameState() const { return _gameState; }
    void ensureCreationTime(bool save);
    int64_t getCreationTime(const std::string& key = "") const;
    // Saves and the server get the stars of the last commit, so that a play that is cut short can't keep what it earned or lose what it spent.
    void commitAvailableStars();
    CCDictionary* copyGameState() const;  // with those
    bool loadImprovedHighScores();
    bool saveImprovedHighScores();
    bool clearImprovedHighScores();                                              // true when there was a file
    CCDictionary* getImprovedHighScores() const { return _improvedHighScores; }  // case to stage ids, since the last sync; or null

    // --- accounts and the guest of this machine (PlayerAccounts.cpp)
    void setId(const std::string& id) override;          // switches to the settings of that account
    void setAppleId(const std::string& id);              // likewise
    enum Guest { kNoGuest, kGuestWaits, kGuestIsLost };  // lost: his game can't be read
    Guest findGuest() const;                             // whose game gave way to that of the account, and comes back with the logout
    // Makes the guest the player, with his game or a new one: this instance is forgotten. False when nothing has changed. Not while
    // changes are saved together.
    static bool leaveAccount();

    // --- identity (PlayerIdentity.cpp)
    void setData(CCDictionary* profile) override;
    std::string getId() const override;
    std::string getIdOrMe() const;  // "me" while there is no social account
    static bool isMe(User* user);
    bool isFacebookConnected() const;
    std::string getAppleId() const;
    bool hasAppleId() const { return !getAppleId().empty(); }
    void removeAppleId();
    bool isLoggedIn() const { return isFacebookConnected() || hasAppleId(); }
    static bool isOnline();
    static bool isFacebookConnectedAndOnline();

    void setUserName(const std::string& name);  // not saved
    void saveUserName(const std::string& name);
    std::string getUserName() const;
    void setBackupName(const std::string& name);
    std::string getBackupName() const;
    std::string getDisplayFirstName() const override;
    std::string getDisplayName() const;
    void setFirstName(const std::string& name) override;
    std::string getFirstName() const override { return _firstName; }  // empty before he has one
    void setLastName(const std::string& name) override;
    std::string getLastName() const override { return User::getLastName(); }
    void setCountry(const std::string& country);  // not saved
    std::string getCountry() const;

    int getGender() const override;  // of the avatar: 1 male, 2 female
    void setAvatarFromDictionary(CCDictionary* avatar) override;
    void resetAvatar() override;
    void chooseFirstLook(const AvatarData& avatar);  // saves
    bool hasChosenLook() const;
    void restorePreviousAvatar();  // switches the gender, into the clothes last worn with it; saves

    // --- energy (PlayerEnergy.cpp)
    int getEnergy() const;
    static int getEnergyMax();
    void setEnergy(int value, bool animated, bool save, bool notify);
    void addEnergy(int delta, bool save, bool notify);
    void spendEnergy(int amount);
    int getLoginReward() const;  // energy that the first login brings; 0 once he has got it
    int getLoginRewardTaken() const;
    void takeLoginReward();             // and he is still to be told
    void refillEnergy();                // for the time away: when the map is shown, and when the program comes back
    int64_t getEnergyLastTime() const;  // when the running refill period began; 0 when that was unknown
    void setEnergyLastTime(int64_t seconds);
    void refillEnergyForElapsedTime(int64_t seconds);  // below 0, the clock was set back
    void startEnergyRefillTimer(float seconds);        // until the next point
    void stopEnergyRefillTimer();

    // --- experience, levels, ranks (PlayerLevels.cpp)
    int getLevel() const;
    int getLevelMax();
    void setLevelMax(int level);  // only ever higher
    int getXpForLevelUp() const;  // still missing; -1 when unknown
    int getXpAfterLevelMax() const;
    bool hasEveryLevel();             // and gets nothing out of more experience
    bool addXp(int xp, bool notify);  // true while a new level waits for its popups
    int getRank() const override;
    void setRank(int rank);
    std::string getRankName() const override;
    static int getRankForLevel(int level);  // the rank that begins there, or -1

    // --- coins, inventory, boosters, cards, payments (PlayerPurse.cpp)
    int getCoins() const;
    void addCoins(int delta, bool notify);  // never below 0
    int getInventoryItemCount(const std::string& item) const;
    void addInventoryItem(const std::string& item, int count);
    void consumeInventoryItem(const std::string& item);  // saves
    void setInventory(CCDictionary* items);
    int getBoosterCount(int booster) const;
    void addBoosters(int booster, int count);
    static constexpr int kDeckCards = 20;  // numbered from 1
    int getDeckCardCount(int card) const;
    void addDeckCards(int card, int count);
    bool isDeckPrizeOfUse(bool isExperience);  // or else a booster
    bool hasCompleteDeckRow();                 // one that can be traded; never for a guest, who isn't told of it
    void setPayingUser();
    bool isPayingUser() const;
    void registerPayment(bool coins, bool energy);  // saves the settings
    int64_t getLastPaymentTime();
    int64_t getLastCoinsPaymentTime();
    int64_t getLastEnergyPaymentTime();

    // --- progress in the cases (PlayerCases.cpp)
    int getTutorialMode() const;
    void setTutorialMode(int mode);
    bool isInTutorial() const { return getTutorialMode() == 1; }
    int getCurrentCase() const;
    void setCurrentCase(int caseId);  // saves
    int getPlayableCity() const;
    bool isEliteCase(int caseId) const;
    std::vector<int> getBegunCases() const;
    CCArray* getCaseStages(int caseId, bool create = false, bool elite = false) const;  // the records of its finished nodes, or null
    CCDictionary* getStageRecord(int caseId, int nodeId, bool create = false, bool elite = false) const;
    int getLastCaseOfCity(int cityId) const;  // the last one begun, or -1
    void startCity(int cityId);               // saves
    void restartCase(int caseId);             // saves
    // What the map does each time it is built, in this order.
    void ensureCurrentCaseStarted();
    void ensureEndCaseTime();
    bool updateCurrentCaseForCity(int cityId);
    void clearFinishedReplayingCases();
    bool startNextCityIfCityEnded();

    int64_t getEndCaseTime() const;        // 0: the current case hasn't ended
    void setEndCaseTime(int64_t seconds);  // saves
    void clearEndCaseTime();               // saves
    int getCaseIntValue(int caseId, const std::string& key, bool create = false) const;
    void setCaseIntValue(int caseId, const std::string& key, int value);
    void setCaseWeight(int caseId, int weight);
    std::vector<std::string> getReportGivers() const;
    std::vector<std::string> getReportsAllComplete() const;
    void setReportsAllComplete(const std::vector<std::string>& givers);  // only three or more
    void clearReportsAllComplete();
    bool isAvatarItemUnlockedByCase(int itemId) const;

    int getCaseReplayCount(int caseId) const;
    bool hasReplayedCase(int caseId) const { return getCaseReplayCount(caseId) > 0; }
    void incrementReplayCount(int caseId, bool save);
    void addReplayingCase(int caseId, bool save);
    void removeReplayingCase(int caseId, bool save);
    int getReplayingCasesCount() const;
    int getEliteCasesCount() const;
    int getEliteCasesWithMedalCount() const;
    int getEliteCasesInPlayCount() const;
    void copyHighScoreToElite(int caseId, int stageId);
    void copyEliteHighScores(int caseId);
    bool hasExclusiveCase(int caseId) const;
    void addExclusiveCase(int caseId);  // saves

    // --- scores, stars and medals (PlayerScores.cpp)
    StageScore getStageScore(int caseId, int stageId, Play play = Play::Any) const;
    int getStageStars(int caseId, int stageId, bool elite) const;
    int getStageCurrentScore(int caseId, int stageId) const;  // missing for the next star, also before the first play
    int getStageStarScoreTarget(int stageId) const;           // star points collected on a stage of the current case
    bool setStageCurrentScore(int stageId);                   // no more missing than the next star takes
    int getBestHighScore(int caseId, int stageId) const;
    StageResult addStageScore(int stageId, int score, int extra);
    void addStageStarPoints(int stageId, int points);
    int getAvailableStars(int caseId) const;
    void setAvailableStars(int caseId, int stars);
    int getCaseStarsEarned(int caseId, Play play = Play::Any) const;
    static int getCaseMaxStars(int caseId);  // 0 unless the case is open
    int getMissingStars(int caseId, Play play = Play::Any) const;
    int getPotentialStars(int caseId) const;
    int getCaseMedal(int caseId, bool withoutOffset = false) const;  // withoutOffset: rings count as medals
    void winMedal(int caseId, int medal);                            // with all that it brings; a ring in an elite case. Saves
    void updateCaseMedals(int caseId);                               // saves
    void ensureGoldMedals();                                         // the map does this, too; saves
    int toStoredMedal(int caseId, int medal) const;
    int getMedalCount(int cityId, bool elite) const;  // of gold
    int getMedalCountForCity(int minimum, int cityId) const;
    int getMedals(int minimum) const;

    // --- teammates' scores (PlayerRanking.cpp)
    void setTeammates(CCArray* teammates);  // dictionaries with an "id"
    CCArray* getTeammateIds() const { return _teammateIds; }
    void setTeammatesScores(int caseId, CCDictionary* scores);
    CCDictionary* getTeammateScores(int caseId, int stageId, bool create);  // person to score
    static bool areScoresAwaited();                                         // they are on their way from the server
    // The player's place from 1 on; 0 when the stage was not played, -1 while the scores are on their way.
    int getStageRank(int caseId, int stageId, int* count = nullptr);
    int getCaseRankAverage(int caseId);  // -1 when unknown

    // --- the server's copy (PlayerServerState.cpp)
    void signGameState();                                             // before it is sent
    bool isGameStateSent() const { return _isGameStateSent; }         // false when something has been saved since
    bool mergeServerState(CCDictionary* reply, bool noSave = false);  // true when the game state was replaced
    bool setGameState(CCDictionary* state);
    // What the player is still to be told, also after the next start: his game came from the server, perhaps in place of a guest's, or he has
    // logged in for the first time.
    enum Arrival { kNoArrival, kGameCame, kGuestGaveWay, kFirstLogin };
    Arrival getArrival() const;
    void forgetArrival();  // saves

    // --- rewards (PlayerRewards.cpp)
    void grantReward(RewardItemData* reward);  // once
    // His already, but an animation still hides it: if the program ends before it is granted, the next start grants it. Saves.
    void promiseReward(const RewardItemData& reward);
    void grantPromisedRewards();                     // they become news
    void addPrizeNews(const RewardItemData& prize);  // he has it, and is still to hear of it; not saved
    // A call that takes something from the server's store carries a ticket, until what it has brought is saved. When the answer was lost,
    // or the program ended before, the same ticket brings the same answer.
    static std::string drawTicket();
    std::string getTicket(const std::string& purpose);  // draws and saves one when there is none
    bool hasTicket(const std::string& purpose) const;
    void dropTicket(const std::string& purpose);
    std::vector<RewardItemData> getAvatarItemsForLevel(int level) const;  // that are new to him
    std::vector<RewardItemData> getAvatarItemsForRing(int medal) const;   // the latest one
    bool isAvatarItemForMyGender(const std::string& itemKey) const;
    bool meetsMedalRequirement(CCDictionary* requirement, const int* counts = nullptr) const;  // bronze, silver, gold
    void addNewItem(int itemId);
    bool isNewItem(int itemId) const;
    int getNewItemsCount() const;
    void updateNewItems(CCDictionary* seen);  // by item id

    // --- news (PlayerNews.cpp)
    std::vector<News> getNews() const;  // in the order in which they are told
    bool hasNews(News::Kind kind, int caseId = 0) const;
    void addNews(const News& news);     // once; not saved
    void removeNews(const News& news);  // he has been told; saves

    // --- daily bonus and spins (PlayerDailyBonus.cpp). Days are those of UTC.
    void setDailyBonusDay(int day);  // 1 to 5; not saved
    int getDailyBonusDay() const;
    void setDailyBonusCollected(bool collected) { _dailyBonusCollected = collected; }
    static constexpr char kDailyTurn[] = "claimDailyBonus";   // the call for it, which has a ticket
    static constexpr char kVideoTurn[] = "reclaimDailySpin";  // the same for a turn that a video has paid
    bool isDailyBonusCollected() const { return _dailyBonusCollected && !hasTicket(kDailyTurn); }
    // The game's own count, for who has no account.
    bool claimDailyBonus(int64_t now);
    bool hasDailyBonusClaimTime() const;
    bool hasClaimedDailyBonus(int64_t now) const;  // on that day
    int countDailyBonusDays(int64_t now) const;    // in a row, with that day; 6: more than five
    void forgetDailyBonusClaim();                  // the server counts from now on; not saved
    void setServerTime(int64_t seconds);
    void setDailyBonusNotifTime();
    int64_t getDailyBonusNotifTime() const;
    void setSpinCount(int count);
    int getSpinCount();
    void addSpin() { setSpinCount(getSpinCount() + 1); }
    void setMaxSpinCount(int count);
    int getMaxSpinCount() const;
    bool canSpinDailyWheel();

    // --- food bonuses and offers (PlayerOffers.cpp)
    void setPizzaEligible(bool eligible);
    bool isPizzaEligible(bool strict) const;
    void setBreakfastEligible(bool eligible);
    bool isBreakfastEligible() const;
    void setPizzaStart(int64_t seconds);
    int64_t getPizzaStart() const;  // -1: none
    void clearPizzaStart();
    void claimBreakfast(int64_t seconds);
    int64_t getBreakfastClaimTime() const;  // -1: none
    void setBreakfastClaimCount(int count);
    int getBreakfastClaimCount() const;
    void resetBreakfast();
    void updateFoodBonusHighestSeen(const std::string& prefix);  // "pizza" or "breakfast"; not saved
    void setCanBuyPizza(bool can);                               // saves the game state
    bool getCanBuyPizza() const;
    bool isStarterPackPending() const { return _starterPackPending; }
    void closeStarterPackOffer();
    void setStarterPackLastChance(bool lastChance);
    bool shouldShowLaunchSale(int64_t lastSeenAtResume);
    int shouldShowPremiumCasePopup();  // the case to announce, or -1
    void incrementPremiumCasePopupSeen();
    void setLastFofTimestamp();
    int64_t getLastFofTimestamp() const;
    CCDictionary* getSubscriptions();
    int getAbGroup() const;
    int getAbGroupMobile() const;
    void setAbGroupMobile(int group);
    void setAdFree();
    bool isAdFree() const;

    // --- rewarded videos by kind: 0 energy, 1 coins, 2 spins, 3 continues, 4 pet food (PlayerVideos.cpp)
    static std::string getRewardedVideoKey(int kind);
    int getRewardedVideosSeenToday(int kind);
    void incrementRewardedVideosSeenToday(int kind);
    void resetRewardedVideosSeenToday(int kind);
    int64_t getRewardedVideoLastWatched(int kind) const;
    void setRewardedVideoLastWatched(int kind, int64_t seconds);
    int getSessionVideoCount(int kind) { return _sessionVideoCounts[kind]; }
    void incrementSessionVideoCount(int kind) { ++_sessionVideoCounts[kind]; }
    void resetSessionVideoCounts() { _sessionVideoCounts.clear(); }
    void incrementSessionVideoShown(int kind) { ++_sessionVideoShown[kind]; }
    void resetSessionVideoShown() { _sessionVideoShown.clear(); }

    // --- pets (PlayerPets.cpp); changes save
    void setPets(CCDictionary* pets);  // null: none
    PetDataItem* getEquippedPet() const;
    int getEquippedPetId() const;     // -1: none
    int getEquippedPetLevel() const;  // -1: none
    PetDataItem* getPet(int petId) const;
    CCArray* getAdoptedPets() const;  // of PetDataItem, by id; or null
    int getAdoptedPetCount() const;
    int getHungryPetsCount() const;
    bool hasPet(int petId) const;
    bool isPetEquipped(int petId) const;
    void adoptPet(int petId);
    void equipPet(int petId);
    void unequipPet();
    bool addPetLoyalty(int petId, int points);  // true when it gained a level, which becomes news

    // --- stickers (PlayerStickers.cpp)
    void setStickersCase(int caseId, const std::string& owned, bool save);
    std::string getStickersCase(int caseId) const;
    CCDictionary* getStickersCaseDictionary() const;  // or null
    void setStickersPack(CCDictionary* packs, bool save);
    CCDictionary* getStickersPack();
    void setStickersDust(int dust, bool save);
    int getStickersDust() const;
    void addStickersXp(int xp, bool save);
    int getStickersXp() const;
    void addNewSticker(const StickerId& sticker);     // not saved
    void removeNewSticker(const StickerId& sticker);  // not saved
    bool isStickerNew(const StickerId& sticker) const;
    bool hasNewStickers() const { return getNewStickersCount() > 0; }
    int getNewStickersCount() const;
    bool hasNewStickersInCase(int caseId) const;
    bool hasNewStickersInCity(int cityId) const;
    bool hasNewStickersInDistrict(int cityId, int districtId, District* district = nullptr) const;
    std::string getFirstNewStickerInCity(int cityId) const;  // its key, or ""

    // --- switches and notices (PlayerSession.cpp)
    bool areSoundsEnabled() const override;
    void setSoundsEnabled(bool on) override;
    bool isMusicEnabled() const override;
    void setMusicEnabled(bool on) override;

    void settleTimes();  // what lies ahead was noted by a clock that was wrong
    void setLastSeen(int64_t seconds);
    int64_t getLastSeen();           // from the file
    void updateHighestSeen();        // not saved
    int64_t getHighestSeen() const;  // now, or later when the clock was set back
    void setLastAppVersion(const std::string& version);
    std::string getLastAppVersion() const;
    bool isAppUpdated() const;
    void incrementLaunchCount() { ++_launchCount; }
    void checkReengagementBonus(int64_t secondsAway);
    bool hasReengagementBonus() const;
    void takeReengagementBonus();       // its energy; saves
    void addRecruits(CCArray* joined);  // dictionaries with an "id"; not saved
    void takeRecruitRewards();          // the energy for those who have joined the team; saves
    void setDeviceToken(const std::string& token);
    std::string getDeviceToken() const;
    void setNpcCooldown(int partnerId, int64_t seconds);  // not saved
    int64_t getNpcCooldown(int partnerId) const;
    void addNewTrophy(const std::string& id);
    bool isTrophyNew(const std::string& id) const;
    int getNewTrophiesCount() const;
    void markTrophiesSeen(CCDictionary* seen);
    static bool hasTeammates();
    bool isAbGroup56AfterTutorial() const;
    void setCityClicked();  // the promoted one
    bool isCityClicked() const;

    // Not held; null when they go.
    void setXpGauge(PlayerXpGauge* gauge);
    void setEnergyGauge(PlayerEnergyGauge* gauge);
    PlayerEnergyGauge* getEnergyGauge() const { return _energyGauge; }  // or null
    void clearEnergyGauge();
    void setCoinCounter(PlayerCoinCounter* counter);
    void clearCoinCounter() { _coinCounter = nullptr; }

    // --- notes that screens leave for each other; they end with the program
    bool formerSaveOpened = false;  // the newest one is damaged or lost; the player hasn't been told
    bool levelUpShown = false;      // since the last scene began; no advertisement follows it
    bool starsEarned = false;       // by the last play of a scene
    bool hasProgressed = false;     // the server hasn't heard of it
    bool scoresAsked = false;       // those of the teammates, and not answered yet
    bool scoresMissing = false;     // an answer was lost, or somebody has joined the team since
    bool labPurchaseFlag = false;
    bool dailyWheelFailed = false;  // today, since the game started; the map no longer opens it by itself
    int newCityId = 0;              // just begun; the map shows it
    int selectedCase = -1;          // last opened on the map

private:
    static constexpr int kFirstEnergy = 110;  // of a new game

    Player();
    void _init();

    void _loadAll();
    bool _save(int stores);
    CCDictionary* _readStore(const char* name, const CCDictionary* held, bool isUnsaved);
    static CCDictionary* _keepIfWhole(const std::string& name, CCDictionary* store);
    static bool _isWholeGame(CCDictionary* state);
    void _completeGameState();
    std::string _writeGameState();
    void _takeBackSettings(const std::string& accountId);
    bool _putGameAside();
    bool _leaveFilesToGuest() const;
    void _forgetNotes();
    void _noteFirstLogin();
    bool _isThisGame(CCDictionary* state) const;  // or another one
    void _keepCreationTime(CCDictionary* newState) const;
    void _addToSection(const std::string& section, const std::string& key, int count);

    void _refillAfterClockWentBack(int64_t seconds);
    void _onEnergyRefillTick(float dt);
    void _onEnergyRefill();
    void _gainLevels(int xp);
    static int _getRankReachedBy(int level);  // -1 for none
    void _winStoredMedal(int caseId, int medal);
    void _setNews(const std::vector<News>& news);
    void _setCoins(int coins);
    void _setPaymentTime(const char* key, int64_t seconds);
    int64_t _getStoredPaymentTime(const char* key) const;
    int64_t _getPaymentTime(const char* key);
    bool _isEliteCaseFinished(int caseId) const;
    int _countEliteCases(bool withEliteMedal) const;
    bool _isElite(int caseId, Play play) const;
    void _keepPromise(const RewardItemData& reward);
    void _addPetNews(const PetDataItem& grown);
    std::vector<RewardItemData> _getFittingItems(CCArray* keys) const;
    int _addStarPoints(int stageId, int points);
    void _addImprovedHighScore(int caseId, int stageId);
    int _countMedals(bool elite, int minimum, int cityId) const;
    bool _takeStateNumber(int number);
    bool _mergeServerStickers(CCDictionary* stickers);
    std::vector<StickerId> _getNewStickers() const;
    StickerId _findNewSticker(const std::function<bool(int caseId)>& fits) const;

    RefPtr<CCDictionary> _gameState, _settings;
    RefPtr<CCDictionary> _availableStars, _eliteAvailableStars;  // as last committed
    RefPtr<CCDictionary> _improvedHighScores;
    int _changesUnderWay = 0;  // that are saved together
    enum Store { kSettings = 1, kGameState = 2, kHighScores = 4 };
    int _unsaved = 0;  // stores
    bool _isGameStateSent = false;
    std::map<std::string, std::string> _alongside;  // files of those who don't play, to be saved with the next change
    bool _hasUnreadableSaves = false;
    RefPtr<PetData> _pets;
    RefPtr<CCArray> _teammateIds;
    std::map<int, RefPtr<CCDictionary>> _teammatesScores;  // by case

    RefPtr<CCScheduler> _refillScheduler;  // while the timer runs
    int _refillCountdown = -1;             // seconds

    PlayerXpGauge* _xpGauge = nullptr;
    PlayerEnergyGauge* _energyGauge = nullptr;
    PlayerCoinCounter* _coinCounter = nullptr;

    bool _firstSync = false;
    bool _dailyBonusCollected = true;
    bool _starterPackPending = false;
    int _launchCount = 0;
    std::map<int, int> _sessionVideoCounts, _sessionVideoShown;
    std::vector<int> _newItems;
};

}  // namespace vorlane
