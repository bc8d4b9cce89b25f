#pragma once

#include <exception>
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "Managers/SyncManager.h"
#include "Network/FutureWrapper.h"
#include "cocos2d/base/CCDictionary.h"
#include "cocos2d/base/CCValues.h"
#include "system/Threads.h"
#include "vorlane.h"

namespace vorlane {

class Friend;

// Why the social network did not do what was asked.
struct FBException : std::exception {
    enum ErrorType { kNone = 0, kRequestFailed = 1, kCancelled = 2, kProfileDeclined = 3 };

    explicit FBException(ErrorType type) : type(type) {}
    const ErrorType type;
};

// The social network: login, friends, and gifts behind links. Main thread only.
class FBHelper : public SyncManagerDelegate {
public:
    // What a login brings from the game server.
    enum SyncRequest { kSyncGameState = 0, kSyncTeammates = 1, kSyncDailyBonus = 2, kSyncTeammatesScores = 4 };
    using Completion = std::function<void(bool success, FBException::ErrorType error)>;  // never before the call has returned

    static FBHelper* getInstance() {
        static auto* helper = new FBHelper;
        return helper;
    }

    // One at a time: another one fails. The account becomes the player's only when the game state has been synced, so that after a failure
    // the game goes on as it was. The rest is waited for only so long, and may come while the player goes on.
    void login(const std::string& origin, const std::vector<SyncRequest>& requests, const Completion& callback);
    bool isLoginRunning() const { return _loginRunning; }
    void update(float dt);
    void abandonLogin();  // without a word, when the game starts again
    void logout();
    void nameAccount(const std::string& name);  // of somebody who logged in before he had one
    void getUser(const std::string& id, const std::function<void(bool success, FBException::ErrorType error, Friend* user)>& completion);

    // --- keys of the gifts that come with the news of this level
    void setShareReward(const std::string& levelUpKey, const std::string& rankUpKey);
    void clearShareReward() { _shareReward = nullptr; }
    CCDictionary* getShareReward() const { return _shareReward; }  // "levelUp" and "rankUp", or null

    // --- a link that somebody shared, and the player opened: texts "event", "sender", "reward_type", "reward_key", maybe "fanpage"
    bool processRewardLink(const std::string& url);  // false when it is none
    void setPendingReward(CCDictionary* reward);
    CCDictionary* getPendingReward() const;  // or null; also one that the last game asked for, and heard no answer
    void keepPendingReward();                // across the end of the program
    bool rewardNeedsLogin = false;           // the link was opened while nobody was signed in; until the game has offered it

    void onSyncFinished(bool allOk, const std::unordered_set<std::string>& methods) override;

private:
    FBHelper();

    // --- the steps of a login, one after the other; each ends with _endStep. The chain that ties them together waits on its own thread
    using Step = void (FBHelper::*)();
    void _findAccount();
    void _signIn();
    void _readProfile();
    void _syncGame();
    void _becomePlayers();
    void _readFriends();
    void _syncTeammates();
    void _syncTheRest();
    void _beginStep(Step step, FutureWrapper* wrapper, int login);
    void _endStep(FBException::ErrorType error);
    void _endLogin(FBException::ErrorType error);
    void _tellEnd(FBException::ErrorType error);
    void _sync(const std::function<void()>& next);
    bool _isAskedFor(SyncRequest request) const;

    int _loginNumber = 0;                                            // of the last one; what is left of others is let go
    RefPtr<FutureWrapper> _step;                                     // under way
    std::shared_ptr<std::unique_ptr<os::BackgroundWork>> _handover;  // while the chain's thread goes on to the next one
    bool _loginRunning = false;
    float _patience = 0;  // seconds for what is missing once the account is there
    std::vector<SyncRequest> _requests;
    Completion _loginCallback;
    RefPtr<CCDictionary> _profile;     // until the account is the player's
    std::function<void()> _afterSync;  // while the game server is asked

    RefPtr<CCDictionary> _pendingReward;
    RefPtr<CCDictionary> _shareReward;
};

}  // namespace vorlane
