/*
 * Runs a login as a chain of callbacks: network login, profile, game state if asked for, then the
 * account and the other requests. _profile is set only until the account is taken, which is how
 * onSyncFinished tells the first flush from the second. _endLogin closes the chain and lets the
 * next login start.
 */
#include "Managers/Social/FBHelper.h"

#include <algorithm>
#include <utility>

#include "Player/Player.h"
#include "Util/crashLog.h"
#include "Util/utilsData.h"
#include "services/Social.h"
#include "system/Threads.h"

namespace vorlane {

void FBHelper::login(const std::string& origin, const std::vector<SyncRequest>& requests, const LoginCallback& callback) {
    if (_loginRunning) {
        // Told later, so that the callback doesn't run inside the caller's own call; the running
        // login keeps its requests and callback.
        if (callback) os::callLater([=] { callback(false, FBException::kRequestFailed); });
        return;
    }
    crashLog("[FBHelper] Login from " + origin);
    _loginRunning = true;
    _requests = requests;
    _loginCallback = callback;
    sdk::Social::login({"public_profile", "user_friends"}, [this](bool success, int error) {
        if (!success) return _endLogin(static_cast<FBException::ErrorType>(error));
        sdk::Social::request("me", nullptr, [this](bool, CCDictionary* profile) { _onProfile(profile); });
    });
}

void FBHelper::_onProfile(CCDictionary* profile) {
    const std::string id = profile ? utils::getStringForKey(profile, "id") : "";
    if (id.empty()) return _endLogin(FBException::kRequestFailed);
    _profile = profile;
    if (!_isAskedFor(kSyncGameState)) return _takeAccount();
    SyncManager::getInstance()->syncGameState(false, id, false);
    SyncManager::getInstance()->flush(this);
}

void FBHelper::onSyncFinished(bool allOk, const std::unordered_set<std::string>& methods) {
    if (!_profile) return _endLogin(FBException::kNone);  // what else was asked for can be fetched again later
    if (allOk) _takeAccount();
    else _endLogin(FBException::kRequestFailed);
}

void FBHelper::_takeAccount() {
    // _profile is emptied before the second flush, so that a failure there no longer fails the
    // login.
    Player::getInstance()->setData(std::exchange(_profile, nullptr));
    SyncManager* sync = SyncManager::getInstance();
    if (_isAskedFor(kSyncTeammates)) sync->getTeammates();
    if (_isAskedFor(kSyncDailyBonus)) sync->getDailyBonus();
    if (_isAskedFor(kSyncTeammatesScores)) sync->getTeammatesScores();
    const bool isUnderWay = sync->flush(this) != nullptr;
    // With nothing under way the login has to end here; the flag keeps it from ending twice if
    // onSyncFinished has already run.
    if (!isUnderWay && _loginRunning) _endLogin(FBException::kNone);
}

void FBHelper::_endLogin(FBException::ErrorType error) {
    _loginRunning = false;
    _profile = nullptr;
    // A player who is already connected keeps the network session when another login fails.
    if (error != FBException::kNone && !Player::getInstance()->isFacebookConnected()) sdk::Social::logout();
    // Taken out before the call, with the state already reset, so the callback may start a new
    // login.
    if (const LoginCallback callback = std::exchange(_loginCallback, nullptr)) callback(error == FBException::kNone, error);
}

bool FBHelper::_isAskedFor(SyncRequest request) const { return std::count(_requests.begin(), _requests.end(), request) > 0; }

void FBHelper::logout() {
    Player::getInstance()->clearSocialUser();
    sdk::Social::logout();
}

}  // namespace vorlane
