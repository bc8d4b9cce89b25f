/*
 * Runs a login as seven steps on the main thread, while a thread of its own waits between them.
 * _beginStep keeps the wrapper of the step under way in _step, and _endStep completes it, which
 * lets the chain go on or carries the error to its last continuation. The account becomes the
 * player's at the end of _syncGame; the steps after it report no failure of their own. The login
 * number tells a running login from an abandoned one. The callback is told once, by _endLogin or
 * earlier by update. The rest keeps the rewards of links and shares.
 */
#include "Managers/Social/FBHelper.h"

#include <algorithm>
#include <utility>

#include "Managers/Social/FriendManager.h"
#include "Managers/Social/MessageCenter.h"
#include "Network/RPCRequest.h"
#include "Player/Player.h"
#include "Player/storedValues.h"
#include "Util/SchedulerHelper.h"
#include "Util/crashLog.h"
#include "Util/utilsData.h"
#include "Util/utilsText.h"
#include "services/Social.h"
#include "system/Threads.h"

namespace vorlane {

namespace {

constexpr char kAskedReward[] = "asked_reward";

// Success wins over the number: (true, 1) gives kNone, (false, 3) gives kProfileDeclined. The
// number is taken over unchecked, so the network has to count its errors as ErrorType does.
FBException::ErrorType toError(bool success, int error) { return success ? FBException::kNone : static_cast<FBException::ErrorType>(error); }

// The game server knows the people of the network, too. Null when it doesn't answer.
void askForPeople(CCDictionary* me, const std::function<void(CCArray* people)>& answer) {
    CCDictionary* params = CCDictionary::create();
    params->setObject(CCString::create(utils::getStringForKey(me, "id")), "fb_id");
    params->setObject(me, "profile");
    RPCRequest* request = RPCRequest::create();
    request->addAction("getPeople", params);
    request->send([=](const std::vector<RPCResponse>& responses) { answer(utils::getArrayForKey(responses.front().result, "people")); });
}

}  // namespace

FBHelper::FBHelper() {
    sdk::Social::setDirectory(askForPeople);
    SchedulerHelper::getInstance();  // before another thread asks for it
}

// --- login

void FBHelper::login(const std::string& origin, const std::vector<SyncRequest>& requests, const Completion& callback) {
    if (_loginRunning) {
        // Told later, because a completion must not come before login has returned. The login
        // under way keeps its own requests and callback.
        if (callback) os::callLater([=] { callback(false, FBException::kRequestFailed); });
        return;
    }
    crashLog("[FBHelper] Login from " + origin);
    _loginRunning = true;
    _requests = requests;
    _loginCallback = callback;
    // The steps carry this number with them. abandonLogin raises it, so what is still queued sees
    // that it is out of date.
    const int login = ++_loginNumber;
    // Both threads share this holder, and its content changes hands: _endStep fills it before the
    // chain's thread wakes, and callMainThread empties it and lets the work go once the next call
    // has been posted.
    const auto handover = _handover = std::make_shared<std::unique_ptr<os::BackgroundWork>>(new os::BackgroundWork);
    const auto callMainThread = [handover](const std::function<void()>& call) {
        const auto untilPosted = std::move(*handover);  // the main thread may make the next one at once
        SchedulerHelper::getInstance()->post(call);
    };
    // The last continuation holds the executor too, so it outlives this function and lasts until
    // the chain has ended.
    const auto thread = std::make_shared<cf::async_queued_executor>();
    cf::promise<bool> start;
    cf::future<bool> end = start.get_future();
    // The order matters: an old account is looked for before signing in, the profile is needed to
    // sync the game, and friends come before teammates because FriendManager looks up the friend
    // when it adds a teammate.
    for (const Step step : {&FBHelper::_findAccount, &FBHelper::_signIn, &FBHelper::_readProfile, &FBHelper::_syncGame, &FBHelper::_readFriends,
                            &FBHelper::_syncTeammates, &FBHelper::_syncTheRest}) {
        const auto make = [=] {
            AsyncWrapper* wrapper = AsyncWrapper::create();
            wrapper->setFunction([=] { callMainThread([=] { _beginStep(step, wrapper, login); }); });
            return wrapper;
        };
        end = end.then(FutureWrapper::wait(make), thread);
    }
    // Runs after a failure as well: get() throws what a step was completed with, and the error is
    // read from that.
    end.then([=, untilTheEnd = thread](const cf::future<bool>& result) {
        FBException::ErrorType error = FBException::kNone;
        try {
            result.get();
        } catch (const FBException& failure) {
            error = failure.type;
        }
        // The number is compared on the main thread, where it changes. An abandoned login gets no
        // end here.
        callMainThread([=] {
            if (login == _loginNumber) _endLogin(error);
        });
        return true;
    });
    // Sets the first step going, now that the whole chain is tied together.
    start.set_value(true);
}

void FBHelper::_beginStep(Step step, FutureWrapper* wrapper, int login) {
    // The wrapper is completed even for an abandoned login, or the chain's thread would wait for
    // it without end.
    if (login != _loginNumber) return wrapper->completeWithException(std::make_exception_ptr(FBException(FBException::kCancelled)));
    _step = wrapper;
    (this->*step)();
}

void FBHelper::_endStep(FBException::ErrorType error) {
    // Taken out first, so that a second call for the same step finds nothing to complete.
    const RefPtr<FutureWrapper> step = std::exchange(_step, nullptr);
    if (!step) return;  // of a login that was abandoned
    *_handover = std::make_unique<os::BackgroundWork>();
    // Completing wakes the chain's thread, so the background work has to be in place before this.
    if (error == FBException::kNone) step->complete(true);
    else step->completeWithException(std::make_exception_ptr(FBException(error)));
}

// Before a new one is made: its number may be lost, with the folder of the game.
void FBHelper::_findAccount() {
    if (sdk::Social::hasAccount()) return _endStep(FBException::kNone);
    RPCRequest* request = RPCRequest::create();
    request->addAction("findAccount", CCDictionary::create());
    request->send([this, login = _loginNumber](const std::vector<RPCResponse>& responses) {
        if (login != _loginNumber) return;
        const RPCResponse& response = responses.front();
        CCDictionary* profile = response.success ? utils::getDictionaryForKey(response.result, "profile") : nullptr;
        // A successful answer without a profile is no failure: there is nothing to restore, and
        // _signIn follows. A failed one ends the login, so no new account is made while an old one
        // may exist.
        if (profile && !utils::getStringForKey(profile, "id").empty()) sdk::Social::restoreAccount(profile);
        _endStep(toError(response.success, FBException::kRequestFailed));
    });
}

void FBHelper::_signIn() {
    const std::string name = Player::getInstance()->getDisplayName();
    sdk::Social::login({"public_profile", "user_friends"}, name, [this](bool success, int error) { _endStep(toError(success, error)); });
}

// Whoever is logged in stays who he is until he logs out.
void FBHelper::_readProfile() {
    sdk::Social::request("me", nullptr, [this](bool, CCDictionary* profile) {
        const Player* player = Player::getInstance();
        const std::string id = profile ? utils::getStringForKey(profile, "id") : "";
        // A player connected as "7" can't become "9" here: that fails the login. One who isn't
        // connected may take any id that isn't empty.
        const bool isKnown = !id.empty() && (!player->isFacebookConnected() || id == player->getId());
        if (_step) _profile = profile;
        _endStep(toError(isKnown, FBException::kRequestFailed));
    });
}

// The account becomes the player's with it.
void FBHelper::_syncGame() {
    SyncManager* sync = SyncManager::getInstance();
    // When the game state wasn't asked for, the account becomes the player's without waiting for
    // it.
    const bool isGameNeeded = _isAskedFor(kSyncGameState);
    if (isGameNeeded) {
        sync->expireGameState();
        sync->syncGameState(false, utils::getStringForKey(_profile, "id"), false);
    }
    _sync([=] {
        const bool isSynced = !isGameNeeded || sync->isGameStateSynced();
        // Only a synced game gets this far. Otherwise the player's data stays untouched, and
        // _endLogin signs the network out again if he wasn't connected before.
        if (isSynced) Player::getInstance()->saveTogether([this] { _becomePlayers(); });
        _endStep(toError(isSynced, FBException::kRequestFailed));
    });
}

void FBHelper::_becomePlayers() {
    constexpr float kPatience = 3;
    // From now on the login counts as good, and update begins to count down.
    _patience = kPatience;
    Player::getInstance()->setData(std::exchange(_profile, nullptr));
    if (_isAskedFor(kSyncGameState)) Player::getInstance()->takeLoginReward();
}

void FBHelper::update(float dt) {
    // Zero means that nothing is being counted. With 3 seconds and a dt of 0.5 the sixth call
    // tells success; the remaining steps go on, and _endLogin then finds no callback left to tell.
    if (_patience > 0 && (_patience -= dt) <= 0) _tellEnd(FBException::kNone);
}

// What fails from here on can be fetched again later.
void FBHelper::_readFriends() {
    sdk::Social::request("me/friends", nullptr, [this](bool, CCDictionary* reply) {
        // Without a reply, or after the login was abandoned, the friends stay as they were.
        CCArray* friends = reply && _step ? utils::getArrayForKey(reply, "data") : nullptr;
        if (friends) FriendManager::getInstance()->setFriends(friends);
        _endStep(FBException::kNone);
    });
}

void FBHelper::_syncTeammates() {
    if (_isAskedFor(kSyncTeammates)) SyncManager::getInstance()->getTeammates();
    _sync([this] { _endStep(FBException::kNone); });
}

void FBHelper::_syncTheRest() {
    // These are asked for only after the teammates have been answered.
    if (_isAskedFor(kSyncDailyBonus)) SyncManager::getInstance()->getDailyBonus();
    if (_isAskedFor(kSyncTeammatesScores)) SyncManager::getInstance()->getTeammatesScores();
    _sync([this] { _endStep(FBException::kNone); });
}

void FBHelper::_endLogin(FBException::ErrorType error) {
    // Cleared before the callback is told, so that the callback may start another login.
    _loginRunning = false;
    _profile = nullptr;
    // Somebody who was connected before the failed login stays signed in.
    if (error != FBException::kNone && !Player::getInstance()->isFacebookConnected()) sdk::Social::logout();
    _tellEnd(error);
}

void FBHelper::_tellEnd(FBException::ErrorType error) {
    _patience = 0;
    // Emptied before the call, so that it is told once and a login started inside it can put its
    // own callback here.
    if (const Completion callback = std::exchange(_loginCallback, nullptr)) callback(error == FBException::kNone, error);
}

void FBHelper::abandonLogin() {
    if (_loginRunning) SyncManager::getInstance()->expireGameState();  // the next start asks for what is missing
    SyncManager::getInstance()->cancelDelegate(this);
    // Raised before the step is ended: the chain goes on at once, and its next steps must already
    // see a number that isn't theirs.
    ++_loginNumber;
    _endStep(FBException::kCancelled);
    _loginRunning = false;
    _patience = 0;
    _profile = nullptr;
    _loginCallback = nullptr;
    _afterSync = nullptr;
}

// Sends what was asked for, and goes on when it has been answered.
void FBHelper::_sync(const std::function<void()>& next) {
    // With nothing to ask for, next runs inside this call. Otherwise it is stored before flush, to
    // be there whenever the answer comes.
    if (!SyncManager::getInstance()->hasPending()) return next();
    _afterSync = next;
    SyncManager::getInstance()->flush(this);
}

void FBHelper::onSyncFinished(bool, const std::unordered_set<std::string>&) {
    // The result isn't looked at here; _syncGame checks for itself whether the state arrived. The
    // function is taken out first, since it may lead to another _sync.
    if (const auto next = std::exchange(_afterSync, nullptr)) next();
}

// Values are compared whole, not as bits: a 3 in the list would mean neither kSyncTeammates nor
// kSyncDailyBonus.
bool FBHelper::_isAskedFor(SyncRequest request) const { return std::count(_requests.begin(), _requests.end(), request) > 0; }

void FBHelper::logout() {
    clearShareReward();
    MessageCenter::getInstance()->clear();
    FriendManager::getInstance()->clear();
    sdk::Social::logout();
}

void FBHelper::nameAccount(const std::string& name) {
    Player* player = Player::getInstance();
    if (!player->isFacebookConnected()) return;
    sdk::Social::nameAccount(name);
    player->setFirstName(name);
}

void FBHelper::getUser(const std::string& id, const std::function<void(bool, FBException::ErrorType, Friend*)>& completion) {
    sdk::Social::request(id, nullptr, [=](bool success, CCDictionary* profile) {
        // Success without a profile counts as a failure too, so the friend is null exactly when
        // the first argument is false.
        const bool isKnown = success && profile;
        completion(isKnown, toError(isKnown, FBException::kRequestFailed), isKnown ? Friend::create(profile) : nullptr);
    });
}

// --- good news

void FBHelper::setShareReward(const std::string& levelUpKey, const std::string& rankUpKey) {
    _shareReward = CCDictionary::create();
    putText(_shareReward, "levelUp", levelUpKey);
    putText(_shareReward, "rankUp", rankUpKey);
}

// --- links with gifts

void FBHelper::setPendingReward(CCDictionary* reward) {
    _pendingReward = reward;
    // Null also removes the reward kept in the settings, or getPendingReward would find that one
    // again.
    if (!reward) Player::getInstance()->getSettings()->removeObjectForKey(kAskedReward);
}

CCDictionary* FBHelper::getPendingReward() const {
    // The reward of this session goes before the one kept in the settings.
    return _pendingReward ? _pendingReward.get() : utils::getDictionaryForKey(Player::getInstance()->getSettings(), kAskedReward);
}

void FBHelper::keepPendingReward() {
    // The reward may be the very object that the settings hold; this reference keeps it alive
    // while its entry is replaced.
    const RefPtr<CCDictionary> reward = getPendingReward();
    Player::getInstance()->getSettings()->setObject(reward, kAskedReward);
}

bool FBHelper::processRewardLink(const std::string& url) {
    CCDictionary *written = utils::parseUrlQuery(url), *reward = CCDictionary::create();
    for (auto* name : written->allKeys()->as<CCString>()) {
        // Values are decoded after the query has been taken apart, so "a%26b" becomes "a&b" within
        // one value.
        reward->setObject(CCString::create(utils::urlDecode(utils::getStringForKey(written, name->getString()))), name->getString());
    }
    // A link without both texts leaves an earlier pending reward as it was.
    if (!reward->objectForKey("event") || !reward->objectForKey("reward_key")) return false;
    setPendingReward(reward);
    if (!Player::getInstance()->isFacebookConnected()) rewardNeedsLogin = true;
    return true;
}

}  // namespace vorlane
