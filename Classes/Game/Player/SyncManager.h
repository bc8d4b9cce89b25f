#pragma once

#include <string>
#include <unordered_set>
#include <vector>

#include "vorlane.h"

namespace vorlane {

class RPCRequest;

// Hears how a flush ended, and of rewards.
class SyncManagerDelegate {
public:
    virtual ~SyncManagerDelegate() = default;
    virtual void onSyncFinished(bool allOk, const std::unordered_set<std::string>& methods) {}
    virtual void onRewardKeysReceived(bool success, CCDictionary* result) {}
    virtual void onRewardConsumed(const std::string& error, const std::string& senderId, int rewardType, int quantity, int claimedToday,
                                  int maxPerDay, int luckyCardId, bool wheelOfFortune, const std::vector<int>& wheelItems, bool fanPage,
                                  const std::string& compensationKey) {}
};

// The player's calls to the game server: they are queued one by one and sent together. Without a server nothing is ever queued.
class SyncManager {
public:
    static SyncManager* getInstance();

    // --- sending
    RPCRequest* flush(SyncManagerDelegate* delegate) { return nullptr; }  // null when there was nothing to send
    std::string buildPendingBody() { return ""; }
    void clearPending() {}
    void cancelDelegate(SyncManagerDelegate* delegate) {}

    // --- calls; each is left out when it has no place
    void syncGameState(bool checkTutorial, const std::string& socialId, bool noResponse) {}
    void getTeammates() {}
    void getTeammatesScores() {}
    void consumeReward() {}
    void getRewardKeys(const std::string& type, bool hasRankUp) {}
    void getDailyBonus() {}
    void syncDailyBonus() {}
    void getServerTime() {}
    void canCrossPromo() {}
    void getABGroupOffers() {}

    bool isGameStateSynced() const { return _gameStateSynced; }        // since the last reset
    bool isServerStateApplied() const { return _serverStateApplied; }  // it took the place of the local one
    void resetGameStateSyncFlags() { _gameStateSynced = _serverStateApplied = false; }

private:
    SyncManager() = default;

    bool _gameStateSynced = false, _serverStateApplied = false;
};

}  // namespace vorlane
