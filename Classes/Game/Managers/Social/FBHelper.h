#pragma once

#include <functional>
#include <string>
#include <vector>

#include "Player/SyncManager.h"
#include "cocos2d/base/CCDictionary.h"
#include "cocos2d/base/CCValues.h"
#include "vorlane.h"

namespace vorlane {

struct FBException {
    enum ErrorType { kNone = 0, kRequestFailed = 1, kCancelled = 2, kProfileDeclined = 3 };
};

// The social network: login, sharing and the rewards that come with them. Main thread only.
class FBHelper : public SyncManagerDelegate {
public:
    // What a login brings from the game server.
    enum SyncRequest { kSyncGameState = 0, kSyncTeammates = 1, kSyncDailyBonus = 2, kSyncTeammatesScores = 4 };
    using LoginCallback = std::function<void(bool success, FBException::ErrorType error)>;

    static FBHelper* getInstance() {
        static auto* helper = new FBHelper;
        return helper;
    }

    // One at a time: another one fails. The account becomes the player's only when the game state has been synced, so that after a failure
    // the game goes on as it was.
    void login(const std::string& origin, const std::vector<SyncRequest>& requests, const LoginCallback& callback);
    bool isLoginRunning() const { return _loginRunning; }
    void logout();

    // Keys of the gifts that can be shared after a new level.
    void setShareReward(const std::string& levelUpKey, const std::string& rankUpKey) {
        _shareReward = CCDictionary::create();
        _shareReward->setObject(CCString::create(levelUpKey), "levelUp");
        _shareReward->setObject(CCString::create(rankUpKey), "rankUp");
    }
    void clearShareReward() { _shareReward = nullptr; }
    CCDictionary* getShareReward() const { return _shareReward; }  // or null

    // From the link that the player came with: texts "event", "sender", "reward_type", "reward_key", maybe "fanpage"; or null.
    void setPendingReward(CCDictionary* reward) { _pendingReward = reward; }
    CCDictionary* getPendingReward() const { return _pendingReward; }

    void onSyncFinished(bool allOk, const std::unordered_set<std::string>& methods) override;

private:
    FBHelper() = default;
    void _onProfile(CCDictionary* profile);
    void _takeAccount();
    void _endLogin(FBException::ErrorType error);
    bool _isAskedFor(SyncRequest request) const;

    bool _loginRunning = false;
    std::vector<SyncRequest> _requests;
    LoginCallback _loginCallback;
    RefPtr<CCDictionary> _profile;  // until the account is the player's

    RefPtr<CCDictionary> _pendingReward;
    RefPtr<CCDictionary> _shareReward;
};

}  // namespace vorlane
