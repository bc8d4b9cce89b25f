/*
 * Collects calls, posts them as one form and matches the reply to them. addAction fills _batch,
 * which is sent, and _actions, by which answers are matched, so calls must be added before send.
 * When the HTTPWorker ends, onRequestFinished goes through _readReply to _readBatch, or to
 * _failAll when something is wrong. Both finish in _deliver, which tells the delegate first and
 * then the completion, and lets go of the request.
 */
#include "Network/RPCRequest.h"

#include <algorithm>
#include <utility>

#include "Json/CCJSONConverter.h"
#include "Network/HTTPManager.h"
#include "Util/Endpoints.h"
#include "Util/crypto.h"
#include "Util/platform.h"
#include "Util/utils.h"
#include "cocos2d/base/CCLog.h"
#include "cocos2d/base/CCValues.h"

namespace vorlane {

namespace {

constexpr std::size_t kNonceLength = 4;

// Shared by all requests, so a call id is unique across them while the program runs. There is no
// lock: requests must be made and filled on one thread.
int nextRequestId = 0, nextCallId = 0;

// Four hex digits, so 65536 possible values: enough to tell replies apart.
std::string makeNonce() { return crypto::sha1HexOfString(std::to_string(utils::random01())).substr(0, kNonceLength); }

}  // namespace

RPCRequest* RPCRequest::create() {
    auto* request = new RPCRequest;
    // The request owns itself through this until _deliver or cancel empties it. One that is never
    // sent has to be cancelled to go away.
    request->_self = RefPtr<RPCRequest>::adopt(request);
    return request;
}

RPCRequest::RPCRequest() : _id(nextRequestId++), _nonce(makeNonce()), _batch(CCArray::create()) {}

int RPCRequest::addAction(const std::string& action, CCObject* params) {
    CCAssert(!action.empty(), "p_action_name mustn't be NULL!");
    CCAssert(params, "p_dicParams mustn't be non NULL!");
    const int id = nextCallId++;
    CCDictionary* entry = CCDictionary::create();
    entry->setObject(CCInteger::create(id), "id");
    entry->setObject(CCString::create(action), "action");
    if (params) entry->setObject(params, "params");
    _batch->addObject(entry);
    // Kept apart from the batch, so that every call can be answered even when nothing comes back.
    _actions[id] = action;
    return id;
}

std::string RPCRequest::getActionName(int callId) const {
    const auto found = _actions.find(callId);
    return found == _actions.end() ? "" : found->second;
}

// --- sending

std::string RPCRequest::buildBody() const {
    if (_batch->count() == 0) return "";
    CCDictionary* query = CCDictionary::create();
    query->setObject(_batch, "batch");
    query->setObject(CCInteger::create(_id), "id");
    query->setObject(CCString::create(_nonce), "nonce");
    query->setObject(CCString::create(platform::getBuildNumber()), "bundle");
    query->setObject(CCString::create(platform::getMachineName()), "device");
    query->setObject(CCString::create(platform::getSystemVersion()), "ios");
    return "query=" + crypto::signPayload(CCJSONConverter::sharedConverter()->stringFromDictionary(query), getEndpoints().serverKey);
}

bool RPCRequest::send(const Completion& completion) {
    // Stored before the network check, because _failAll already delivers to it.
    _completion = completion;
    if (!platform::isNetworkReachable()) {
        // This may delete the request, so no member may be touched afterwards.
        _failAll("network", "plane");
        return false;
    }
    // Belongs to the HTTPManager once added; the pointer here only serves cancel.
    _worker = new HTTPWorker(getEndpoints().bridge);
    _worker->delegate = this;
    _worker->method = HTTPWorker::Method::Post;
    _worker->body = buildBody();
    _worker->timeout = _timeout;
    HTTPManager::getInstance()->addWorker(_worker);
    return true;
}

void RPCRequest::cancel() {
    // Keeps the request alive to the end of this method, even if cancelling the worker calls back
    // into it. One that was not sent yet simply goes, without answers.
    const RefPtr<RPCRequest> held = std::move(_self);
    if (_worker) HTTPManager::getInstance()->cancel(_worker);
}

// --- the reply

void RPCRequest::onRequestFinished(bool error, int64_t code, HTTPWorker* worker) {
    // Cleared first, so that a cancel from within a callback doesn't reach for a worker that has
    // ended.
    _worker = nullptr;
    // A status such as 500 counts as "network" too, just like a broken connection.
    if (!worker->isSuccess(error, code)) return _failAll("network", "unknown");
    _readReply(CCJSONConverter::sharedConverter()->dictionaryFromString(worker->response));
}

void RPCRequest::_readReply(CCDictionary* reply) {
    if (reply->count() == 0) return _failAll("json_syntax", "");
    // Checked before any content is used: a reply meant for another request must not answer these
    // calls.
    if (utils::getStringForKey(reply, "nonce", false, true) != _nonce) return _failAll("bad_nonce", "");
    // A batch takes precedence; the common error is read only without one, and then given to each
    // call.
    if (auto* batch = dynamic_cast<CCArray*>(reply->objectForKey("batch"))) return _readBatch(batch);

    CCDictionary* error = utils::getDictionaryForKey(reply, "error", false, true);
    const std::string type = utils::getStringForKey(error, "type", false, true);
    const std::string code = utils::getStringForKey(error, "code", false, true);
    if (type.empty() || code.empty()) return _failAll("json_syntax", "");
    _failAll(type, code);
}

void RPCRequest::_readBatch(CCArray* batch) {
    std::vector<RPCResponse> responses;
    for (CCObject* element : *batch) {
        auto* entry = dynamic_cast<CCDictionary*>(element);
        // One unreadable entry fails all calls. The answers gathered so far are dropped, so no
        // call is answered twice.
        if (!entry) return _failAll("json_syntax", "");
        const int id = utils::getIntForKey(entry, "id", false, true);
        responses.emplace_back(id, getActionName(id), entry);
        const RPCResponse& response = responses.back();
        if (!response.error.empty()) CCLog("The game server refuses %s: %s", response.action.c_str(), response.error.c_str());
    }
    for (const auto& [id, action] : _actions) {
        // The copy is needed because C++17 lambdas can't capture a structured binding by its name.
        const auto isIts = [id = id](const RPCResponse& response) { return response.id == id; };
        // If calls 7, 8 and 9 were sent and the reply holds 9 and 7, the user gets 9, 7 and then
        // 8, with success false and an empty error.
        if (std::none_of(responses.begin(), responses.end(), isIts)) responses.emplace_back(id, action, nullptr);  // left out: it failed
    }
    _deliver(responses);
}

void RPCRequest::_failAll(const std::string& type, const std::string& detail) {
    CCDictionary* sync = CCDictionary::create();
    sync->setObject(CCString::create(detail), "error_code");
    CCDictionary* entry = CCDictionary::create();
    entry->setObject(CCString::create(type), "error");
    entry->setObject(sync, "sync");
    std::vector<RPCResponse> responses;
    // All answers are built from the same entry and share its sync dictionary, so a change to one
    // would show in the others.
    for (const auto& [id, action] : _actions) responses.emplace_back(id, action, entry);
    _deliver(responses);
}

void RPCRequest::_deliver(const std::vector<RPCResponse>& responses) {
    // The callbacks may drop the last outside reference; this one keeps the request until both
    // have run.
    const RefPtr<RPCRequest> held = std::move(_self);
    // Emptied before the calls, so that whatever the callbacks set off can't deliver a second
    // time.
    RPCRequestDelegate* delegate = std::exchange(_delegate, nullptr);
    const Completion completion = std::exchange(_completion, nullptr);
    if (delegate) delegate->onRPCResponses(responses);
    if (completion) completion(responses);
}

}  // namespace vorlane
