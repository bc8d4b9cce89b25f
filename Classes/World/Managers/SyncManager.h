#pragma once

#include <map>
#include <string>
#include <unordered_set>
#include <vector>

#include "Network/RPCResponse.h"

namespace vorlane {

class RPCRequest;
struct OpenedGift;

// Hears how a flush ended, and of rewards.
class SyncManagerDelegate {
public:
    virtual ~SyncManagerDelegate() = default;
    virtual void onSyncFinished(bool allOk, const std::unordered_set<std::string>& methods) {}
    virtual void onRewardKeysReceived(bool success, CCDictionary* keys) {}
    virtual void onRewardConsumed(const OpenedGift& gift) {}
};

// The player's calls to the game server: they are queued one by one and sent together, and their answers go to the player and the
// managers. A call goes through here when its answer belongs to the player's record or it must not be lost; what one screen or manager asks
// for itself is an RPCRequest of its own. Main thread only.
class SyncManager : public RPCRequestDelegate {
public:
    static SyncManager* getInstance();

    // --- sending
    // Null when there was nothing to send, or no network: then the delegate has heard of it already. The request goes when it has been
    // answered; whoever keeps it needs a RefPtr.
    RPCRequest* flush(SyncManagerDelegate* delegate);
    // What a flush would send, by way of the system, since the program may end before the answer.
    void postInBackground();
    std::string buildPendingBody();
    bool hasPending() const { return !_queue.empty(); }
    void clearPending() { _queue.clear(); }
    void cancelDelegate(SyncManagerDelegate* delegate);  // it hears nothing more of what is under way

    // --- calls; each is left out when it has no place (SyncManagerCalls.cpp)
    void syncGameState(bool checkTutorial, const std::string& socialId, bool noResponse);
    static CCDictionary* buildGameStateParams(const std::string& id);  // also for calls that need the whole game
    void getTeammates();
    void getTeammatesScores();
    bool consumeReward();                                         // of the link that the player came with; false when there is none
    void getRewardKeys(const std::string& type, bool hasRankUp);  // of the gifts that come with good news
    void getDailyBonus();
    void syncDailyBonus();   // at a login
    void renewDailyBonus();  // another day may have begun since the free turn
    void getServerTime();
    void canCrossPromo();
    void getABGroupOffers();

    bool isGameStateSynced() const { return _gameStateSynced; }
    void expireGameState() { _gameStateSynced = false; }  // the next start asks for it again

    void onRPCResponses(const std::vector<RPCResponse>& responses) override;

private:
    struct SyncCall {
        std::string method;
        RefPtr<CCDictionary> params;
        int callId = 0;
        SyncManagerDelegate* delegate = nullptr;
    };
    using Handler = void (SyncManager::*)(const SyncCall& call, const RPCResponse& response);

    SyncManager() = default;
    void _addCall(const std::string& method, CCDictionary* params);
    void _takeResponses(const std::vector<RPCResponse>& responses);
    void _onPosted(int postId, int status);
    const SyncCall* _findInFlight(int callId) const;
    static Handler _findHandler(const std::string& method);

    void _restoreProgressNote(const SyncCall& call);
    void _onGameState(const SyncCall& call, const RPCResponse& response);
    void _onTeammates(const SyncCall& call, const RPCResponse& response);
    void _onTeammatesScores(const SyncCall& call, const RPCResponse& response);
    void _onReward(const SyncCall& call, const RPCResponse& response);
    void _tellOfReward(const SyncCall& call, const RPCResponse& response);
    void _onRewardKeys(const SyncCall& call, const RPCResponse& response);
    void _onDailyBonus(const SyncCall& call, const RPCResponse& response);
    void _onServerTime(const SyncCall& call, const RPCResponse& response);
    void _onCrossPromo(const SyncCall& call, const RPCResponse& response);
    void _onABGroupOffers(const SyncCall& call, const RPCResponse& response);

    std::vector<SyncCall> _queue, _inFlight;       // in the order of asking
    std::map<int, std::vector<SyncCall>> _posted;  // by the number of their post
    int _lastPostId = 0;
    bool _gameStateSynced = false;
};

}  // namespace vorlane
