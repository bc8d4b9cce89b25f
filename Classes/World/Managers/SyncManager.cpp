/*
 * Collects calls for the game server and sends them together. Calls wait in _queue until flush()
 * moves them to _inFlight with an id, or postInBackground() moves them to _posted under the number
 * of the post. Responses are matched to calls in flight by id and given to the handler of their
 * method, and the delegate hears of it once at the end. A post in the background reports only a
 * status, so its calls are either forgotten or taken up again.
 */
#include "Managers/SyncManager.h"

#include <algorithm>
#include <utility>

#include "Network/RPCRequest.h"
#include "Player/Player.h"
#include "Util/Endpoints.h"
#include "system/Network.h"

namespace vorlane {

SyncManager* SyncManager::getInstance() {
    static auto* manager = new SyncManager;
    return manager;
}

// The id and the delegate are filled in by flush().
void SyncManager::_addCall(const std::string& method, CCDictionary* params) { _queue.push_back({method, params, 0, nullptr}); }

RPCRequest* SyncManager::flush(SyncManagerDelegate* delegate) {
    if (_queue.empty()) return nullptr;
    RPCRequest* request = RPCRequest::create();
    request->setDelegate(this);
    // The queue is emptied before the loop, so a call added later belongs to the next request.
    for (SyncCall& call : std::exchange(_queue, {})) {
        call.delegate = delegate;
        call.callId = request->addAction(call.method, call.params);
        _inFlight.push_back(call);
    }
    return request->send() ? request : nullptr;
}

std::string SyncManager::buildPendingBody() {
    RPCRequest* request = RPCRequest::create();
    for (const SyncCall& call : _queue) request->addAction(call.method, call.params);
    const std::string body = request->buildBody();
    // The request served only to write the body and is never sent. The queue is left as it is, and
    // the caller has to empty it.
    request->cancel();
    return body;
}

void SyncManager::postInBackground() {
    if (_queue.empty()) return;
    constexpr int kTimeout = 20;  // seconds
    // Must come before the queue is emptied below, as the body is made from it.
    const std::string body = buildPendingBody();
    const int postId = ++_lastPostId;
    // Each post has its own number, so several can be under way and end in any order.
    _posted[postId] = std::exchange(_queue, {});
    os::postInBackground(getEndpoints().bridge, body, "Accept-Encoding: gzip", kTimeout, [=](int status) { _onPosted(postId, status); });
}

// What the server didn't get is sent with the next flush. The game state is made anew each time.
void SyncManager::_onPosted(int postId, int status) {
    std::vector<SyncCall> calls = std::move(_posted[postId]);
    _posted.erase(postId);
    if (status == 200) return;
    for (const SyncCall& call : calls) {
        if (call.method == "syncGameState") _restoreProgressNote(call);
        else _queue.push_back(call);
    }
}

void SyncManager::cancelDelegate(SyncManagerDelegate* delegate) {
    for (SyncCall& call : _inFlight) {
        // The call itself stays in flight, and its answer is still handled.
        if (call.delegate == delegate) call.delegate = nullptr;
    }
}

const SyncManager::SyncCall* SyncManager::_findInFlight(int callId) const {
    const auto found = std::find_if(_inFlight.begin(), _inFlight.end(), [=](const SyncCall& call) { return call.callId == callId; });
    // Points into _inFlight, so it holds only until calls are added or removed there.
    return found == _inFlight.end() ? nullptr : &*found;
}

// What comes together is saved together: a login brings the account's game, and makes the account the player's.
void SyncManager::onRPCResponses(const std::vector<RPCResponse>& responses) {
    Player::getInstance()->saveTogether([&] { _takeResponses(responses); });
}

void SyncManager::_takeResponses(const std::vector<RPCResponse>& responses) {
    bool allOk = true;
    std::unordered_set<std::string> methods;
    std::vector<int> answered;  // they stay under way until the end, so that a delegate that goes meanwhile is forgotten
    for (const RPCResponse& response : responses) {
        const bool isRepeated = std::count(answered.begin(), answered.end(), response.id) > 0;
        const SyncCall* found = isRepeated ? nullptr : _findInFlight(response.id);
        // An answer that is repeated or belongs to no known call isn't handled, but it makes the
        // whole result count as failed.
        allOk = allOk && response.success && found;
        if (!found) continue;
        const SyncCall call = *found;  // its handler may send others
        methods.insert(call.method);
        answered.push_back(call.callId);
        if (const Handler handler = _findHandler(call.method)) (this->*handler)(call, response);
    }
    if (answered.empty()) return;
    // Looked up again after the handlers have run, so that a delegate cancelled meanwhile is null
    // here. It has to be read before the answered calls are erased.
    SyncManagerDelegate* delegate = _findInFlight(answered.back())->delegate;
    const auto isAnswered = [&](const SyncCall& call) { return std::count(answered.begin(), answered.end(), call.callId) > 0; };
    _inFlight.erase(std::remove_if(_inFlight.begin(), _inFlight.end(), isAnswered), _inFlight.end());
    // Comes last, when the answered calls are gone, so the delegate may start the next flush from
    // here.
    if (delegate) delegate->onSyncFinished(allOk, methods);
}

}  // namespace vorlane
